import { DorvZTConfigManager } from '#/control/config/remote_config';
import { freeMinutesOf } from '#/features/private_room/private_price';
import { kindOf } from '#/model/room_kind';
import type { UserInfo } from '#/model/user';
import { answersTo } from './answers';
import { askWithCard } from './ask_with_card';
import type { Invitation } from './invitation_extra';
import { getHostInviteMsg } from './invitation_texts';
import { judge } from './judge';
import { LiveRoomInvitePopupWidget } from './live_room_invite_popup';
import type { InvitationPace } from './pace';
import { PrivateInviteWrap } from './private_invite_wrap';

/** Loads what the card tells. The result asks the user whether he wants to come to another room, and leads him there. */
export async function invitationCard(invitation: Invitation) {
  const { extra, messageUId, way } = invitation;
  const guest = way.isLive ? await extra.loadGuest() : undefined;
  const card = way.isPrivate ? await privateCard(invitation) : openCard(invitation, guest);
  return async (pace: InvitationPace) => {
    const answers = answersTo(invitation, pace, guest ? 'double' : 'alone');
    judge(messageUId);
    answers.shown();
    const outcome = await askWithCard(card, answers.accepted);
    if (outcome === 'accepted') return;
    if (outcome) answers[outcome]();
    else answers.read();
  };
}

type Card = Parameters<typeof askWithCard>[0];

async function privateCard({ extra, inviter }: Invitation): Promise<Card> {
  const [free] = await Promise.all([
    kindOf(extra.roomType).hasPictures ? freeMinutesOf(inviter.id) : undefined,
    DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig(), // the card tells prices
  ]);
  return (answers) => <PrivateInviteWrap roomKind={extra.roomType} {...{ inviter, free }} {...answers} />;
}

function openCard({ extra, inviter, way }: Invitation, guest?: UserInfo): Card {
  // Beside a guest the inviter's face stands before it.
  const said = extra.inviteMsg && (guest ? extra.inviteMsg : `${inviter.nick}：${extra.inviteMsg}`);
  const inviteMsg = way.isLive ? (said ?? getHostInviteMsg(inviter, guest)) : '即刻加入，免费畅聊';
  const tags = { inviterTag: extra.inviterTag, guestTag: extra.guest()?.tag };
  const about = { roomType: extra.roomType, fromBot: extra.fromBot === 1, inviter, guest, inviteMsg, ...tags };
  return (answers) => <LiveRoomInvitePopupWidget {...about} {...answers} />;
}
