import { imAction } from '#/api/im_action';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav, isMe } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { keepingOf } from '#/platform/im/keeping';
import {
  ConnectionStatus,
  type ConversationType,
  type ImContent,
  type SendOptions,
  SentStatus,
} from '#/platform/im/types';
import { serverTime } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { decodeCustomMessageContent, QvRoomCtrlMessage } from './contents';
import { Inbox } from './inbox';

/** A message of the user's, until it is sent or given up. */
interface Outgoing {
  readonly owner: number;
  readonly type: ConversationType;
  readonly targetId: string;
  readonly content: ImContent;
  readonly push: Pick<SendOptions, 'pushContent' | 'pushData'>;
  /** When it was written, in milliseconds by the server's clock. */
  readonly since: number;
  /** Its id, once it has one. */
  messageId?: number;
  resendTimes: number;
  /** Its result is still to come. */
  isUnderWay: boolean;
}

const MOST_RESENDS = 3;
/** In milliseconds: older messages are sent again only by the user himself, as they may be out of place by now. */
const TIMELY = 24 * 3_600_000;
/** `since`: when they were written or spoken, by the server's clock. */
export const areTimely = (since: number) => serverTime() - since < TIMELY;
/** Failed messages that are worth another try. */
const pending = new Set<Outgoing>();

/** Gives the record at once. The result is told later, and failures that may pass are tried again. */
export function post(type: ConversationType, targetId: string, content: ImContent, options: SendOptions) {
  for (const old of pending)
    if (old.type === type && old.targetId === targetId)
      if (old.content === content || (options.again && old.messageId === options.again)) pending.delete(old);
  const { pushContent, pushData, again: messageId } = options;
  const owner = Dadavav.instance.currentLogonUser?.id ?? 0;
  const push = { pushContent, pushData };
  const since = serverTime();
  return deliver({ owner, type, targetId, content, push, since, messageId, resendTimes: 0, isUnderWay: true }, options);
}

async function deliver(outgoing: Outgoing, options: SendOptions) {
  const { type, targetId, content } = outgoing;
  const onResult = (id: number, status: number, code: number) => hearResult(outgoing, id, status, code);
  const message = await imClient.send(type, targetId, content, { ...options, again: outgoing.messageId, onResult });
  if (message) outgoing.messageId = message.messageId;
  else outgoing.isUnderWay = false;
  return message;
}

function hearResult(outgoing: Outgoing, messageId: number, status: number, code: number) {
  const { type, targetId, content, resendTimes } = outgoing;
  outgoing.isUnderWay = false;
  if (!Dadavav.instance.currentLogonUser)
    return Logger.info('skip rc msg sent callback when current login user is null');
  Logger.info(
    `rc msg sent callback, conversation type: ${type},messageId: ${messageId}, targetId: ${targetId}, ` +
      `status: ${status}, code: ${code}, msgContent: ${content.getObjectName()}`,
  );
  if (status === SentStatus.Failed && canHelpToResend(code, content)) {
    pending.add(outgoing);
    setTimeout(handleResendMsg, (2 * resendTimes + 1) * 1000);
  } else {
    pending.delete(outgoing);
  }
  tellSent(type, messageId, status, code);
}

function tellSent(type: ConversationType | undefined, messageId: number, status: number, code: number) {
  const { onRoomMsgSent, onPrivateMsgSent } = Inbox.slots;
  if (type === 4) onRoomMsgSent?.(messageId, status, code);
  if (type === 1 || type === 3) onPrivateMsgSent?.(messageId, status, code);
}

/** Of messages that were not sent from here. */
export async function hearSent(messageId: number, status: number, code: number) {
  const message = await imClient.getMessage(messageId);
  tellSent(message?.conversationType, messageId, status, code);
}

/** Sends again what failed. Runs some time after each failure, and when the connection is back. */
export async function handleResendMsg() {
  if ((await imClient.getConnectionStatus()) !== ConnectionStatus.Connected)
    return Logger.info('disconnect to rc, skip resend sent failed msg, wait for rc reconnect succeed.');
  await takeUpUnanswered();
  for (const outgoing of [...pending]) {
    if (outgoing.isUnderWay) continue;
    const { type, targetId, content } = outgoing;
    const what = `${content.getObjectName()} in conversation: ${type} to target: ${targetId}`;
    if (isWorthwhile(outgoing)) {
      outgoing.isUnderWay = true;
      outgoing.resendTimes++;
      Logger.info(`resend failed to sent msg: ${what} in resend times: ${outgoing.resendTimes}`);
      setTimeout(resend, outgoing.resendTimes * 100, outgoing);
    } else {
      Logger.info(`remove resend failed msg: ${what}`);
      pending.delete(outgoing);
    }
  }
}

/** For whom that was done. */
let takenUpFor: number | undefined;

/** What was on its way when the app ended goes out now. */
async function takeUpUnanswered() {
  const owner = Dadavav.instance.currentLogonUser?.id;
  if (!owner || owner === takenUpFor) return;
  takenUpFor = owner;
  const known = new Set([...pending].map(({ messageId }) => messageId));
  for (const { conversationType: type, targetId, messageId, ...message } of await imClient.getUnanswered()) {
    const { sentTime: since } = message;
    const content = message.content ?? decodeCustomMessageContent(message.objectName, message.originContentMap);
    if (content && !known.has(messageId))
      pending.add({ owner, type, targetId, content, messageId, push: {}, since, resendTimes: 0, isUnderWay: false });
  }
}

async function resend(outgoing: Outgoing) {
  if (await isDeleted(outgoing)) pending.delete(outgoing);
  if (pending.has(outgoing)) await deliver(outgoing, { ...outgoing.push, disableNotification: outgoing.type !== 4 });
}

/** The user has deleted the message or its conversation: it must not be sent any more. */
async function isDeleted({ type, content, messageId = 0 }: Outgoing): Promise<boolean> {
  return type !== 4 && keepingOf(content.getObjectName()).kept && !(await imClient.getMessage(messageId));
}

/** Messages to a room go out again only while the user is in it. After a day messages stay marked as failed. */
function isWorthwhile({ owner, type, targetId, since, resendTimes }: Outgoing): boolean {
  if (resendTimes >= MOST_RESENDS || !isMe(owner) || !areTimely(since)) return false;
  return type !== 4 || !!Inbox.slots.isInRoom?.(targetId);
}

/** At logout. */
export function forgetFailedMessages() {
  pending.clear();
  takenUpFor = undefined;
}

/** Refusals that are told to the user. */
const REFUSALS: Record<number, string> = {
  405: '你已被对方加入黑名单。',
  20604: '发送消息频率过高，请歇会儿再发。',
  22406: '抱歉，你已被红娘/月老踢出群组，请遵守社区文明规范，文明社交。',
  22408: '抱歉，你在该相亲吧已被禁言。',
  23408: '抱歉，你在该直播间已被禁言。',
};

/** Failures that another try would only repeat. */
const HOPELESS = new Set([
  -1000, -3, -2, -1, 0, 8, 407, 20606, 21406, 21501, 21502, 23406, 23409, 23410, 23411, 23412, 23414, 23423, 23424,
  23425, 23426, 23427, 24012, 24014, 24016, 25101, 26101, 29106, 29201, 30003, 30004, 30005, 30006, 30007, 30008, 30009,
  30010, 30015, 30016, 30017, 31002, 31004, 31007, 31008, 31009, 31010, 31011, 31023, 33001, 33002, 33003, 33007, 34004,
]);

/** Those of them that the server wants to know of, and as what. */
const REPORTS: Record<number, number> = {
  [-1]: 1,
  [-2]: 2,
  33002: 3,
  30003: 4,
  30004: 5,
  30005: 5,
  30006: 5,
  30007: 5,
  30008: 5,
  30009: 5,
  30010: 5,
  8: 6,
};

function canHelpToResend(code: number, content: ImContent): boolean {
  const refusal = REFUSALS[code];
  if (refusal && !(content instanceof QvRoomCtrlMessage)) showToastWidget(refusal); // of what he said himself
  const report = REPORTS[code];
  if (report && DorvZTConfigManager.instance.isUploadRcError) void imAction.upLoadRcError(report, code);
  return !refusal && !HOPELESS.has(code);
}
