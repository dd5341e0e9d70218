import { Controller } from '#/base/controller';
import type { RoomInfo } from './room';
import type { GiftRankUser } from './user_base';

/** Who gave how much to somebody on the mic during this broadcast, the most generous first. */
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

  /** What the server tells of it. Those whom it doesn't name keep their places. */
  take(receivedDiamond: number, guards: readonly GiftRankUser[]) {
    this.receivedDiamond = receivedDiamond;
    for (const guard of guards) if ((guard.uid ?? 0) > 0) this.addUser(guard);
    this.sortRankUserList();
  }

  /** Takes the place of what was known of the user. A message may tell no more of him than what he has given. */
  addUser(user: GiftRankUser) {
    const at = this.rankUsers.findIndex(({ uid }) => uid === user.uid);
    const [known] = at < 0 ? [] : this.rankUsers.splice(at, 1);
    this.rankUsers.push(known && !user.nick ? Object.assign(known, { diamond: user.diamond }) : user);
  }

  sortRankUserList() {
    this.rankUsers.sort((a, b) => (b.diamond ?? 0) - (a.diamond ?? 0) || (a.uid ?? 0) - (b.uid ?? 0));
    this.update();
  }
}
