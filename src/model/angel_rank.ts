import { int, record, text } from '#/base/record';

/** What a guest has received in a game of angels, and what the next level takes. */
export class AngelRoomRankListModel extends record({
  uid: int(0),
  nick: text(''),
  portrait: text(''),
  /** In diamonds. */
  receivedDiamond: int(0),
  rank: int(0),
  isAngel: int(0),
  /** 0: not an angel yet. */
  currentLevel: int(0),
  nextLevel: int(0),
  /** Diamonds that are missing for the next level. */
  nextLevelScore: int(0),
}) {
  /** An angel at the highest level. */
  get isBest(): boolean {
    return this.isAngel === 1 && this.currentLevel === this.nextLevel && this.nextLevelScore === 0;
  }
}
