import { given, int, listOf, record, text } from '#/base/record';
import { UserInfo } from './user';

/** A gift that a host wishes for. */
export class WishListModel extends record({
  giftId: int(0),
  giftName: text(''),
  giftIcon: text(''),
  expectNum: int(0),
  currentNum: int(0),
  /** What the host promises in return. */
  repay: text(''),
  /** Whose gift fulfilled the wish. */
  finisher: given<UserInfo | undefined>(),
  contributeList: listOf(() => UserInfo),
  /** Played when the wish is fulfilled. */
  giftSvg: text(''),
}) {}
