import type { Room } from './rooms';

interface Invitation {
  from: number;
  to: number;
  room: Room;
  time: number;
  /** 0 it ran out, 1 accepted, 2 refused, 3 not shown. */
  outcome?: number;
}

const HOUR = 3_600_000;
const AN_HOUR = 100;
const COOL_DOWN = 120_000;

/** Who was invited to whose mic. */
export class Invitations {
  readonly limit = AN_HOUR;
  readonly #all: Invitation[] = [];
  readonly #quiet = new Map<number, { since: number; minutes: number }>();

  send(from: number, to: number, room: Room): Invitation {
    const invitation: Invitation = { from, to, room, time: Date.now() };
    this.#all.push(invitation);
    return invitation;
  }

  /** The newest first, one a room. */
  to(uid: number): Invitation[] {
    const rooms = new Map(this.#all.filter(({ to }) => to === uid).map((invitation) => [invitation.room, invitation]));
    return [...rooms.values()].sort((a, b) => b.time - a.time);
  }

  left(from: number): number {
    return this.limit - this.#all.filter((one) => one.from === from && one.time > Date.now() - HOUR).length;
  }

  /** Until when nobody else may invite this person, 0 for anytime. */
  coolsUntil(uid: number): number {
    const last = this.#all.findLast(({ to }) => to === uid)?.time ?? 0;
    return last + COOL_DOWN > Date.now() ? last + COOL_DOWN : 0;
  }

  /** Stores the outcome of the last invitation. Returns how many in a row were refused. */
  settle(from: number, to: number, outcome: number): number {
    const last = this.#all.findLast((one) => one.from === from && one.to === to);
    if (last) last.outcome = outcome;
    const outcomes = this.#all.filter((one) => one.to === to && one.outcome !== undefined);
    return outcomes.length - 1 - outcomes.findLastIndex((one) => one.outcome !== 2);
  }

  silence(uid: number, minutes: number) {
    this.#quiet.set(uid, { since: Date.now(), minutes });
  }

  silenceOf(uid: number) {
    return this.#quiet.get(uid) ?? { since: 0, minutes: 30 };
  }

  isSilent(uid: number): boolean {
    const { since, minutes } = this.silenceOf(uid);
    return since + minutes * 60_000 > Date.now();
  }
}
