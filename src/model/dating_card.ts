import { int, nested, record, text } from '#/base/record';
import { UserInfo } from './user';

/** The stamp on a card, by its status. */
export class BlindDateStatusUrlModel extends record({
  publish: text(''),
  verify: text(''),
  notPass: text(''),
}) {}

/** A marriage card. */
export class BlindDateCardModel extends record({
  /** Addresses joined by commas. */
  picUrl: text(''),
  friendRequire: text(''),
  introduceOneself: text(''),
  /** 0: the user has no card. */
  id: int(0),
  /** 1 published, 2 under review, 3 rejected. */
  status: int(0),
  createTime: int(0),
  views: int(0),
  statusUrl: nested(() => BlindDateStatusUrlModel),
  chatIntroduce: text(''),
  oneself: text(''),
  friend: text(''),
}) {}

/** A card among those to choose from. */
export class BlindDateCornerModel extends record({
  user: nested(() => UserInfo),
  blindDateCard: nested(() => BlindDateCardModel),
  distance: text(),
  /** Why the two might go together. */
  cardMatchDesc: text(),
}) {
  get photoList(): string[] {
    return this.blindDateCard?.picUrl.split(',').filter(Boolean) ?? [];
  }
}
