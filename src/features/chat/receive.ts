import { announce } from '#/api/request';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { GroupMessageCtrlType, PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { Inbox, type InboxSlots, type MessageReceiver } from '#/control/message/inbox';
import type {
  GroupMessage,
  GroupMessageCtrl,
  PrivateMessage,
  PrivateMessageCtrl,
  SystemMessage,
  SystemMessageChat,
} from '#/control/message/messages';
import { untilTold } from '#/control/until_told';
import { myClub } from '#/features/clubs/my_club';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav, isMe } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { keepingOf } from '#/platform/im/keeping';
import type { ImMessage } from '#/platform/im/types';
import { showToastWidget } from '#/utils/toast/toast_util';
import './alerts';
import { compositeImMsgFromGroupMsg, compositeImMsgFromPrivateMsg, compositeImMsgFromSystemMsg } from './compose';
import { extraOf, type ImMessageRow } from './messages';
import { checkConversationNotificationBlocked } from './muted_conversations';
import {
  dispatchConversationChanged,
  dispatchMessagesSkipped,
  dispatchReadReceipt,
  dispatchReceived,
  dispatchSentStatus,
  isOpenChat,
} from './open_chats';
import { keyOf } from './shown_conversations';

/** Passes a message to the open chats of its conversation and to the lists of conversations. */
const taking =
  <M extends { rcMsg: ImMessage }>(composite: (message: M) => Promise<ImMessageRow | undefined>) =>
  async (message: M) => {
    const { conversationType, targetId, objectName } = message.rcMsg;
    const row = isOpenChat(conversationType, targetId) ? await composite(message) : undefined;
    if (row) dispatchReceived(row);
    if (keepingOf(objectName).kept) void dispatchConversationChanged(conversationType, targetId);
  };

const takePrivate = taking<PrivateMessage>(compositeImMsgFromPrivateMsg);
const takeGroup = taking<GroupMessage>(compositeImMsgFromGroupMsg);
const takeSystem = taking<SystemMessage>(compositeImMsgFromSystemMsg);

/** Announces a new message, unless its conversation is muted. Of several at once, only the last one is announced. */
const announceMessage: MessageReceiver<PrivateMessage | SystemMessageChat> = (message, left, hasPackage, offline) => {
  if (left > 0 || hasPackage || offline || isMe(message.sender.id)) return;
  const { conversationType, targetId } = message.rcMsg;
  if (!checkConversationNotificationBlocked(keyOf(conversationType, targetId))) announce('message.arrived', message);
};

const receivePrivate: MessageReceiver<PrivateMessage> = async (message, left, hasPackage, offline) => {
  await takePrivate(message);
  if (message.type === 'chat') announceMessage(message, left, hasPackage, offline);
};

const receiveSystem: MessageReceiver<SystemMessageChat> = async (message, left, hasPackage, offline) => {
  if (isProfitHidden()) return;
  if (decodeExtraJson(extraOf(message.rcMsg)).vip === 1) onPaid();
  await takeSystem(message);
  announceMessage(message, left, hasPackage, offline);
};

function onPaid() {
  showToastWidget('支付成功');
  announce('morva_pay_callback');
  void untilTold(thisLogin(), () => Dadavav.instance.doUpdateCurrentLoginUserInfo());
  DorvZTConfigManager.instance.clearActivityBannedStatus();
  void DorvZTConfigManager.instance.queryImPushTurnOff();
}

/** A newcomer of a club has no row, but a greeting is offered in its open chat. */
function receiveGroupCtrl(message: GroupMessageCtrl) {
  if (message.ctrlType !== GroupMessageCtrlType.enterCorner) return takeGroup(message);
  const club = myClub.currentImScreenGroup;
  if (message.rcMsg.targetId === String(club?.gid)) announce('enter_corner_msg', message.sender);
}

/** Stored control messages have a row in the chat, beside what else handles them. */
export const receivePrivateCtrl: MessageReceiver<PrivateMessageCtrl> = async (message, left, hasPackage, offline) => {
  const isKept = keepingOf(message.rcMsg.objectName).kept;
  if (isKept) await takePrivate(message);
  if (alwaysAnnounced.has(message.ctrlType) || (isKept && announcedIfStored.has(message.ctrlType)))
    announceMessage(message, left, hasPackage, offline);
};

/** Control messages that are announced like chat messages if they have a row in the chat. */
const announcedIfStored: ReadonlySet<Kind> = new Set([
  Kind.sendGift,
  Kind.sendFreeGift,
  Kind.messagePacketReceived,
  Kind.messagePacketOverdue,
  Kind.guestCard,
  Kind.marriageCard,
  Kind.friendInfoCard,
  Kind.tasteQuestionCard,
  Kind.applicationWechat,
  Kind.partialCopy,
  Kind.paySuccess,
  Kind.playRoomShared,
  Kind.chatRoomShared,
  Kind.loveShared,
  Kind.shareGroup,
  Kind.h5Share,
  Kind.unifyTips,
  Kind.dynamicTips,
  Kind.deleteCloseFriend,
  Kind.companyRoomVideoCallRecord,
]);
/** Control messages with a button or a link in their bubble. */
const alwaysAnnounced: ReadonlySet<Kind> = new Set([
  Kind.friendActionMessage,
  Kind.inviteJoinGroup,
  Kind.dynamicCommentMessage,
]);

/** Connects chats and lists to incoming messages. */
export function receiveChats() {
  Object.assign(Inbox.slots, {
    onPrivateChatMsgReceived: receivePrivate,
    onPrivateUnsupportedMsgReceived: takePrivate,
    onGroupChatMsgReceived: takeGroup,
    onGroupCtrlMsgReceived: receiveGroupCtrl,
    onGroupUnsupportedMsgReceived: takeGroup,
    onSystemChatMsgReceived: receiveSystem,
    onPrivateMsgSent: dispatchSentStatus,
    onRCImReceiveReadReceipt: dispatchReadReceipt,
    onMessagesSkipped: dispatchMessagesSkipped,
  } satisfies Partial<InboxSlots>);
}
