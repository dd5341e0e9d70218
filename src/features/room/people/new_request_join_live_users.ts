import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { shared } from '#/base/shared';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { MicRefusal } from '../mic/mic_refusals';
import { MicApplicants } from './applicants';

const FOR_ONESELF = 1;
const FOR_ANOTHER = 2;
const NO_REAL_NAME = 750;

/** The queue for the mic that the server keeps in rooms for chat and auctions. All users see the same one. */
export class RoomNewRequestJoinLiveUsersController extends MicApplicants {
  requestUsers: readonly UserInfo[] = [];
  /** False until the server has answered for the first time. */
  isLoaded = false;

  get users() {
    return this.requestUsers;
  }

  /** How many wait. */
  get count(): number | '…' {
    return this.isLoaded ? this.requestUsers.length : '…';
  }

  isInJoinRequestQueue(uid: number | undefined): boolean {
    return this.isInJoinRequestLocation(uid) > 0;
  }

  /** The user's place in the queue, from 1; -1 for users who aren't in it. */
  isInJoinRequestLocation(uid: number | undefined): number {
    return this.requestUsers.findIndex(({ id }) => id === uid) + 1 || -1;
  }

  /** Loads the whole queue again. The known one stays until the answer is there. */
  readonly getRequestUsers = shared(() => this.#load());

  async #load() {
    const answer = await roomAction.getRoomRequestJoinLiveList(this.#liveId);
    if (answer.errorCode !== 0) return toastFailure(answer);
    this.isLoaded = true;
    const listed = answer.readOr([], ({ list }) => readEach(list ?? [], UserInfo));
    const queue = new Map(listed.filter(({ id }) => id > 0).map((user) => [user.id, user]));
    this.#set([...queue.values()]);
    for (const uid of queue.keys()) void this.#loadFullRecord(uid);
  }

  /** Replaces the short record from the server's list. */
  async #loadFullRecord(uid: number) {
    const known = await UserCacheManager.instance.loadUserInfo(uid);
    if (known) this.#set(this.requestUsers.map((user) => (user.id === uid ? known : user)));
  }

  // The logged-in user's own request.

  async addUserById(uid: number): Promise<boolean> {
    if (this.isInJoinRequestQueue(uid)) {
      showToastWidget(this.room.kind.isKaraoke ? '你已在申请列表中,上麦成功才能点歌哦' : '已在申请列表中');
      return false;
    }
    const answer = await roomAction.doBehavior('add', this.#liveId, FOR_ONESELF);
    const me = Dadavav.instance.currentLogonUser;
    switch (answer.errorCode) {
      case 0:
        showToastWidget('申请成功');
        if (me) void this.addUser(me);
        return true;
      case NO_REAL_NAME:
        this.handleRealNameCertificatePrompt();
        return false;
      case MicRefusal.noPhone:
        void withPhone('room_apply', () => toastFailure(answer));
        return false;
      default:
        toastFailure(answer);
        return false;
    }
  }

  async cancelUserById(uid: number): Promise<boolean> {
    return this.isInJoinRequestQueue(uid) && this.#remove(uid, FOR_ONESELF);
  }

  // Others.

  /** For the host and managers. */
  async removeUserById(uid: number) {
    if (this.isInJoinRequestQueue(uid)) await this.#remove(uid, FOR_ANOTHER);
  }

  async #remove(uid: number, behavior: number): Promise<boolean> {
    const other = behavior === FOR_ANOTHER ? uid : undefined;
    const answer = await roomAction.doBehavior('del', this.#liveId, behavior, other);
    if (answer.errorCode === 0) this.removeUser(uid);
    else toastFailure(answer);
    return answer.errorCode === 0;
  }

  async addUser(user: UserInfo) {
    if (!user.id || this.isInJoinRequestQueue(user.id)) return;
    this.#set([...this.requestUsers, user]);
    this.tell('onRequestJoinLiveUserAdd', user);
    await this.#loadFullRecord(user.id);
  }

  removeUser(uid: number) {
    const user = this.requestUsers.find(({ id }) => id === uid);
    if (!user) return;
    this.tell('onRequestJoinLiveUserRemove', user);
    this.#set(this.requestUsers.filter((other) => other.id !== uid));
  }

  #set(users: readonly UserInfo[]) {
    this.requestUsers = users;
    this.update();
  }

  get #liveId() {
    return this.room.roomInfo.liveId ?? '';
  }
}
