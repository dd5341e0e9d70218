import { Controller } from '#/base/controller';
import { EnterRoomEffectAssetManager } from '#/control/resources/animation_assets';
import type { UserInfo } from '#/model/user';

/** Somebody who comes in, and the movie that plays for him. */
interface Entry {
  user: UserInfo;
  movie: Uint8Array;
}

/** Shows those who come in one after the other, each with what he wears for it: a banner, or what he comes in. */
export class EntryQueue extends Controller {
  now?: Entry;
  /** The user who is being announced, also while his film loads. */
  #current?: UserInfo;
  #waiting: UserInfo[] = [];

  constructor(readonly kind: 'effect' | 'luxury') {
    super();
  }

  /** A user who enters again while he waits moves to the end. */
  enter(user: UserInfo) {
    if (this.#current?.id === user.id) return;
    this.leave(user);
    this.#waiting.push(user);
    void this.#next();
  }

  /** A user who has left again isn't announced. */
  leave({ id }: UserInfo) {
    this.#waiting = this.#waiting.filter((user) => user.id !== id);
  }

  /** The entry that is shown has played to its end. */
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
