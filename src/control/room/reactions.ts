import { settings } from '#/config/settings';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { isMap, type Json } from '#/model/record';
import { parseRoomScene } from '#/model/room_scene';
import { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';
import type { RoomController } from './room_controller';

type Reaction = (room: RoomController, message: RoomMessageCtrl, extra: Json) => unknown;

const only =
  (isMeant: (room: RoomController, message: RoomMessageCtrl) => boolean) =>
  (react: Reaction): Reaction =>
  (room, message, extra) =>
    isMeant(room, message) && react(room, message, extra);

const isFromHost = ({ roomInfo }: RoomController, { sender }: RoomMessageCtrl) =>
  [roomInfo.creatorId, settings.officialAccount].includes(sender.id);

/** Nobody else may say so. */
const byHost = only(isFromHost);
/** In the rooms of clubs everybody may. */
const byHostOrClub = only((room, message) => isFromHost(room, message) || room.roomInfo.roomType === 'CORNER');
/** Of others only the host may tell. */
const aboutSelf = only(
  (room, message) => Number(message.extraMap?.updated_user_id) === message.sender.id || isFromHost(room, message),
);
/** Nobody opens the camera of a user who hasn't asked for the mic, or doesn't want it any more. */
const ifAsked = only((room) => !!room.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive());
const toMe = only((_room, { target }) => target === String(Dadavav.instance.currentLogonUser?.id));
const toRoom = only((_room, { target, roomId }) => target === roomId);

/** What a room does when somebody says so who is in it, a line for each kind of control message. */
export const reactions: Partial<Record<Kind, Reaction>> = {
  [Kind.joinChatRoom]: toRoom((room, { sender }, extra) => room.onUserJoinRoom(sender, extra)),
  [Kind.leaveChatRoom]: (room, { sender }) => room.onUserLeaveRoom(sender),

  [Kind.joinLiveRequest]: toMe((room, { sender }, { be_invited }) =>
    room.handleHostReceiveJoinLiveRequest(sender, be_invited === 1),
  ),
  [Kind.joinLiveCancel]: toMe((room, { sender, sentTime }) => room.onJoinLiveCancel(sender, sentTime)),
  [Kind.responseJoinLive]: toMe(
    ifAsked((room, { sender }, { response_code }) =>
      room.handleAudienceReceivedJoinLiveResponse(sender, Number(response_code ?? -1)),
    ),
  ),
  [Kind.inviteJoinLive]: toMe(
    byHost((room, { sender }, { auto_invite }) => room.onInviteJoinLive(sender, auto_invite === 1)),
  ),
  [Kind.kickOffLive]: byHostOrClub((room, { target }) => room.handleHostKickUserOffLive(Number(target))),
  [Kind.muteLive]: toMe(byHost((room, { sender }, { mute }) => room.onCurrentUserMute(sender, mute === 1))),

  [Kind.closeLiveRoom]: toRoom(byHost((room, { sender }, extra) => room.onCloseLiveRoom(sender, extra))),
  [Kind.kickOutRoom]: toRoom(
    byHost((room, _message, { kick_user }) => isMap(kick_user) && room.onKickOutRoom(UserInfo.fromJson(kick_user))),
  ),

  [Kind.refreshUserInfo]: toRoom(aboutSelf((room, { sender }, extra) => room.onRefreshUserInfo(sender, extra))),
  [Kind.refreshHostInfo]: toRoom(byHost((room, _message, extra) => room.onRefreshHostInfo(extra))),
  [Kind.requestUserChange]: byHost((room, _message, extra) => room.handleRequestUserChange(extra)),
  [Kind.changeLiveRoomInfo]: toRoom(byHost((room, { sender }, extra) => room.onChangeLiveRoomInfo(sender, extra))),
  [Kind.changeRoomScene]: toRoom(
    byHost((room, _message, { scene = 0 }) => room.onChangeRoomScene(parseRoomScene(scene))),
  ),
  [Kind.changeChatRoomInfo]: byHost((room, _message, extra) => room.handleUpdateChatRoomInfo(extra)),
};
