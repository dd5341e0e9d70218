import { sources } from '#/api/fetcher';
import { roomAction } from '#/api/room_action';
import { isInGroup } from '#/api/user/standing';
import { userAction } from '#/api/user_action';
import { isMap, type Json } from '#/base/record';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { RoomHarassmentUserInfo } from '#/model/room_session';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { Recent } from '#/utils/recent';
import { within } from '#/utils/within';
import type { RegisterRoomControllerResult, RoomController } from './room_controller';

const PAGE = 30;
/** Milliseconds to wait for what only the statistics want to know. */
const PATIENCE = 2000;

/** By room id. Requests about a room carry its token, also the last ones, when its controller has gone. */
const tokens = new Recent<string, string>(20);
sources.roomActionToken = (roomId) => tokens.get(roomId);

/** The requests by which the user enters and leaves a room, and what the server answered. */
export class RoomActionAgent {
  /** The user follows the host. */
  isFollow = false;
  /** When the user entered the room, in milliseconds by the phone's clock; -1 outside of it. */
  joinTimestamp = -1;
  /** The host's app invites people to the mic by itself. */
  isSendInvitation = false;
  /** Proves to the server and to others in the room that the user is there. */
  actionToken = '';

  constructor(readonly room: RoomController) {}

  /** The server has let the user in. */
  get isLetIn(): boolean {
    return this.joinTimestamp > 0;
  }

  get stayInRoomDurationInSeconds(): number {
    return this.joinTimestamp > 0 ? Math.trunc((Date.now() - this.joinTimestamp) / 1000) : 0;
  }

  /** `answer`: with which the server let the user into the room. */
  enter(answer: Json) {
    this.isSendInvitation = answer.is_send_invitation === 1;
    this.isFollow = answer.is_follow === true;
    this.actionToken = typeof answer.action_token === 'string' ? answer.action_token : '';
    tokens.set(this.room.roomInfo.roomId ?? '', this.actionToken);
    this.joinTimestamp = Date.now();
  }

  /** The user has begun to follow the host here, or has ended it. */
  setInHostDefaultFollow(isFollow: boolean) {
    this.isFollow = isFollow;
    this.room.update();
  }

  async joinRoom(actionToken: string): Promise<RegisterRoomControllerResult> {
    const { roomInfo, jumpSource } = this.room;
    const { roomId = '', liveId = '' } = roomInfo;
    const answer = await roomAction.doJoin(roomId, liveId, jumpSource, { actionToken });
    const { errorCode, errorMsg = '', isUnknown } = answer;
    if (errorCode !== 0) return { errorCode, errorMsg, isUnknown };
    const entered = answer.read((json) => ({ data: json, room: RoomInfo.fromJson(json) }));
    if (!entered) return { errorCode: -1, errorMsg: '网络异常', isUnknown: true };

    const { data, room } = entered;
    room.token = roomInfo.token;
    room.linkFree ||= roomInfo.linkFree; // the server tells it on the way to the mic, not here
    this.room.roomInfo = room;
    this.enter(data);
    this.room.update();
    if (room.kind.isKaraoke) void this.getOnlineUsers();
    else if (isMap(data.audience)) this.#addOnlineUsers(data.audience.users);
    if (typeof data.push_times === 'number' && data.push_times > 0) {
      this.room.pushTimes = data.push_times;
      this.room.hasSeletPushSwitch.value = true;
    }
    return { errorCode: 0, errorMsg: '' };
  }

  /** Ends the broadcast, once `after` is done. */
  async closeMorvaRoom(forceCloseByCheck = 0, after?: Promise<unknown>) {
    const { roomId = '', liveId = '', creator, needCloseMorvaRoomWithApi } = this.room.roomInfo;
    this.joinTimestamp = -1;
    if (!needCloseMorvaRoomWithApi) return;
    await after;
    await roomAction.doCloseRoom(roomId, liveId, creator?.id, forceCloseByCheck);
  }

  /** `linkTime`: how long the user was on the mic, in seconds. */
  async leaveMorvaRoom(linkTime: number, after?: Promise<unknown>) {
    const { roomId = '', liveId = '', creatorId, needCloseMorvaRoomWithApi } = this.room.roomInfo;
    const roomTime = this.stayInRoomDurationInSeconds;
    const sawOpposite = this.#seesOppositeGender();
    this.joinTimestamp = -1;
    if (!needCloseMorvaRoomWithApi) return;
    await after;
    const groups = await within(PATIENCE, userAction.doCheckUserInGroup(creatorId));
    const isMember = !!groups && isInGroup(groups);
    await roomAction.doLeaveRoom(roomId, liveId, creatorId, { linkTime, roomTime, isInGroup: isMember, sawOpposite });
  }

  #seesOppositeGender(): boolean {
    const { roomInfo, onLiveUsersController } = this.room;
    if (roomInfo.kind.seating !== 'pair') return false;
    const { gender } = Dadavav.instance.currentLogonUser ?? {};
    const opposite = gender === Gender.female ? Gender.male : gender === Gender.male ? Gender.female : undefined;
    return opposite !== undefined && !!onLiveUsersController.onLiveItems[opposite]?.onLiveUser;
  }

  /** Whether and for how long the room keeps the user from speaking. Nothing where the server doesn't tell. */
  async queryCurrentUserBanState(): Promise<RoomHarassmentUserInfo | undefined> {
    const { id, nick, portrait } = Dadavav.instance.currentLogonUser ?? {};
    const answer = await roomAction.doGetReverseHarassmentState(this.room.roomInfo.roomId ?? '', ['mute']);
    return answer?.read(({ state }) => {
      const mute = isMap(state) && isMap(state.mute) ? state.mute : {};
      return RoomHarassmentUserInfo.fromJson({ ...mute, id, nick, portrait });
    });
  }

  /** The audience, page by page. */
  async getOnlineUsers(start = 0): Promise<void> {
    const { roomId = '', liveId = '' } = this.room.roomInfo;
    const answer = await roomAction.getRoomOnlineUsers(roomId, liveId, start);
    const users = answer.readOr([], ({ users: list }) => (Array.isArray(list) ? list : []));
    if (!this.room.isRegistered) return;
    for (const user of this.#addOnlineUsers(users)) UserCacheManager.instance.putUserInCache(user);
    if (users.length === PAGE) return this.getOnlineUsers(start + PAGE);
  }

  #addOnlineUsers(users: unknown): UserInfo[] {
    const added = readEach(users, UserInfo);
    for (const user of added) this.room.presence.addRoomOnlineUser(user);
    return added;
  }
}
