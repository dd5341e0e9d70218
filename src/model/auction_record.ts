import { every, everyOf, ifAny, int, listOf, nested, record, text } from '#/base/record';
import { GiftModel } from './gift';
import { UserInfo } from './user';

/** The wish on offer: what the auctioneer will be to the best bidder, for how long, and the gift with which others bid. */
class Lot extends record({
  goods: text(),
  /** In seconds. */
  expire: int(),
  goodsName: text(),
  /** So many gifts make a bid. */
  gear: ifAny(every(int(0))),
  gift: ifAny(nested(() => GiftModel)),
}) {}

/** The users with a part in an auction. */
export class Role extends record({
  owner: nested(() => UserInfo),
  host: nested(() => UserInfo),
  v1: nested(() => UserInfo),
  v2: nested(() => UserInfo),
  v3: nested(() => UserInfo),
  /** The user on the wish seat. */
  auctioneer: nested(() => UserInfo),
  /** The highest bid first. `score` is the bid. */
  bidder: listOf(() => UserInfo),
  /** The users whom the owner has made hosts. */
  hostList: everyOf(() => UserInfo),
}) {
  checkUserIsHostList(uid: number): boolean {
    return this.hostList.some(({ id }) => id === uid);
  }
}

class Lock extends record({
  /** 1 while the host's seat is locked. */
  host: int(0),
}) {}

/** A wish auction as the server has it. Messages have only the part that has changed. */
export class AuctionModel extends record({
  liveId: text(),
  /** Of the round; "0" between two. */
  recordId: text('0'),
  /** 1 once the wish is sold. */
  state: int(),
  lot: ifAny(nested(() => Lot)),
  role: ifAny(nested(() => Role)),
  notice: text(''),
  noticeTitle: text(''),
  lock: ifAny(nested(() => Lock)),
}) {}
