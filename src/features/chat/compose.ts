import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
import { settings } from '#/config/settings';
import {
  compositeGroupMessageCtrl,
  compositePrivateMessageCtrl,
  groupCtrlType,
  privateCtrlType,
} from '#/control/message/classify';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import type { GroupMessage, PrivateMessage, SystemMessage } from '#/control/message/messages';
import { maySendPrivately } from '#/control/message/private_senders';
import { senderOf } from '#/control/message/sender';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import type { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { keepingOf } from '#/platform/im/keeping';
import { type ImMessage, SentStatus } from '#/platform/im/types';
import { randomHex } from '#/platform/random_hex';
import { groupRows } from './group_rows';
import {
  contentOf,
  ImMessageArticle,
  ImMessageImage,
  type ImMessageRow,
  ImMessageText,
  ImMessageTips,
  ImMessageUnsupported,
  ImMessageVoice,
} from './messages';
import { type Composed, privateRows } from './private_rows';
import type { Conversation } from './shown_conversations';

interface Received {
  sender: UserInfo;
  rcMsg: ImMessage;
}

/** The rows of chat messages, by object name. */
const chatKinds: Record<string, new (of: Received) => ImMessageRow> = {
  'RC:TxtMsg': ImMessageText,
  'RC:ImgMsg': ImMessageImage,
  'QV:VoiceMsg': ImMessageVoice,
  'QV:ArticleMsg': ImMessageArticle,
};
const withGreetings = { ...chatKinds, 'QV:LikeMsg': ImMessageText, 'QV:FollowMsg': ImMessageText };

function chatRow({ sender, rcMsg }: Received, kinds = chatKinds): ImMessageRow | undefined {
  const Row = kinds[rcMsg.objectName];
  // Only the server's accounts send articles.
  if (Row === ImMessageArticle && !settings.serverAccounts.includes(Number(rcMsg.senderUserId))) return;
  return Row && new Row({ sender, rcMsg });
}

const unsupported = ({ sender, rcMsg }: Received) => new ImMessageUnsupported({ sender, rcMsg });

/** The row of a control message. A stored one that the app can't read says so in the chat. */
function ctrlRow(message: Received, composed: Composed): ImMessageRow | undefined {
  if (composed === 'hidden') return;
  return composed ?? (keepingOf(message.rcMsg.objectName).kept ? unsupported(message) : undefined);
}

/** Logs errors, and gives undefined for messages without a row. */
function composite<M>(what: string, make: (message: M) => Promise<ImMessageRow | undefined>) {
  return async (message: M): Promise<ImMessageRow | undefined> => {
    try {
      return await make(message);
    } catch (error) {
      Logger.error(`composite im ${what} failed with ${error}`);
    }
  };
}

/** Kinds that have no row if their extra can't be read. */
const STRICT = [
  PrivateMessageCtrlType.tasteQuestionCard,
  PrivateMessageCtrlType.labourDayed,
  PrivateMessageCtrlType.deleteCloseFriend,
  PrivateMessageCtrlType.shareGroup,
];

function parseStrictly(extra: string): Json {
  const told: unknown = JSON.parse(extra);
  if (!isMap(told)) throw new TypeError('its extra is no record');
  return told;
}

export const compositeImMsgFromPrivateMsg = composite<PrivateMessage>('private msg', async (message) => {
  if (message.type === 'chat') return chatRow(message, withGreetings);
  if (message.type === 'unsupported') return unsupported(message);
  const { ctrlType, sender, rcMsg, target } = message;
  const extra = STRICT.includes(ctrlType) ? parseStrictly(message.extra) : decodeExtraJson(message.extra);
  return ctrlRow(message, await privateRows[ctrlType]?.({ sender, rcMsg, target, extra }));
});

export const compositeImMsgFromGroupMsg = composite<GroupMessage>('group msg', async (message) => {
  if (message.type === 'chat') return chatRow(message);
  if (message.type === 'unsupported') return unsupported(message);
  const { ctrlType, sender, rcMsg, target } = message;
  const extra = decodeExtraJson(message.extra);
  return ctrlRow(message, await groupRows[ctrlType]?.({ sender, rcMsg, target, extra }));
});

export const compositeImMsgFromSystemMsg = composite<SystemMessage>('system msg', async (message) =>
  message.type === 'chat' ? chatRow(message) : undefined,
);

async function fromGroupCtrl(message: Received) {
  if (groupCtrlType(message.rcMsg) === undefined) return unsupported(message);
  const ctrl = await compositeGroupMessageCtrl(message.rcMsg);
  return ctrl && compositeImMsgFromGroupMsg(ctrl);
}

/** For the stored history, which also holds control messages that their senders weren't allowed to send. */
export const compositeImMsgFromHistoryMsg = composite<ImMessage>('msg', async (rcMsg) => {
  if (!contentOf(rcMsg)) return;
  const { objectName } = rcMsg;
  const sender = await senderOf(rcMsg, 'im_history', { carriedByHistoryMsg: true });
  if (!sender) return;
  if (objectName.startsWith('QV:GroupCtrlMsg')) return fromGroupCtrl({ sender, rcMsg });
  if (!objectName.startsWith('QV:PrivateCtrlMsg'))
    return chatRow({ sender, rcMsg }, withGreetings) ?? unsupported({ sender, rcMsg });

  const ctrlType = privateCtrlType(rcMsg);
  if (ctrlType === undefined) return unsupported({ sender, rcMsg });
  const ctrl = maySendPrivately(ctrlType, rcMsg) ? await compositePrivateMessageCtrl(rcMsg) : undefined;
  return ctrl && compositeImMsgFromPrivateMsg(ctrl);
});

let local = 0;

/** A message that only this chat shows. It is neither sent nor stored. */
export function localMessage(
  { conversationType, targetId }: Conversation,
  text: string,
  sentStatus: number,
): ImMessage {
  return {
    conversationType,
    targetId,
    messageId: --local,
    messageUId: randomHex(16),
    messageDirection: 1,
    senderUserId: String(Dadavav.instance.currentLogonUser?.id ?? 0),
    sentTime: Dadavav.instance.getServerTimestampInMilliseconds(),
    sentStatus,
    receivedStatus: 1,
    objectName: 'RC:TxtMsg',
    content: new TextMessage(text),
  };
}

/** A notice of the chat's own. */
export function compositeImMsgTips(conversation: Conversation, content: string): ImMessageTips | undefined {
  const sender = Dadavav.instance.currentLogonUser;
  if (!sender || !conversation.targetId.trim() || !content.trim()) return;
  return new ImMessageTips({ sender, content, rcMsg: localMessage(conversation, content, SentStatus.Sent) });
}
