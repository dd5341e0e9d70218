import { Controller } from '#/base/controller';
import type { RoomInfo } from './room';
import type { GiftRankUser } from './user_base';

/** Who gave how many diamonds to one user on the mic during this broadcast, the highest amount first. */
export class OnLiveUserLiveRank extends Controller {
  /** In diamonds. */
  receivedDiamond = 0;
  readonly rankUsers: GiftRankUser[] = [];

  constructor(
    readonly roomInfo: RoomInfo,
    readonly uid: number,
  ) {
    super();
  }

  clear() {
    this.rankUsers.length = 0;
    this.receivedDiamond = 0;
  }

  /** Takes a new total and the newest records of guards. Guards who aren't named stay, unless the total is back at 0. */
  take(receivedDiamond: number, guards: readonly GiftRankUser[]) {
    if (!receivedDiamond) this.clear();
    this.receivedDiamond = receivedDiamond;
    for (const guard of guards) if ((guard.uid ?? 0) > 0) this.addUser(guard);
    this.sortRankUserList();
  }

  /** Replaces an older record of the same user. */
  addUser(user: GiftRankUser) {
    const at = this.rankUsers.findIndex(({ uid }) => uid === user.uid);
    if (at >= 0) this.rankUsers.splice(at, 1);
    this.rankUsers.push(user);
  }

  sortRankUserList() {
    this.rankUsers.sort((a, b) => (b.diamond ?? 0) - (a.diamond ?? 0) || (a.uid ?? 0) - (b.uid ?? 0));
    this.update();
  }
}
