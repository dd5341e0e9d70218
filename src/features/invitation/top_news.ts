import { lookOf } from '#/components/kind_looks';
import { trackSocialPromptShow } from '#/control/track/track_invite';
import type { RoomController } from '#/features/room/room_controller';
import { type PromptMsgBase, PromptUserRelationship as Relation } from '#/model/prompt_msg';
import { kindOf } from '#/model/room_kind';
import { answersTo } from './answers';
import { JoinLiveInvitationDialogManager } from './invitation_dialogs';
import type { Invitation } from './invitation_extra';
import { reportDecision } from './report_decision';
import { goToFriend } from './show_prompt';
import { type TopCard, TopCards } from './top_cards';

/** Shows invitations and news of friends at the top of a page. Returns a function that ends it. `room`: the page's. */
export function listenForNews(room?: RoomController): () => void {
  const manager = JoinLiveInvitationDialogManager.instance;
  const cards = TopCards.instance;
  const invite = (invitation: Invitation) => {
    if (!cards.offer(invitationCard(invitation, manager))) reportDecision(invitation.messageUId, 'skip_top');
  };
  const prompt = (news: PromptMsgBase) => {
    const forget = () => void manager.promptMsgQueue.splice(0);
    const card = promptCard(news, forget);
    if (!card || !cards.offer(card)) forget();
  };
  const endListening = manager.showAtEdge({ invite, prompt: room?.kind.isKaraoke ? undefined : prompt });
  return () => {
    endListening();
    cards.answer();
  };
}

function invitationCard(invitation: Invitation, pace: JoinLiveInvitationDialogManager): TopCard {
  const { extra, inviter, isAwaited, way } = invitation;
  const { roomType } = extra;
  const { invitation: forMany, topInvitation } = lookOf(roomType);
  const answers = answersTo(invitation, pace, 'top');
  return {
    user: inviter,
    tag: extra.inviterTag,
    roomType,
    isMarked: kindOf(roomType).isPrivate,
    words: topInvitation ?? '邀请您相亲',
    refuse: '拒绝',
    accept: forMany || (way.isLive && extra.fromBot === 1) ? '去围观' : '接受邀请',
    seconds: 9,
    isAwaited,
    onShown: answers.shown,
    onAnswer: answers,
  };
}

const RELATIONS: { readonly [R in Relation]?: string } = {
  [Relation.friend]: '密友',
  [Relation.couple]: '情侣',
  [Relation.group]: '群组',
  [Relation.guard]: '守护',
};

function promptCard(prompt: PromptMsgBase, onGone: () => void): TopCard | undefined {
  const { user, room, type, relationship, activeUserTag } = prompt;
  if (!user || !room) return;
  const hasOpened = type === 'createLivePromptMsg';
  const { joined, opened } = lookOf(room.roomType).news ?? { joined: '正在视频相亲', opened: '开启了相亲直播间' };
  return {
    user: { id: user.uid ?? 0, nick: user.nick ?? '', portrait: user.portrait ?? '' },
    tag: activeUserTag,
    relation: RELATIONS[relationship],
    roomType: room.roomType ?? '',
    isMarked: room.kind.isPrivate && room.kind.hasPictures,
    words: hasOpened ? opened : joined,
    refuse: '忽略',
    accept: '去围观',
    seconds: 6,
    onShown() {
      trackSocialPromptShow(prompt);
    },
    onAnswer: { accepted: () => goToFriend(prompt, room) },
    onGone,
  };
}
