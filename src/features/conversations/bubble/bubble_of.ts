import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessage, SystemMessageChat } from '#/control/message/messages';
import { extraOf } from '#/features/chat/messages';
import { asText, decodeExtraJson } from '#/model/extra_json';
import type { UserInfo } from '#/model/user';
import { wordsOf } from '../digest';

/** What the bubble of a new message shows. */
export interface Bubble {
  id: string;
  card: 'message' | 'recommend' | 'actionable';
  sender: UserInfo;
  words: string;
  isGift: boolean;
  /** For a comment: the picture of the user's moment, and the link to it. */
  feedImage: string;
  link: string;
  /** The sender asks to hold hands. */
  isApply: boolean;
}

const cards: Partial<Record<Kind, Bubble['card']>> = {
  [Kind.inviteJoinGroup]: 'actionable',
  [Kind.friendActionMessage]: 'actionable',
  [Kind.dynamicCommentMessage]: 'recommend',
};

/** The status of a call that was answered: it needs no bubble. */
const TALKED = 1;

export function bubbleOf(message: PrivateMessage | SystemMessageChat): Bubble {
  const { sender, rcMsg } = message;
  const kind = message.type === 'ctrl' ? message.ctrlType : undefined;
  const extra = decodeExtraJson(message.type === 'ctrl' ? message.extra : extraOf(rcMsg));
  const card = (kind !== undefined && cards[kind]) || 'message';
  const told = card !== 'message' ? asText(extra.popup_title) : wordsOf(rcMsg.content);
  const isTalkOver = kind === Kind.companyRoomVideoCallRecord && extra.status === TALKED;
  const words = isTalkOver ? '' : told;
  return {
    id: rcMsg.messageUId,
    card,
    sender,
    words: words.replace(/\s+/g, ' ').trim(),
    isGift: kind === Kind.sendFreeGift,
    feedImage: card === 'recommend' ? asText(extra.feed_img) : '',
    link: card === 'recommend' ? asText(extra.link) : '',
    isApply: card === 'actionable' && extra.is_apply === 1,
  };
}
