import { type ApiResponse, asksForIdentity } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { here } from '#/base/navigation';
import type { Json } from '#/base/record';
import { post } from '#/control/message/resending';
import { tellRefusal } from '#/features/certification/feature_gates';
import { isStoppedByRisk, RISKY } from '#/features/login/stopped_by_risk';
import { Dadavav } from '#/model/dadavav';
import type { Group } from '#/model/group';
import type { ImMessage } from '#/platform/im/types';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Turns } from '#/utils/turns';
import { compositeImMsgTips } from './compose';
import { contentOf, type ImMessageBase, type ImMessageRow, ImMessageText, type ImMessageTips } from './messages';
import { Messenger } from './messenger';
import { dispatchSent } from './open_chats';
import { type Conversation, keyOf } from './shown_conversations';

const NO_ANSWER = '网络异常，请稍后重试';
const REFUSED = 910;
/** Refusals that open a dialog, or at least a toast, instead of leaving a line in the chat. */
const needsDialog = (answer: ApiResponse) => asksForIdentity(answer) || answer.errorCode === REFUSED;

interface Outgoing<R> {
  to: Conversation;
  /** Asks the server whether the message may be sent. */
  check: () => Promise<ApiResponse>;
  /** Sends it although the server reports a risk, unless the account is stopped. */
  passesRisk?: boolean;
  /** Whether the user is still on the page where the message was sent. */
  isHere?: () => boolean;
  send: () => Promise<ImMessage | null>;
  row: (of: Pick<ImMessageBase, 'sender' | 'rcMsg'>) => R;
}

/** Messages of one conversation are sent in order, however long each check takes. */
const turns = new Turns<string>();

/**
 * Sends a message if the server allows it. Returns its row, or the notice that says in the chat why it wasn't sent. An open
 * chat shows both without further steps.
 */
export async function sendChecked<R extends ImMessageRow>(
  outgoing: Outgoing<R>,
): Promise<R | ImMessageTips | undefined> {
  const { to, check, send, row, passesRisk = false, isHere = here() } = outgoing;
  const checking = check();
  return turns.take(keyOf(to.conversationType, to.targetId), async () => {
    const answer = await checking;
    const { errorCode, isUnknown } = answer;
    const isRisky = errorCode === RISKY && !!answer.data;
    if (isRisky && (isStoppedByRisk(answer, isHere) || !passesRisk)) return;
    if (errorCode === 0 || isRisky) return showSent(await send(), row);
    const errorMsg = isUnknown ? NO_ANSWER : (answer.errorMsg ?? '');
    if (!needsDialog(answer)) return showTip(to, errorMsg);
    tellRefusal({ errorCode, errorMsg }, isHere, '上传头像才可以发送消息哦~');
  });
}

/** Shows in the chat why something wasn't sent. */
export function showTip(to: Conversation, words: string): ImMessageTips | undefined {
  if (words) showToastWidget(words);
  const line = compositeImMsgTips(to, words);
  if (line) dispatchSent(line);
  return line;
}

/** Shows a sent message in the chat. */
export function showSent<R extends ImMessageRow>(rcMsg: ImMessage | null, row: Outgoing<R>['row']): R | undefined {
  const sender = Dadavav.instance.currentLogonUser;
  if (!rcMsg || !sender) return;
  contentOf(rcMsg);
  const message = row({ sender, rcMsg });
  dispatchSent(message);
  return message;
}

const text = (of: Pick<ImMessageBase, 'sender' | 'rcMsg'>) => new ImMessageText(of);
const toUser = (uid: number) => ({ conversationType: 1, targetId: String(uid) }) as const;

interface TextOptions {
  extra?: Json;
  forceCarryPush?: boolean;
  mdToken?: string;
  sceneType?: number;
}

export function sendPrivateChatTextMessage(words: string, toUserId: number, options: TextOptions = {}) {
  const { extra, forceCarryPush, mdToken = '', sceneType = 1 } = options;
  const context = { toUserId, msgToken: mdToken, sceneType };
  return sendChecked({
    to: toUser(toUserId),
    check: () => userAction.doCheckMessage('text', words, 'private', context),
    send: () =>
      Messenger.sendPrivateChatTextMessage(words, toUserId, {
        extra: { ...extra, scene_type: sceneType },
        mdToken,
        forceCarryPush,
      }),
    row: text,
  });
}

/** Sends a greeting with a like. */
export function sendPrivateLikeMessage(
  words: string,
  toUserId: number,
  { isCardFlag = 0, isNewUser = false, mdToken = '' } = {},
) {
  const context = { toUserId, isCardFlag, isLike: true, sceneType: 2, sayHelloScene: isNewUser ? 1 : 0 };
  return sendChecked({
    to: toUser(toUserId),
    check: () => userAction.doCheckMessage('text', words, 'private', context),
    passesRisk: true,
    send: () => Messenger.sendPrivateLikeMessage(words, toUserId, mdToken),
    row: text,
  });
}

export function sendPrivateFollowMessage(toUserId: number) {
  const words = '我刚刚关注了你，让我们开始聊天吧~';
  return sendChecked({
    to: toUser(toUserId),
    check: () => userAction.doCheckMessage('text', words, 'private', { toUserId }),
    passesRisk: true,
    send: () => Messenger.sendPrivateFollowMessage(toUserId),
    row: text,
  });
}

export function sendGroupChatTextMessage(words: string, group: Group) {
  return sendChecked({
    to: { conversationType: 3, targetId: String(group.gid) },
    check: () => userAction.doCheckMessage('text', words, 'group', { groupId: group.gid }),
    passesRisk: true,
    send: () => Messenger.sendGroupChatTextMessage(words, group),
    row: text,
  });
}

/** Sends a failed message again. The server accepts it only once, and it keeps its place in the chat. */
export async function sendAgain({ rcMsg }: ImMessageBase) {
  const content = contentOf(rcMsg);
  if (rcMsg && content) await post(rcMsg.conversationType, rcMsg.targetId, content, { again: rcMsg.messageId });
}
