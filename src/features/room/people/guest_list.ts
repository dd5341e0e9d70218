import type { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

/** Somebody who was let in has so long to reach his seat. Until then nobody else is promised it. */
const ON_THE_WAY = 10_000;

interface Promised {
  user: UserInfo;
  /** In milliseconds. */
  until: number;
}

/** Whom a host wants on the mic, and to whom she has promised a seat. Only her own phone knows. */
export class GuestList {
  /** By user id: true = invited by the host, false = removed by her. A guest's own claim to be invited isn't trusted. */
  readonly #wanted = new Map<number, boolean>();
  /** By user id, who was let in and isn't there yet. */
  readonly #promised = new Map<number, Promised>();
  /** When she last let somebody in, by gender and in milliseconds. */
  readonly #lastTimes = new Map<Gender | undefined, number>();

  /** She has invited him. `byItself`: only her app has, which brings nobody back whom she has sent away. */
  welcome(uid: number, { byItself = false } = {}) {
    if (!byItself || !this.#wanted.has(uid)) this.#wanted.set(uid, true);
  }
  isWelcome(uid: number): boolean {
    return this.#wanted.get(uid) === true;
  }

  /** An invitation from before doesn't let him back. */
  sendAway(uid: number) {
    this.#promised.delete(uid);
    this.#wanted.set(uid, false);
  }
  /** She has taken him off the mic, and nothing since says that she wants him back. */
  isSentAway(uid: number): boolean {
    return this.#wanted.get(uid) === false;
  }

  /** The next seat for somebody like him is his. */
  promise(user: UserInfo) {
    this.#promised.set(user.id, { user, until: Date.now() + ON_THE_WAY });
    this.#lastTimes.set(user.gender, Date.now());
  }
  takeBack(uid: number) {
    this.#promised.delete(uid);
  }

  /** Others who are on their way to the mic. */
  rivalsOf({ id }: UserInfo): UserInfo[] {
    const others = [...this.#promised.values()].filter(({ user, until }) => user.id !== id && until > Date.now());
    return others.map(({ user }) => user);
  }

  /** Milliseconds since she last let somebody of this gender in. */
  sinceLast(gender: Gender | undefined): number {
    return Date.now() - (this.#lastTimes.get(gender) ?? 0);
  }

  /** He has reached the mic, or doesn't come any more. The next time he needs another invitation. */
  forget(uid: number) {
    this.#promised.delete(uid);
    this.#wanted.delete(uid);
  }
}
