import { cornerAction } from '#/api/corner_action';
import { groupAction } from '#/api/group_action';
import { Controller } from '#/base/controller';
import { int, record, text } from '#/base/record';
import type { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { readEach } from '#/utils/read_each';

class Ranked extends record({ id: int(0), thumb: text('') }) {}

/** Who of a club is here now, and whom its members like best this week. */
export class ClubPeople extends Controller {
  onlineUsers: readonly UserInfo[] = [];
  femaleRankUsers: readonly UserInfo[] = [];
  maleRankUsers: readonly UserInfo[] = [];

  constructor(readonly club: Group) {
    super();
  }

  override onInit() {
    this.listen('club_members_changed', (gid) => void (gid === this.club.gid && this.#getCornerOnlineUserList()));
    void this.#getCornerOnlineUserList();
    void this.#getRanks();
  }

  async #getCornerOnlineUserList() {
    const answer = await this.whileOpen(groupAction.doGetOnlineMemberList(this.club.owner?.uid));
    const online = answer?.read((list) => readEach(list, UserBase));
    if (!online) return;
    this.onlineUsers = online.map(UserInfo.fromUserBase);
    this.update();
  }

  async #getRanks() {
    const female = await this.#getRank(0);
    this.femaleRankUsers = female;
    this.update();
    this.maleRankUsers = await this.#getRank(1);
    this.update();
  }

  async #getRank(position: 0 | 1): Promise<readonly UserInfo[]> {
    const answer = await this.whileOpen(cornerAction.doGetRank(position, this.club.gid ?? 0));
    // biome-ignore lint/plugin: to mend: the ranks of a club go
    const ranked = answer?.read(({ list }) => readEach(list, Ranked)) ?? [];
    return ranked.map(({ id, thumb }) => new UserInfo({ id, portrait: thumb }));
  }
}
