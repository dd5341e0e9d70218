import type { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { int, type Json, mapOf, record } from '#/base/record';
import { isLive, isOnline } from '#/components/presence';
import { Act } from '#/control/act';
import { placeOf } from '#/control/track/track_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { RoomInviteUser } from '#/model/listed_users';
import type { UserInfo } from '#/model/user';
import { hasShowFirstInviteOffLineUserToast, setShowFirstInviteOffLineUserToast } from '#/utils/prefs/live_room';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomController } from '../room_controller';
import { InviteList } from './invite_list';

/** The lists, by the server's names. Users in the room have none. */
export type InviteSource = 'recommend' | 'group' | 'joined_live' | 'friend' | 'apprentice';

/** What the statistics call the lists when one user is invited. */
const POSITIONS: Record<InviteSource | 'room', string> = {
  room: 'room',
  recommend: 'active',
  group: 'group',
  joined_live: 'joined_live',
  friend: 'friend',
  apprentice: 'friend',
};
/** What they call them when many are invited at once. */
const SORT_TYPES: Record<InviteSource, string> = {
  recommend: 'active',
  group: 'group',
  joined_live: 'friend',
  friend: 'friend',
  apprentice: 'group',
};

export enum PreparApprenticeState {
  free,
  onLive,
  all,
}

/** In milliseconds: the time between two invitations of the same user in the room. */
const COOL_DOWN = 120_000;
const MOST_AT_ONCE = 50;
/** Seconds until the host can invite many again. Each time adds `LONGER`. */
const FIRST_WAIT = 60;
const LONGER = 30;
const LONGEST_WAIT = 180;

class Quota extends record({ surplusAmount: int(0), upperLimit: int(0) }) {}
class Invited extends record({ inviteCool: mapOf(int(0)) }) {}

class Clock extends Controller {}

/** Whom a host can invite to the mic, and who has been invited. */
export class RoomHostInviteListController extends Controller {
  /** Only women, only men, or everybody. */
  selectedFilterGender = Gender.unknown;
  preparApprenticeStateSelect = PreparApprenticeState.all;
  /** How many strangers the host may still invite, and how many in all. */
  activeInviteLeftCount = 0;
  activeInviteTotalCount = 0;
  readonly lists: Readonly<Record<InviteSource, InviteList>>;
  #recommendedAt = 0;
  /** When each user can be invited again, by id and in milliseconds of the server's clock. */
  readonly #coolDowns = new Map<number, number>();
  #oneKeyInviteTimes = 0;
  #oneKeyUntil = 0;
  /** Redraws the countdowns. */
  readonly clock = this.own(new Clock());
  #endTick = () => {};

  constructor(readonly room: RoomController) {
    super();
    const list = (ask: ConstructorParameters<typeof InviteList>[0]) => this.own(new InviteList(ask));
    this.lists = {
      recommend: list(({ start }) => this.#askRecommended(start)),
      group: list(({ keyLevel, page }) => roomAction.doGetFansInviteUsers(keyLevel, page)),
      joined_live: list(({ keyLevel, timestamp }) =>
        roomAction.doGetJoinedLiveInviteUsers(this.selectedFilterGender, keyLevel, timestamp),
      ),
      friend: list(({ keyLevel, start, timestamp }) => roomAction.doGetFriendsInviteUsers(keyLevel, start, timestamp)),
      apprentice: list(({ page }) => roomAction.doGetPreparApprenticeUsers(page, this.preparApprenticeStateSelect)),
    };
  }

  async #askRecommended(start: number): Promise<ApiResponse> {
    const { roomId, roomType } = this.room.roomInfo;
    const streams = this.room.getOnLiveUsers().flatMap(({ streamId }) => streamId || []);
    const filter = this.selectedFilterGender;
    const coming = roomAction.doGetRecommendRoomInviteUsers(
      start,
      roomId,
      roomType,
      streams,
      this.#recommendedAt,
      filter,
    );
    const answer = await learn(this, coming, (told) => {
      const quota = told.read((data) => Quota.fromJson(data));
      if (!quota) return;
      this.#recommendedAt = Number(told.json.time ?? 0);
      this.activeInviteLeftCount = quota.surplusAmount;
      this.activeInviteTotalCount = quota.upperLimit;
    });
    this.update();
    return answer;
  }

  /** Only the server knows who else would come to this list; the others are narrowed down here. */
  setFilter(gender: Gender) {
    if (gender === this.selectedFilterGender) return;
    this.selectedFilterGender = gender;
    this.update();
    for (const source of ['recommend', 'joined_live'] as const) void this.lists[source].refresh();
  }

  setApprenticeState(state: PreparApprenticeState) {
    this.preparApprenticeStateSelect = state;
    this.update();
    void this.lists.apprentice.refresh();
  }

  /** Users of the list who aren't on the mic yet. */
  filterUsers<U extends UserInfo>(users: readonly U[]): U[] {
    const filter = this.selectedFilterGender;
    return users.filter(({ id, gender }) => (!filter || gender === filter) && !this.room.checkUserOnLive(id));
  }

  /** Milliseconds until the user can be invited again; 0 for now. */
  getCoolDown(user: UserInfo & Partial<Pick<RoomInviteUser, 'inviteCoolDeadline'>>): number {
    const end = Math.max(this.#coolDowns.get(user.id) ?? 0, user.inviteCoolDeadline ?? 0);
    return Math.max(0, end - Dadavav.instance.getServerTimestampInMilliseconds());
  }

  // One.

  /** Users in the room get a room message; the others are invited by the server. */
  readonly invitation = this.own(
    new Act((user: UserInfo, from: InviteSource | 'room') => this.#invite(user, from), { to: ({ id }) => id }),
  );

  async #invite(user: UserInfo, from: InviteSource | 'room') {
    if (from === 'room' || this.room.checkUserInRoom(user.id)) this.#inviteHere(user);
    else if (from === 'recommend' && !this.#hasQuota()) return;
    else await this.#inviteAway(user, from);
    const about = { ...placeOf(this.room.roomInfo), position: POSITIONS[from] };
    maidianApi.upload('invite_click_send', 'click', about);
  }

  #inviteHere(user: UserInfo) {
    void this.room.invitations.sendInviteLiveRequestCtrlMsg(user);
    this.#coolDowns.set(user.id, Dadavav.instance.getServerTimestampInMilliseconds() + COOL_DOWN);
    this.update();
  }

  async #inviteAway(user: UserInfo, source: InviteSource) {
    const extra = { source: 'active', invite_source: source };
    const isInvited = await this.#ask([user.id], source, extra, this.room.roomInfo.roomId);
    if (isInvited && !isOnline(user)) explainNotices();
    this.#report({ to_uid: user.id, invite_way: 'active' });
  }

  #hasQuota(): boolean {
    if (this.activeInviteLeftCount > 0) return true;
    showToastWidget('邀请额度已用完，请等待恢复后再发送邀请');
    return false;
  }

  /** False if the server has invited nobody; the host was told why. */
  async #ask(uids: number[], source: InviteSource, extra: Json, roomId?: string): Promise<boolean> {
    const { femaleGuestUserId: female, maleGuestUserId: male } = this.room.onLiveUsersController.getGuestIds();
    const { liveId = '' } = this.room.roomInfo;
    const answer = await roomAction.doSendInviteBatch(liveId, uids, source, extra, female, male, { roomId });
    if (answer && answer.errorCode !== 0) showToastWidget(answer.errorMsg || '邀请失败，请稍后重试');
    if (answer?.errorCode !== 0) return false;
    const ends = answer.readOr({}, (data) => Invited.fromJson(data).inviteCool);
    for (const uid of uids) this.#coolDowns.set(uid, ends[uid] ?? 0);
    if (source === 'recommend') {
      const activeInviteLeftCount = Math.max(0, this.activeInviteLeftCount - uids.length);
      change(this, () => Object.assign(this, { activeInviteLeftCount }));
    }
    this.update();
    return true;
  }

  #report(about: Json) {
    maidianApi.upload('invite_send', 'click', { ...placeOf(this.room.roomInfo), invite_type: 'out', ...about });
  }

  // Many at once.

  /** Seconds until the host may do it again. */
  get inviteByOneKeyCountDownSeconds(): number {
    return Math.max(0, Math.ceil((this.#oneKeyUntil - Date.now()) / 1000));
  }

  /** Gives how many were invited; undefined if the host can't invite anybody now. */
  async inviteByOneKey(source: InviteSource): Promise<number | undefined> {
    if (this.inviteByOneKeyCountDownSeconds || (source === 'recommend' && !this.#hasQuota())) return;
    this.#startOneKeyInviteCountDown();
    const isFree = (user: RoomInviteUser) => !this.getCoolDown(user) && (source !== 'apprentice' || !isLive(user));
    const chosen = this.filterUsers(this.lists[source].rows).filter(isFree).slice(0, MOST_AT_ONCE);
    const here = chosen.filter(({ id }) => this.room.checkUserInRoom(id));
    const away = chosen.filter((user) => !here.includes(user)).map(({ id }) => id);

    for (const user of here) this.#inviteHere(user);
    const isInvited = away.length > 0 && (await this.#ask(away, source, { source: 'active' }));
    this.#report({ invite_way: 'quicksend', invite_count: away.length });
    const about = { ...placeOf(this.room.roomInfo), sort_type: SORT_TYPES[source] };
    maidianApi.upload('invite_click_quicksend', 'click', about);
    return here.length + (isInvited ? away.length : 0);
  }

  /** Each time in the same room the host waits longer. */
  #startOneKeyInviteCountDown() {
    const seconds = Math.min(FIRST_WAIT + LONGER * this.#oneKeyInviteTimes++, LONGEST_WAIT);
    this.#oneKeyUntil = Date.now() + seconds * 1000;
    this.update();
  }

  // While the lists are shown.

  startTick() {
    this.#endTick();
    this.#endTick = this.every(1000, () => this.clock.update());
  }

  /** Users in the room can be invited again when the sheet is next opened. */
  stopTick() {
    this.#endTick();
    for (const { id } of this.room.onlineUsersController.allOnlineUsers) this.#coolDowns.delete(id);
  }
}

/** Once ever: users who are offline get a notification. */
function explainNotices() {
  if (hasShowFirstInviteOffLineUserToast()) return;
  showToastWidget('邀请未在线用户时，邀请将以通知的形式发送给该用户。');
  setShowFirstInviteOffLineUserToast();
}
