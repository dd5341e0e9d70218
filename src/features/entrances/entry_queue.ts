import { Controller } from '#/base/controller';
import { wornBy } from '#/control/message/outfits';
import { EnterRoomEffectAssetManager } from '#/control/resources/animation_assets';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';

/** Somebody who comes in, and the movie that plays for him. */
interface Entry {
  user: UserInfo;
  movie: Uint8Array;
}

/** In milliseconds: so long an entry may take to load, and to play. */
const PATIENCE = 8000;
const LONGEST = 15_000;

/** Shows those who come in one after the other, each with what he wears for it: a banner, or what he comes in. */
export class EntryQueue extends Controller {
  now?: Entry;
  /** The user who is being announced, also while his film loads. */
  #current?: UserInfo;
  #waiting: UserInfo[] = [];

  constructor(readonly kind: 'effect' | 'luxury') {
    super();
  }

  /** A user who enters again while he waits moves to the end. Nothing is announced while the app is in the background. */
  enter(user: UserInfo) {
    if (this.#current?.id === user.id || Dadavav.instance.isAway) return;
    this.leave(user);
    this.#waiting.push(user);
    void this.#next();
  }

  /** A user who has left again isn't announced. */
  leave({ id }: UserInfo) {
    this.#waiting = this.#waiting.filter((user) => user.id !== id);
  }

  /** An entry has been seen. */
  seen(entry: Entry) {
    if (this.now !== entry) return;
    this.now = undefined;
    this.#current = undefined;
    this.update();
    void this.#next();
  }

  async #next(): Promise<void> {
    const user = this.#current || this.closed ? undefined : this.#waiting.shift();
    if (!user) return;
    this.#current = user;
    let movie: Uint8Array | undefined;
    const load = async () => {
      movie = await this.#movieOf(user);
    };
    await attempt('enter room effect', load, PATIENCE);
    if (this.closed) return;
    if (!movie?.length) {
      this.#current = undefined;
      return this.#next();
    }
    const entry = { user, movie };
    this.now = entry;
    this.after(LONGEST, () => this.seen(entry));
    this.update();
  }

  async #movieOf({ id, activityResource }: UserInfo): Promise<Uint8Array | undefined> {
    const worn = activityResource ?? (await wornBy(id));
    const [item] = worn?.resourceSet?.[this.kind] ?? [];
    if (!item?.url || !item.md5) return;
    const fetchIt = () => EnterRoomEffectAssetManager.getEnterRoomEffectBuffer(item);
    return (await fetchIt()) ?? fetchIt();
  }
}
