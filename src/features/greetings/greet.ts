import { friendAction } from '#/api/friend_action';
import { announce, toastFailure } from '#/api/request';
import { here } from '#/base/navigation';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { type Interruption, tellRefusal } from '#/features/certification/feature_gates';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has greeted another. */
    thumbsUpSuccess: { userId: number };
    /** The same for lists of moments: the id of the greeted author. */
    'change-like-flag-status': number;
  }
}

/** Tells all pages and lists that show this person. */
export function announceGreeting(userId: number) {
  announce('thumbsUpSuccess', { userId });
  announce('change-like-flag-status', userId);
}

/** `noPortrait`: refused until the user has one. */
type Liked = 'now' | 'before' | 'noPortrait' | 'refused';

const LIKED_BEFORE = 1006;
const NO_PORTRAIT = 900;

export interface Like {
  source?: string;
  /** The like doesn't count towards the user's daily number. */
  noCount?: boolean;
  /** What the user is told if the like is refused for want of a portrait. */
  wantsPortrait?: readonly [text: string, about: Interruption];
  /** Whether the user is still on the page where the like began. */
  isHere?: () => boolean;
}

/**
 * Likes a user, who is to get the words as a message. If the like is refused, a toast or dialog says why. A like whose
 * words weren't sent yet counts as `now`, even if the server knows it from an earlier try.
 */
export async function like(
  uid: number,
  words: string,
  { wantsPortrait, isHere = here(), ...options }: Like = {},
): Promise<Liked> {
  const { unsaid } = RandomCustomMessage;
  const answer = await friendAction.thumbUpUser(uid, words, options);
  if (answer?.isUnknown || answer?.errorCode === 0) unsaid.add(uid);
  if (answer?.errorCode === 0) return 'now';
  if (answer?.errorCode === LIKED_BEFORE) return unsaid.has(uid) ? 'now' : 'before';
  if (answer?.errorCode === NO_PORTRAIT) {
    const [text, about] = wantsPortrait ?? ['上传头像才可以发送消息', { action: 'sayHello', toPersonId: uid }];
    tellRefusal(answer, isHere, text, about);
    return 'noPortrait';
  }
  if (answer) toastFailure(answer);
  return 'refused';
}

interface Greeting {
  /** A random greeting if missing. */
  words?: string;
  source?: string;
  /** Of the list in which the other was found. */
  token?: string;
}

/**
 * Likes a user and sends a greeting, unless the two know each other by an earlier like. True if they may talk now, otherwise
 * the user knows why not. Behind a button it belongs in an `Act`, and after `withPhone`.
 */
export async function greet(uid: number, greeting?: Greeting): Promise<boolean> {
  const outcome = await sayHello(uid, greeting);
  return outcome === 'said' || outcome === 'before';
}

/** The same, with the outcome in detail: undefined if the like was refused. */
export async function sayHello(
  uid: number,
  { words, source, token }: Greeting = {},
): Promise<'said' | 'unsaid' | 'before' | undefined> {
  const greeting = words || RandomCustomMessage.randomMessageContent();
  const liked = await like(uid, greeting, { source });
  if (liked !== 'now' && liked !== 'before') return;
  if (liked === 'now' && !(await RandomCustomMessage.sendRandomMessage(uid, greeting, { mdToken: token })))
    return 'unsaid';
  announceGreeting(uid);
  return liked === 'now' ? 'said' : 'before';
}
