import type { ApiResponse } from '#/api/api_common';
import { Controller } from '#/base/controller';
import { RoomInviteUser } from '#/model/listed_users';
import { int, raw, record } from '#/model/record';
import { readEach } from '#/utils/read_each';

/** Where a page begins. Each list goes by some of the marks that the server gives with the page before. */
class Place extends record({ start: int(0), page: int(0), keyLevel: int(0), timestamp: int(0) }) {}
class Page extends record({ start: int(), hasMore: int(0), users: raw() }) {}

/** So many people fill the screen. */
const SCREEN = 10;
/** A server that has more and more pages with nobody on them isn't asked for ever. */
const MOST_PAGES = 10;

/** People whom a host can invite. */
export class InviteList extends Controller {
  users: readonly RoomInviteUser[] = [];
  hasMore = true;
  #next = new Place();
  #isLoading = false;
  #loads = 0;

  constructor(readonly ask: (from: Place) => Promise<ApiResponse>) {
    super();
  }

  /** From the first page on. What is there stays until something newer has come. */
  refresh = () => this.#load(new Place());

  /** Does nothing while a page is on its way, and after the last one. */
  more = async () => {
    if (this.hasMore && !this.#isLoading) await this.#load(this.#next);
  };

  /** Short pages are followed by others until the screen is full. */
  async #load(from: Place) {
    const load = ++this.#loads;
    const isFirst = from !== this.#next;
    const found: RoomInviteUser[] = [];
    this.#isLoading = true;
    let place: Place | undefined = from;
    let pages = 0;
    do {
      const answer: ApiResponse = await this.ask(place);
      if (load !== this.#loads) return; // another has begun anew meanwhile
      place = answer.read((data) => this.#take(data, place as Place, found));
    } while (place && this.hasMore && found.length < SCREEN && ++pages < MOST_PAGES);
    this.#isLoading = false;
    if (!place && !found.length) return this.update();
    this.#next = place ?? this.#next;
    const kept = isFirst ? [] : this.users;
    this.users = [...new Map([...kept, ...found].map((user) => [user.id, user])).values()];
    this.update();
  }

  #take(data: object, { start }: Place, found: RoomInviteUser[]): Place {
    const page = Page.fromJson(data);
    const users = readEach(page.users, RoomInviteUser);
    found.push(...users.filter((user) => user)); // who has no id is none
    this.hasMore = page.hasMore === 1;
    return Place.fromJson({ ...data, start: page.start ?? start + users.length });
  }
}
