import { refuse } from '../refusal';
import { dayOf, timeOf } from './person';
import type { Room, RoomKind } from './rooms';

/** 0 pays for a mic in rooms for three, 1 in private rooms. */
export type LinkCard = 0 | 1;

interface HotCard {
  id: number;
  kind: RoomKind;
  /** In milliseconds. */
  duration: number;
  expires: number;
}

const DAY = 86_400_000;
const GRANTS_A_DAY = 3;
const MINUTE = 60_000;

/** Cards that pay for a mic, and cards that push a host's room. */
export class Cards {
  readonly #held = new Map<string, number>();
  readonly #grants: { from: number; to: number; time: number }[] = [];
  readonly #hot = new Map<number, HotCard[]>();

  linkCards(uid: number, type: LinkCard): number {
    return this.#held.get(`${uid} ${type}`) ?? 0;
  }

  addLinkCards(uid: number, type: LinkCard, num = 1) {
    this.#held.set(`${uid} ${type}`, this.linkCards(uid, type) + num);
  }

  /** False where there is none to use. */
  spendLinkCard(uid: number, type: LinkCard): boolean {
    const has = this.linkCards(uid, type) > 0;
    if (has) this.addLinkCards(uid, type, -1);
    return has;
  }

  grantsLeft(from: number): number {
    return GRANTS_A_DAY - this.#lately().filter((grant) => grant.from === from).length;
  }

  isGranted(from: number, to: number): boolean {
    return this.#lately().some((grant) => grant.from === from && grant.to === to);
  }

  /** A host gives a guest a free turn on the mic. */
  grant(from: number, to: number) {
    if (this.grantsLeft(from) <= 0) throw refuse(1061, '今日赠送免费上麦卡已达上限（3次/天）');
    if (this.isGranted(from, to)) throw refuse(1062, '今天已经送过TA上麦卡了');
    this.#grants.push({ from, to, time: Date.now() });
    this.addLinkCards(to, 0);
  }

  #lately() {
    return this.#grants.filter(({ time }) => time > Date.now() - DAY);
  }

  /** Every host begins with three: one of them ends today, one is for another kind of room. */
  hotCards(uid: number): HotCard[] {
    const week = Date.now() + 7 * DAY;
    const cards = this.#hot.get(uid) ?? [
      { id: 1, kind: 'LIVE', duration: 5 * MINUTE, expires: timeOf(`${dayOf()} 23:59:59`) },
      { id: 2, kind: 'LIVE', duration: 15 * MINUTE, expires: week },
      { id: 3, kind: 'PRIVATE', duration: 22.5 * MINUTE, expires: week },
    ];
    this.#hot.set(uid, cards);
    return cards;
  }

  spendHotCard(room: Room, id: number) {
    const card = this.hotCards(room.owner).find((one) => one.id === id);
    if (!card) throw refuse(1071, '热推卡不存在或已使用');
    if (card.kind !== room.kind) throw refuse(1073, '该热推卡不能在当前房间使用');
    if (room.hotUntil > Date.now()) throw refuse(1072, '当前房间正在热推中');
    this.#hot.set(
      room.owner,
      this.hotCards(room.owner).filter((one) => one !== card),
    );
    room.hotUntil = Date.now() + card.duration;
  }
}
