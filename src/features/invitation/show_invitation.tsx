/*
 * Prepares the card for an invitation and returns a function that opens it. The guest and the
 * count of cards are loaded beforehand, so the caller can still decide afterwards whether to show
 * it. Opening it reports the decision, marks it as shown and passes the outcome on to the answers.
 */
import { LinkCardType } from '#/api/room/cards';
import { roomAction } from '#/api/room_action';
import { kindOf } from '#/model/room_kind';
import type { UserInfo } from '#/model/user';
import { answersTo } from './answers';
import { askWithCard } from './ask_with_card';
import { type Invitation, loadGuest } from './invitation_extra';
import { getHostInviteMsg } from './invitation_texts';
import { LiveRoomInvitePopupWidget } from './live_room_invite_popup';
import type { InvitationPace } from './pace';
import { PrivateInviteWrap } from './private_invite_wrap';
import { reportDecision } from './report_decision';

/** Loads what the card shows. The result opens the card, and takes the user to the room on a yes. */
export async function invitationCard(invitation: Invitation) {
  const { messageUId, way } = invitation;
  const guest = invitation.guest && (await loadGuest(invitation.guest));
  const card = way.isPrivate ? await privateCard(invitation) : openCard(invitation, guest);
  return async (pace: InvitationPace) => {
    const answers = answersTo(invitation, pace, guest ? 'double' : 'alone');
    // Reported here and not while loading, because only now is the card really opened.
    reportDecision(messageUId);
    answers.shown();
    const outcome = await askWithCard(card, answers.accepted);
    // A yes has been handed to askWithCard already, so only other outcomes are handled here;
    // without one nothing is called.
    if (outcome && outcome !== 'accepted') answers[outcome]();
  };
}

type Card = Parameters<typeof askWithCard>[0];

async function privateCard({ extra, inviter }: Invitation): Promise<Card> {
  const { roomType: roomKind } = extra;
  // Cards pay only for rooms with pictures, so for others the request is spared.
  const linkCards = kindOf(roomKind).hasPictures ? await roomAction.doGetLinkCardCount(LinkCardType.private) : 0;
  return (answers) => <PrivateInviteWrap {...{ roomKind, inviter, linkCards }} {...answers} />;
}

/**
 * `told` is the guest as the invitation names them and supplies the tag, while `guest` is the
 * loaded user.
 */
function openCard({ extra, inviter, way, guest: told }: Invitation, guest?: UserInfo): Card {
  const inviteMsg = way.isLive ? (extra.inviteMsg ?? getHostInviteMsg(inviter, guest)) : '即刻加入，免费畅聊';
  const tags = { inviterTag: extra.inviterTag, guestTag: told?.tag };
  const about = { roomType: extra.roomType, fromBot: extra.fromBot === 1, inviter, guest, inviteMsg, ...tags };
  return (answers) => <LiveRoomInvitePopupWidget {...about} {...answers} />;
}
