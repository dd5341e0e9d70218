import { friendAction } from '#/api/friend_action';
import { giftAction } from '#/api/gift_action';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { DailyGiftRank, GiftRank, WeeklyGiftRank } from '#/model/gift_rank';
import { isMap, type Json } from '#/model/record';
import { UserInfo } from '#/model/user';
import { decodeExtraJson } from '#/utils/common_util';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { readEach } from '#/utils/read_each';
import { RoomAgent } from '../room_agent';
import { RoomSending } from './sending';

/** Keeps up with what changes about the people of the room. */
export abstract class RoomProfiles extends RoomSending {
  /** The host's place on today's list of gifts received; that of the week stands in her record. */
  hostDailyRank?: DailyGiftRank;

  /** Somebody's record is another by now. Where others say so of the user himself, his place in the room is, too. */
  async onRefreshUserInfo(sender: UserInfo, { updated_user_id }: Json) {
    const uid = Number(updated_user_id);
    const me = Dadavav.instance.currentLogonUser?.id;
    const user = uid === me ? await Dadavav.instance.doUpdateCurrentLoginUserInfo() : await knownNow(uid, sender);
    if (!user) return Logger.error(`invalid updated user: ${updated_user_id}, skip it.`);
    if (uid === me && uid !== sender.id && !this.isOwner) await this.handleUserReJoinRoom();
    if (this.isRegistered) this.handleUserInfoUpdate(user);
  }

  /** Asks for the host's places on the lists. From then on the room's messages tell of them. */
  async loadHostRanks() {
    const answer = await giftAction.doGetGiftRankDetail(this.roomInfo.creatorId);
    const ranks = answer.readAny((data) => GiftRank.fromJson(data));
    const { creator } = this.roomInfo;
    if (!ranks || !creator) return;
    creator.currentWeeklyGiftRank = ranks.currentWeeklyGiftRank;
    this.hostDailyRank = ranks.currentDailyGiftRank;
    this.update();
  }

  onRefreshHostInfo({ weekly_gift_rank: rank, daily_gift_rank: dailyRank }: Json) {
    const { creator } = this.roomInfo;
    if (isMap(dailyRank)) this.hostDailyRank = DailyGiftRank.fromJson(dailyRank);
    if (!creator || typeof rank !== 'string' || !rank) return;
    creator.currentWeeklyGiftRank = WeeklyGiftRank.fromJson(decodeExtraJson(rank));
    this.update();
  }

  /** The server's queue for the mic. `state`: 1 for those who have come to it. */
  handleRequestUserChange({ state, users }: Json) {
    for (const user of readEach(users, UserInfo)) {
      if (state === 1) void this.newRequestJoinLiveUsersController.addUser(user);
      else this.newRequestJoinLiveUsersController.removeUser(user.id);
    }
  }

  /** A present may have made two people friends. */
  async updateRelationshipWithTargetUser(uid: number, { forceUpdate = false } = {}) {
    const seat = this.getOnLiveItemControllerByUserId(uid);
    if (!seat || (seat.hasFriendWithOnLiveUser && !forceUpdate)) return;
    await friendAction.isFriend(uid, false);
    seat.update();
  }

  /** Has the server let the user in once more, as who he is now. Streams and messages go on. */
  async handleUserReJoinRoom(): Promise<boolean> {
    const { roomId = '', isCompanyRoom } = this.roomInfo;
    if (isCompanyRoom) return false;
    await this.actionAgent.leaveMorvaRoom(0);
    if (!this.isRegistered) return false;
    const { errorCode } = await this.actionAgent.joinRoom(this.actionAgent.actionToken);
    if (errorCode !== 0) return false;
    if (!this.isRegistered) {
      if (!RoomAgent.checkRoomRegistered(roomId)) await this.actionAgent.leaveMorvaRoom(0);
      return false;
    }
    this.tellRoomInfo();
    return true;
  }
}

async function knownNow(uid: number, sender: UserInfo): Promise<UserInfo | undefined> {
  if (uid === sender.id) return sender;
  return UserCacheManager.instance.loadUserInfo(uid, { forceUpdate: true, source: 'room_user_info_change' });
}
