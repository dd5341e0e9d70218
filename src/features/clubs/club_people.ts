/*
 * Fetches the people shown for one club: who is online, and two popularity rankings. Opening the
 * controller starts three independent requests, and each stores its result and calls update on its
 * own, so a slow or failed one doesn't hold back the others. Until a request succeeds, its list
 * stays empty.
 */
import { cornerAction } from '#/api/corner_action';
import { groupAction } from '#/api/group_action';
import { Controller } from '#/base/controller';
import { int, record, text } from '#/base/record';
import { untilTold } from '#/control/until_told';
import type { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { readEach } from '#/utils/read_each';

/**
 * The two fields read from a ranking entry; the UserInfo made from them has just an id and a
 * portrait.
 */
class Ranked extends record({ id: int(0), thumb: text('') }) {}

/** The members of a club who are online, and this week's most popular ones. */
export class ClubPeople extends Controller {
  onlineUsers: readonly UserInfo[] = [];
  /** Women, and men. */
  readonly ranks: [readonly UserInfo[], readonly UserInfo[]] = [[], []];

  constructor(readonly club: Group) {
    super();
  }

  override onInit() {
    void this.#getCornerOnlineUserList();
    void this.#getRank(0);
    void this.#getRank(1);
  }

  async #getCornerOnlineUserList() {
    const online = await untilTold(this, async () => {
      // This list is asked for by the owner's user id, not the club's id, and the answer is itself
      // the array, without a list field around it.
      const answer = await groupAction.doGetOnlineMemberList(this.club.owner?.uid);
      return answer.read((list) => readEach(list, UserBase));
    });
    if (!online) return;
    this.onlineUsers = online.map(UserInfo.fromUserBase);
    this.update();
  }

  /**
   * The position is both the argument sent to the server and the slot filled in ranks: 0 for
   * women, 1 for men. The two must keep the same order.
   */
  async #getRank(position: 0 | 1) {
    const ranked = await untilTold(this, async () => {
      const answer = await cornerAction.doGetRank(position, this.club.gid ?? 0);
      return answer.read(({ list }) => readEach(list, Ranked));
    });
    if (!ranked) return;
    this.ranks[position] = ranked.map(({ id, thumb }) => new UserInfo({ id, portrait: thumb }));
    this.update();
  }
}
