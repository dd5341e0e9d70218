import { blindAction } from '#/api/blind_action';
import { maidianApi } from '#/api/maidian';
import { announce } from '#/api/request';
import { like } from './greet';
import { RandomCustomMessage } from './message/custom_message';

const BECAUSE_OF_THE_CARD = '看到你的征婚卡，觉得很合适，可以认识你一下吗？';

interface Greeting {
  words?: string;
  source?: string;
  token?: string;
}

/** As `greet`, from somebody's marriage card: the first time says why, and later ones say nothing. */
export async function greetFromCard(uid: number, { words, source, token }: Greeting = {}): Promise<boolean> {
  const greeting = words || RandomCustomMessage.randomMessageContent();
  const liked = await like(uid, greeting, source);
  if (liked !== 'now' && liked !== 'before') return false;
  if (liked === 'now' && !(await sayHello(uid, greeting, token))) return false;
  announce('thumbsUpSuccess', { userId: uid });
  return true;
}

async function sayHello(uid: number, greeting: string, token?: string): Promise<boolean> {
  const answer = await blindAction.checkFirstBlindDateCard(uid);
  const isFirst = answer.read(({ is_first }) => is_first === 1);
  if (isFirst === false) return true;
  const isSent = await RandomCustomMessage.sendRandomMessage(uid, isFirst ? BECAUSE_OF_THE_CARD : greeting, {
    mdToken: token,
  });
  if (isSent && isFirst) maidianApi.upload('news_send_blindcard', 'click', { to_uid: String(uid) });
  return isSent;
}
