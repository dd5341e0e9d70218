import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showAddFriendDialog } from '#/features/avatar/add_friend_dialog';
import { giveInRoom } from '#/features/gifts/give_in_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { GiftModel } from '#/model/gift';
import type { UserInfo } from '#/model/user';
import type { RoomController } from './room_controller';
import { TrackConvertPrivate } from './track_convert_private';

/** Offers to become a close friend of a user in a room, and then to go to a private room together. */
export async function showAddFriend(user: UserInfo, room: RoomController, fromPage?: string) {
  if ((await offerFriendship(user, room, fromPage)) && mayGoPrivate(user, room)) await offerPrivateRoom(user, room);
}

/** Tells whether the two are close friends now; undefined if the offer was declined. */
export async function offerFriendship(user: UserInfo, room: RoomController, fromPage = 'live') {
  const give = async (gift: GiftModel) => (await giveInRoom(room, [user], gift)) === 'given';
  const isFriend = await showAddFriendDialog(user, fromPage, give);
  if (!isFriend) return isFriend;
  if (user.id === room.roomInfo.creatorId) {
    room.actionAgent.isFollow = true; // the gift makes a follower, too
    room.follows.update();
  }
  room.after(500, () => void room.profiles.updateRelationshipWithTargetUser(user.id, { forceUpdate: true }));
  UserRelationshipManager.instance.putUserInFriendsMap(user);
  room.onLiveUsersController.getOnLiveItemControllerByUserId(user.id)?.update();
  return true;
}

/** Not for women in the audience, nor if the host can take guests to a room for two. */
function mayGoPrivate(user: UserInfo, room: RoomController): boolean {
  const me = Dadavav.instance.currentLogonUser;
  const { isUseNewTurnPrivate, convertCompanyEntryEnabled } = DorvZTConfigManager.instance;
  if (!me || !isUseNewTurnPrivate || room.roomInfo.roomType !== 'LIVE') return false;
  const isWoman = me.gender === Gender.female;
  if (isWoman === (user.gender === Gender.female)) return false;
  if (isWoman && !room.isOwner && !room.checkUserOnLive(me.id)) return false;
  return !(room.convertCompanyController.isHostInWhiteList && convertCompanyEntryEnabled);
}

async function offerPrivateRoom(targetUser: UserInfo, room: RoomController) {
  const { privateRoomJoinLiveCost: minute } = DorvZTConfigManager.instance.privateRoomJoinLiveConfig;
  const isWanted = await showConfirmDialog({
    title: '您已添加对方为密友',
    content: `可以邀请Ta去专属私密房简约会。(注：前30秒免费，30秒后${minute}钻每分钟。房间为私密房间，其他观众无法进入。${room.sayLove.transPrivateRoomHeartTips()}）`,
    cancelText: '再想想',
    confirmText: '去专属',
  });
  if (!isWanted) return;
  void room.convertPrivateController.handleConvertPrivateBtnTap({ targetUser, autoAgree: true });
  TrackConvertPrivate.trackAddFriendAppointmentClick();
}
