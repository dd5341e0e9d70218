import { Controller } from '#/base/controller';
import { EnterRoomEffectAssetManager } from '#/control/resources/animation_assets';
import type { UserInfo } from '#/model/user';

/** A user who enters, and the movie of the banner or vehicle. */
interface Entry {
  user: UserInfo;
  movie: Uint8Array;
}

/** Plays the banners (`effect`) or the vehicles (`luxury`) of entering users one after the other. */
export class EntryQueue extends Controller {
  now?: Entry;
  /** The user whose movie is loading or playing. */
  #current?: UserInfo;
  #waiting: UserInfo[] = [];

  constructor(readonly kind: 'effect' | 'luxury') {
    super();
  }

  /** A waiting user who enters again moves to the end. */
  enter(user: UserInfo) {
    if (this.#current?.id === user.id) return;
    this.leave(user);
    this.#waiting.push(user);
    void this.#next();
  }

  /** Waiting users who leave aren't announced. */
  leave({ id }: UserInfo) {
    this.#waiting = this.#waiting.filter((user) => user.id !== id);
  }

  /** The movie has played to its end. */
  readonly seen = () => {
    this.now = undefined;
    this.#current = undefined;
    this.update();
    void this.#next();
  };

  async #next() {
    if (this.#current) return;
    const user = this.#waiting.shift();
    if (!user) return;
    this.#current = user;
    const movie = await this.#movieOf(user).catch(() => undefined);
    if (this.closed) return;
    if (!movie?.length) return this.seen();
    this.now = { user, movie };
    this.update();
  }

  async #movieOf({ activityResource }: UserInfo): Promise<Uint8Array | undefined> {
    const [item] = activityResource?.resourceSet?.[this.kind] ?? [];
    if (!item?.url || !item.md5) return;
    const fetchIt = () => EnterRoomEffectAssetManager.getEnterRoomEffectBuffer(item);
    return (await fetchIt()) ?? fetchIt();
  }
}
