import { friendAction } from '#/api/friend_action';
import { groupAction } from '#/api/group_action';
import { at, extend, int } from '#/base/record';
import { lookOf } from '#/components/kind_looks';
import { Act } from '#/control/act';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { PagedRows } from '#/control/paged_rows';
import { trackFanGroup } from '#/control/track/track_fan_group';
import { trackMatchmakingEnterClick } from '#/control/track/track_vip';
import type { RoomController } from '#/features/room/room_controller';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { askedBy } from '#/utils/dialog_util';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The fan group of a room's host: all users who follow the host. */
export class FollowsController extends RoomFeature {
  readonly memberList = this.own(new MemberList(this.room));
  /** Following and unfollowing. */
  readonly change = this.own(new Act((follows: boolean) => (follows ? this.#join() : this.#quit())));
  #closeList = () => {};
  #hasToldRoom = false;

  override onInit() {
    const ifHost = (follows: boolean) => (uid: number) => uid === this.roomInfo.creatorId && this.#set(follows);
    this.listen('user.followed', ifHost(true)); // here, or on the host's card or page
    this.listen('user.unfollowed', ifHost(false));
  }

  /** The first members stand at the top of the room. In most rooms the host sees the audience there. */
  get isShown(): boolean {
    const { followButton } = lookOf(this.roomInfo.roomType);
    return followButton === 'amongFans' || (!this.room.isOwner && !this.kind.isPrivate && !this.kind.isForPlay);
  }

  override onEntered() {
    if (this.isShown) void this.memberList.refresh();
  }

  /** Whether the user is the host or follows the host. Undefined until the user has joined the room. */
  get isMember(): boolean | undefined {
    const { isFollow, isLetIn } = this.room.actionAgent;
    return this.room.isOwner || (isLetIn ? isFollow : undefined);
  }

  handleAddFollows = () => this.change.run(true);
  handleDeleteFollows = () => this.change.run(false);

  /** Where the host sells memberships, they are offered on a second page. */
  handleJumpToFollowsList = async () => {
    trackFanGroup.open();
    if (this.room.membership.vipMatchmakerPermission && !isProfitHidden()) return this.#openVip('fans');
    const { showFollowsUserList } = await import('./follows_list');
    await this.#show(() => showFollowsUserList(this.room));
  };

  /** The memberships that the host sells. */
  handlePrivateVipLiveRoomBtnTap = () => {
    trackMatchmakingEnterClick(this.roomInfo.creatorId);
    return this.#openVip('vip');
  };

  async #openVip(first: 'fans' | 'vip') {
    const { showPrivateVip } = await import('#/features/private_vip/private_vip_popup');
    const { creator = new UserInfo({ id: this.roomInfo.creatorId }) } = this.roomInfo;
    await this.#show(() => showPrivateVip(creator, { room: this.room, first }));
  }

  async #show(sheet: () => Promise<unknown>) {
    if (this.closed) return;
    void this.memberList.refresh();
    await askedBy(this, sheet, (close) => {
      this.#closeList = close;
    });
  }

  async #join() {
    const { actionToken } = this.room.actionAgent;
    if (!(await friendAction.doPostFollowWithUserId(this.roomInfo.creatorId, { actionToken }))) return;
    showToastWidget('关注成功');
    this.#tellRoom();
    trackFanGroup.joined();
  }

  async #quit() {
    const { actionToken } = this.room.actionAgent;
    if (!(await friendAction.doPostCancleFollowWithUserId(this.roomInfo.creatorId, { actionToken }))) return;
    showToastWidget('取消关注成功');
    this.#closeList();
    trackFanGroup.quit();
  }

  #set(follows: boolean) {
    const { actionAgent } = this.room;
    const me = Dadavav.instance.currentLogonUser;
    if (actionAgent.isFollow === follows || !me) return;
    actionAgent.setInHostDefaultFollow(follows);
    if (follows) this.memberList.append(me);
    else this.memberList.quit(me);
  }

  /** Once in each visit, however often the user follows the host. */
  #tellRoom() {
    if (this.#hasToldRoom || !this.room.isRegistered) return;
    this.#hasToldRoom = true;
    void this.room.sending.sendJoinHostGroupCtrlMsg(this.roomInfo.creatorId);
  }
}

class Member extends extend(UserInfo, { id: at('uid', int(0)) }) {}

class MemberList extends PagedRows<UserInfo> {
  protected override readonly waits = true;

  constructor(readonly room: RoomController) {
    super();
  }

  protected override async load(page = 1) {
    const answer = await groupAction.getFollowsUserList(this.room.roomInfo.creatorId, page);
    const members = answer.read(({ users, total_num, page: last }) => ({
      items: readEach(users, Member),
      next: page < Number(last ?? 0) ? page + 1 : undefined,
      total: Number(total_num ?? 0),
    }));
    return members ?? answer;
  }

  /** Also counts a member whose page isn't loaded yet. */
  quit({ id }: UserInfo) {
    if (this.total && !this.rows.some((row) => row.id === id)) this.total--;
    this.drop(id);
  }
}
