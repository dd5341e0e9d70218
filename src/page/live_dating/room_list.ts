import { createRef } from 'react';
import type { DatingQueryResponse } from '#/api/dating_action';
import { Controller } from '#/base/controller';
import type { ListHandle } from '#/base/views/paged_list';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { DatingBanner } from '#/model/dating_hall';
import type { RoomInfo } from '#/model/room';
import { connectivity } from '#/platform/device/connectivity';
import { Logger } from '#/utils/logger';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { HallTab } from './hall_events';

/** What the server is told about why it is asked. */
export interface Occasion {
  pullRefresh?: number;
  refreshFlag?: number;
  /** Of the page before; -1 at the very beginning. */
  timestamp?: number;
}

/** A room's place in the list: it stays the same when there is news of the room. */
export interface Place {
  room: RoomInfo;
}

const MOST_BARREN = 3;

/** The running rooms of one of the hall's tabs, page by page. */
export abstract class RoomList extends Controller {
  readonly view = createRef<ListHandle>();
  places: readonly Place[] = [];
  banners: readonly DatingBanner[] = [];
  /** There was an answer, if only an empty one. */
  isKnown = false;
  noMore = false;
  /** Why there is nothing to be seen yet. */
  trouble?: 'offline' | 'server';

  abstract readonly tab: HallTab;
  /** How often a load that fails is tried again by itself, each time a second later. */
  protected readonly retries: number = 0;

  /** Counts the loads: a newer one makes those before it void. */
  #load = 0;
  #isBusy = false;
  /** The list is to begin anew, and hasn't yet. */
  #renewal?: Occasion;
  #askedAt = 0;
  #pulling?: Promise<void>;
  #start = 0;
  /** Pages in a row without a new room. The user sees nothing of them that he could scroll on to the next. */
  #barren = 0;
  #timestamp?: number;

  protected abstract load(start: number, occasion: Occasion): Promise<DatingQueryResponse>;
  protected onAnswer(_answer: DatingQueryResponse) {}
  protected onRenewed() {}

  override onInit() {
    void this.renew({ timestamp: -1 });
    this.atClose(connectivity.onChange((connection) => void (connection !== 'none' && this.trouble && this.retry())));
    this.listen('refresh-dating-force', () => this.#show({ refreshFlag: 1, timestamp: -1 }));
    this.listen('live_dating.refresh_data', () => this.#show());
    this.listen(`dating-back-to-top-${this.tab}`, () => this.view.current?.refresh());
    this.listen('auto_refresh_current_index', (tab) => tab === this.tab && this.#isOld && this.#show());
  }

  /** The user wants news. */
  pull(): Promise<void> {
    this.#pulling ??= this.renew({ pullRefresh: 1 }).finally(() => {
      this.#pulling = undefined;
    });
    return this.#pulling;
  }

  retry() {
    this.trouble = undefined;
    this.update();
    void this.renew({});
  }

  /** What is shown stays until the answer is there. */
  protected renew(occasion: Occasion): Promise<void> {
    this.#renewal = occasion;
    return this.#ask(0, occasion);
  }

  /** The next page. */
  async more() {
    if (this.#isBusy || this.noMore || !this.isKnown) return;
    if (this.#renewal) return this.#ask(0, this.#renewal); // its rooms and those that are shown don't go together
    return this.#ask(this.#start, { timestamp: this.#timestamp });
  }

  /** Begins anew before the user's eyes. */
  #show(occasion?: Occasion) {
    this.view.current?.toTop();
    void (occasion ? this.renew(occasion) : this.pull());
  }

  get #isOld() {
    return Date.now() - this.#askedAt > DorvZTConfigManager.instance.autoRefreshTime * 1000;
  }

  async #ask(start: number, occasion: Occasion, tries = 0): Promise<void> {
    const load = ++this.#load;
    const isValid = () => load === this.#load && !this.closed;
    this.#isBusy = true;
    this.#askedAt = Date.now();
    const answer = await this.load(start, occasion);
    if (!isValid()) return;
    if (answer.errorCode === 0) return this.#take(answer, start);

    this.after((tries + 1) * 1000, () => {
      if (!isValid()) return;
      this.#isBusy = false;
      if (tries < this.retries) void this.#ask(start, occasion, tries + 1);
    });
    const { errorCode, errorMsg } = answer;
    Logger.warning(`get room list failed with code: ${errorCode}, msg: ${errorMsg}`);
    if (!this.isKnown) return this.#explain(isValid);
    if (tries === 0) showToastWidget((errorCode > 0 && errorMsg) || '网络异常，请稍后重试');
  }

  /** In place of the rooms. */
  async #explain(isValid: () => boolean) {
    const connection = await connectivity.current();
    if (!isValid()) return;
    this.trouble = connection === 'none' ? 'offline' : 'server';
    this.update();
  }

  #take(answer: DatingQueryResponse, start: number) {
    const known = new Map(this.places.map((place) => [place.room.roomId, place]));
    const places = new Set(start ? this.places : []);
    const { size } = places;
    for (const room of answer.roomList) {
      const place = known.get(room.roomId) ?? { room };
      known.set(room.roomId, place);
      places.add(place);
      place.room = room;
    }
    this.places = [...places];
    if (!this.banners.length) this.banners = answer.bannerList;
    this.#start = start + answer.received;
    this.#timestamp = answer.timestamp;
    this.noMore = answer.hasMore !== 1 || !answer.received;
    this.isKnown = true;
    this.trouble = undefined;
    this.#isBusy = false;
    this.onAnswer(answer);
    this.update();
    if (!start) {
      this.#renewal = undefined;
      this.onRenewed();
    }
    this.#barren = places.size > size ? 0 : this.#barren + 1;
    if (this.#barren && this.#barren <= MOST_BARREN) void this.more();
  }
}
