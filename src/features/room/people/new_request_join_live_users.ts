import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { here } from '#/base/navigation';
import { shared } from '#/base/shared';
import { untilAnswered } from '#/control/until_told';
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

/** The queue for the mic that the server keeps in rooms for chat and auctions. Everybody sees the same. */
export class RoomNewRequestJoinLiveUsersController extends MicApplicants {
  requestUsers: readonly UserInfo[] = [];
  /** The server has told who waits. */
  isTold = false;
  /** Who has joined or left the queue while it was being loaded. */
  readonly #news = new Map<number, UserInfo | undefined>();

  get users() {
    return this.requestUsers;
  }

  /** How many wait. */
  get count(): number | '…' {
    return this.isTold ? this.requestUsers.length : '…';
  }

  isInJoinRequestQueue(uid: number | undefined): boolean {
    return this.isInJoinRequestLocation(uid) > 0;
  }

  /** Counted from 1; -1 for somebody who doesn't wait. */
  isInJoinRequestLocation(uid: number | undefined): number {
    return this.requestUsers.findIndex(({ id }) => id === uid) + 1 || -1;
  }

  /** Loads the whole queue again. The known one stays until the answer is there. */
  readonly getRequestUsers = shared(() => this.#load());

  async #load() {
    const answer = await untilAnswered(this, () => {
      this.#news.clear();
      return roomAction.getRoomRequestJoinLiveList(this.#liveId);
    });
    if (!answer) return;
    if (answer.errorCode !== 0) return toastFailure(answer);
    this.isTold = true;
    const listed = answer.readOr([], ({ list }) => readEach(list ?? [], UserInfo));
    const queue = new Map(listed.filter(({ id }) => id > 0).map((user) => [user.id, user]));
    for (const [uid, user] of this.#news) user ? queue.set(uid, user) : queue.delete(uid);
    for (const user of this.requestUsers) if (!queue.has(user.id)) this.tell('onRequestJoinLiveUserRemove', user);
    this.#set([...queue.values()]);
    for (const uid of queue.keys()) void this.#know(uid);
  }

  /** The server's lists tell less of people than is known of them. */
  async #know(uid: number) {
    const known = await UserCacheManager.instance.loadUserInfo(uid);
    if (known) this.#set(this.requestUsers.map((user) => (user.id === uid ? known : user)));
  }

  // The user himself.

  async addUserById(uid: number): Promise<boolean> {
    if (this.isInJoinRequestQueue(uid)) {
      showToastWidget(this.room.kind.isKaraoke ? '你已在申请列表中,上麦成功才能点歌哦' : '已在申请列表中');
      return false;
    }
    const isHere = here();
    const answer = await roomAction.doBehavior('add', this.#liveId, FOR_ONESELF);
    const { errorCode } = answer;
    if (errorCode === 0 && !this.room.isRegistered) {
      void roomAction.doBehavior('del', this.#liveId, FOR_ONESELF); // he has left meanwhile
      return false;
    }
    if (errorCode === 750 && isHere()) this.handleRealNameCertificatePrompt();
    else if (errorCode === MicRefusal.noPhone && isHere()) void withPhone('room_apply', () => toastFailure(answer));
    else if (errorCode === 0) showToastWidget('申请成功');
    else toastFailure(answer);
    const me = Dadavav.instance.currentLogonUser;
    if (errorCode === 0 && me?.id === uid) void this.addUser(me);
    return errorCode === 0;
  }

  async cancelUserById(uid: number): Promise<boolean> {
    return this.isInJoinRequestQueue(uid) && this.#remove(uid, FOR_ONESELF);
  }

  // Others.

  /** Only for users who keep order in the room. */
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

  /** As the server tells. */
  async addUser(user: UserInfo) {
    this.#news.set(user.id, user);
    if (!user.id || this.isInJoinRequestQueue(user.id)) return;
    this.#set([...this.requestUsers, user]);
    this.tell('onRequestJoinLiveUserAdd', user);
    await this.#know(user.id);
  }

  removeUser(uid: number) {
    this.#news.set(uid, undefined);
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
