import { roomAction } from '#/api/room_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackInviteClickAgree, trackInviteClickRefuse, trackInviteOpenReceive } from '#/control/track/track_invite';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { RoomInfo } from '#/model/room';
import { kindOf } from '#/model/room_kind';
import type { UserInfo } from '#/model/user';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { askWithCard } from './ask_with_card';
import type { Invitation } from './invitation_extra';
import { getHostInviteMsg } from './invitation_texts';
import { judge } from './judge';
import { LiveRoomInvitePopupWidget } from './live_room_invite_popup';
import type { InvitationPace } from './pace';
import { PrivateInviteWrap } from './private_invite_wrap';
import { JoinLiveInvitationManager } from './received_invitations';

export const [EXPIRED, ACCEPTED, REFUSED] = [0, 1, 2];

/** Asks the user whether he wants to come to another room, and leads him there. */
export async function showInvitation(invitation: Invitation, pace: InvitationPace) {
  const { extra, inviter, messageUId, way } = invitation;
  const guest = way.isLive ? await extra.loadGuest() : undefined;
  const card = way.isPrivate ? await privateCard(invitation) : openCard(invitation, guest);
  const told = toldOf(invitation, guest);
  judge(messageUId);
  trackInviteOpenReceive({ ...told, rc_msg_id: messageUId });
  if (pace.silenceStartTime > 0) pace.resetRefuseTimesData(); // it is over

  const sync = (action: number) => {
    if (way.isLive) void roomAction.doSyncInvitePopupData(inviter.id, action, extra.source);
  };
  const outcome = await askWithCard(card, () => {
    pace.resetRefuseTimesData();
    trackInviteClickAgree(told);
    sync(ACCEPTED);
    return enter(invitation, told.action_token);
  });
  if (outcome === 'expired') return sync(EXPIRED); // he may not have seen it: the home page still counts it
  JoinLiveInvitationManager.instance.markInvitationRead(extra.roomId);
  if (outcome !== 'refused') return;
  pace.handleUserRefuseInvite();
  trackInviteClickRefuse(told);
  sync(REFUSED);
}

type Card = Parameters<typeof askWithCard>[0];

async function privateCard({ extra, inviter }: Invitation): Promise<Card> {
  await DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig(); // the card tells prices
  const linkCardCount = kindOf(extra.roomType).hasPictures ? await roomAction.doGetLinkCardCount(1) : 0;
  return (answers) => <PrivateInviteWrap roomKind={extra.roomType} {...{ inviter, linkCardCount }} {...answers} />;
}

function openCard({ extra, inviter, way }: Invitation, guest?: UserInfo): Card {
  const inviteMsg = way.isLive ? (extra.inviteMsg ?? getHostInviteMsg(inviter, guest)) : '即刻加入，免费畅聊';
  const tags = { inviterTag: extra.inviterTag, guestTag: extra.guest()?.tag };
  const about = { roomType: extra.roomType, fromBot: extra.fromBot === 1, inviter, guest, inviteMsg, ...tags };
  return (answers) => <LiveRoomInvitePopupWidget {...about} {...answers} />;
}

export function toldOf({ extra, inviter }: Invitation, guest?: UserInfo) {
  const token = extra.actionToken || ActionTokenUtil.getRoomActionToken('invite');
  return {
    room_id: extra.roomId,
    live_id: extra.liveId,
    room_type: extra.roomType,
    invite_type: extra.source,
    owner_uid: inviter.id,
    token: extra.token,
    action_token: token,
    new_action_token: token,
    popup_type: guest ? 'double' : 'alone',
  };
}

function enter({ extra, told, inviter: creator, way }: Invitation, actionToken: string) {
  const { roomId, roomType, roomName, liveId, token, requestTime } = extra;
  const room = way.isPrivate ? RoomInfo.fromJson(told) : new RoomInfo({ roomId, roomType, roomName, liveId, creator });
  return jumpToRoom(room, 'invite', {
    sourceParam: extra.inviteSource || extra.source,
    token,
    actionToken,
    ...(way.isLive && { beInvitedByHost: extra.fromBot !== 1 }),
    ...(way.isPrivate && { beInvitedByHost: true, acceptInvite: true, requestTime }),
  });
}
