import { blindAction } from '#/api/blind_action';
import { maidianApi } from '#/api/maidian';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { announceGreeting, type Like, like } from './greet';

const BECAUSE_OF_THE_CARD = '看到你的征婚卡，觉得很合适，可以认识你一下吗？';

/** What becomes of the first greeting because of a card. The statistics leave out an `uncounted` one. */
export type FirstGreeting = 'counted' | 'uncounted' | 'withheld';

export interface CardGreeting extends Like {
  words?: string;
  token?: string;
  /** 1 marks the message as one because of a card. */
  isCardFlag?: number;
  /** Asked before that greeting is sent. */
  onFirst?: () => FirstGreeting | Promise<FirstGreeting>;
}

/** `greet` for the owner of a marriage card. Only the first like sends words: that it is because of the card. */
export async function greetFromCard(uid: number, greeting: CardGreeting = {}): Promise<boolean> {
  const { words, token, isCardFlag, onFirst, ...options } = greeting;
  const text = words || RandomCustomMessage.randomMessageContent();
  const liked = await like(uid, text, options);
  if (liked !== 'now' && liked !== 'before') return false;
  if (liked === 'now' && !(await sendWords(uid, text, { token, isCardFlag, onFirst }))) return false;
  announceGreeting(uid);
  return true;
}

/** True if the two may talk now. */
async function sendWords(
  uid: number,
  greeting: string,
  { token, isCardFlag, onFirst }: CardGreeting,
): Promise<boolean> {
  const send = (words: string) => RandomCustomMessage.sendRandomMessage(uid, words, { mdToken: token, isCardFlag });
  const answer = await blindAction.checkFirstBlindDateCard(uid);
  const isFirst = answer.read(({ is_first }) => is_first === 1);
  if (isFirst === undefined) return send(greeting); // the server hasn't answered
  if (!isFirst) return true;

  const first = (await onFirst?.()) ?? 'counted';
  if (first === 'withheld') return false;
  const isSent = await send(BECAUSE_OF_THE_CARD);
  if (isSent && first === 'counted') maidianApi.upload('news_send_blindcard', 'click', { to_uid: String(uid) });
  return isSent;
}
