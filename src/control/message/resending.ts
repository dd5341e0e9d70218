import { imAction } from '#/api/im_action';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav, isMe } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import {
  ConnectionStatus,
  type ConversationType,
  type ImContent,
  type SendOptions,
  SentStatus,
} from '#/platform/im/types';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Inbox } from './inbox';

/** A message that wasn't sent and is worth another try. */
interface PendingResendMsg {
  /** Id of the user who sent it. */
  readonly owner: number | undefined;
  readonly type: ConversationType;
  readonly targetId: string;
  readonly push: Pick<SendOptions, 'pushContent' | 'pushData'>;
  resendTimes: number;
}

/** By content. */
const pending = new Map<ImContent, PendingResendMsg>();

/** Returns the message's record at once. The result is reported later, and failures that may pass are sent again. */
export function post(type: ConversationType, targetId: string, content: ImContent, options: SendOptions) {
  const owner = Dadavav.instance.currentLogonUser?.id;
  const { pushContent, pushData } = options;
  const onResult = (messageId: number, status: number, code: number) => {
    if (!Dadavav.instance.currentLogonUser)
      return Logger.info('skip rc msg sent callback when current login user is null');
    Logger.info(
      `rc msg sent callback, conversation type: ${type},messageId: ${messageId}, targetId: ${targetId}, ` +
        `status: ${status}, code: ${code}, msgContent: ${content.getObjectName()}`,
    );
    tellSent(type, messageId, status, code);
    if (status !== SentStatus.Failed || !shouldResendFailedMsg(code)) return void pending.delete(content);
    const failed = pending.get(content) ?? { owner, type, targetId, push: { pushContent, pushData }, resendTimes: 0 };
    pending.set(content, failed);
    setTimeout(handleResendMsg, (2 * failed.resendTimes + 1) * 1000);
  };
  return imClient.send(type, targetId, content, { ...options, onResult });
}

function tellSent(type: ConversationType | undefined, messageId: number, status: number, code: number) {
  const { onRoomMsgSent, onPrivateMsgSent } = Inbox.slots;
  if (type === 4) onRoomMsgSent?.(messageId, status, code);
  if (type === 1 || type === 3) onPrivateMsgSent?.(messageId, status, code);
}

/** The result of a message that was sent without `post`. */
export async function hearSent(messageId: number, status: number, code: number) {
  const message = await imClient.getMessage(messageId);
  tellSent(message?.conversationType, messageId, status, code);
}

const MOST_RESENDS = 3;

/** Sends failed messages again. Runs some time after each failure, and when the connection is back. */
export async function handleResendMsg() {
  if ((await imClient.getConnectionStatus()) !== ConnectionStatus.Connected)
    return Logger.info('disconnect to rc, skip resend sent failed msg, wait for rc reconnect succeed.');
  for (const [content, failed] of pending) {
    const { type, targetId, push } = failed;
    const what = `${content.getObjectName()} in conversation: ${type} to target: ${targetId}`;
    if (!shouldResend(failed)) {
      Logger.info(`remove resend failed msg: ${what}`);
      pending.delete(content);
      continue;
    }
    failed.resendTimes++;
    Logger.info(`resend failed to sent msg: ${what} in resend times: ${failed.resendTimes}`);
    setTimeout(() => {
      if (pending.has(content)) void post(type, targetId, content, { ...push, disableNotification: type !== 4 });
    }, failed.resendTimes * 100);
  }
}

/** Messages to a room are sent again only while the user is in it. */
function shouldResend({ owner, type, targetId, resendTimes }: PendingResendMsg): boolean {
  if (resendTimes >= MOST_RESENDS || !isMe(owner)) return false;
  return type !== 4 || !!Inbox.slots.isInRoom?.(targetId);
}

/** At logout. */
export const forgetFailedMessages = () => pending.clear();

/** Refusals that the user is told of. */
const REFUSALS: Record<number, string> = {
  405: '你已被对方加入黑名单。',
  20604: '发送消息频率过高，请歇会儿再发。',
  22406: '抱歉，你已被红娘/月老踢出群组，请遵守社区文明规范，文明社交。',
  22408: '抱歉，你在该相亲吧已被禁言。',
  23408: '抱歉，你在该直播间已被禁言。',
};

/** Failures that another try would only repeat. */
const FINAL = new Set([
  -1000, -3, -2, -1, 0, 8, 407, 20606, 21406, 21501, 21502, 23406, 23409, 23410, 23411, 23412, 23414, 23423, 23424,
  23425, 23426, 23427, 24012, 24014, 24016, 25101, 26101, 29106, 29201, 30003, 30004, 30005, 30006, 30007, 30008, 30009,
  30010, 30015, 30016, 30017, 31002, 31004, 31007, 31008, 31009, 31010, 31011, 31023, 33001, 33002, 33003, 33007, 34004,
]);

/** Those of them that are reported to the server, with the type of the report. */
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

function shouldResendFailedMsg(code: number): boolean {
  const refusal = REFUSALS[code];
  if (refusal) showToastWidget(refusal);
  const report = REPORTS[code];
  if (report && DorvZTConfigManager.instance.isUploadRcError) void imAction.upLoadRcError(report, code);
  return !refusal && !FINAL.has(code);
}
