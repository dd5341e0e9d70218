import type { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

/** Milliseconds for which a seat is reserved for somebody who was let in. */
const ON_THE_WAY = 10_000;

interface Promised {
  user: UserInfo;
  /** In milliseconds. */
  until: number;
}

/** Whom the host has invited to the mic, taken off it, or promised a seat. Known on her phone only. */
export class GuestList {
  /** By user id: true = invited by the host, false = removed by her. A guest's own claim to be invited isn't trusted. */
  readonly #wanted = new Map<number, boolean>();
  /** By user id: let in, but not on the seat yet. */
  readonly #promised = new Map<number, Promised>();
  /** When the host last let somebody in, by gender and in milliseconds. */
  readonly #lastTimes = new Map<Gender | undefined, number>();

  /** The host has invited somebody. `byItself`: only her app did, which doesn't bring back anybody whom she removed. */
  welcome(uid: number, { byItself = false } = {}) {
    if (!byItself || !this.#wanted.has(uid)) this.#wanted.set(uid, true);
  }
  isWelcome(uid: number): boolean {
    return this.#wanted.get(uid) === true;
  }

  /** The host has taken somebody off the mic: earlier invitations no longer count. */
  sendAway(uid: number) {
    this.#promised.delete(uid);
    this.#wanted.set(uid, false);
  }

  /** Reserves the next seat that suits the user. */
  promise(user: UserInfo) {
    this.#promised.set(user.id, { user, until: Date.now() + ON_THE_WAY });
    this.#lastTimes.set(user.gender, Date.now());
  }
  takeBack(uid: number) {
    this.#promised.delete(uid);
  }

  /** Others with a reserved seat. */
  rivalsOf({ id }: UserInfo): UserInfo[] {
    const others = [...this.#promised.values()].filter(({ user, until }) => user.id !== id && until > Date.now());
    return others.map(({ user }) => user);
  }

  /** Milliseconds since the host last let in somebody of this gender. */
  sinceLast(gender: Gender | undefined): number {
    return Date.now() - (this.#lastTimes.get(gender) ?? 0);
  }

  /** The guest is on the mic, or no longer comes. The next time he needs a new invitation. */
  forget(uid: number) {
    this.#promised.delete(uid);
    this.#wanted.delete(uid);
  }
}
