import { Logger } from '#/base/logger';
import type { UserInfo } from '#/model/user';
import type { TextMessage } from '#/platform/im/contents';
import type { ImMessage } from '#/platform/im/types';
import { CtrlContent } from './contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType, RoomMessageCtrlType, SystemMessageCtrlType } from './ctrl_types';
import { loadDecorations } from './decorations';
import { type Classified, type ClassifiedCtrl, RoomMessageChat, RoomMessageCtrl } from './messages';
import { senderOf } from './sender';

// `composite…` makes one of the app's own messages of one of the message service. The result is undefined if the message
// can't be read, its kind is unknown to this version, or its sender can't be found.

type Make<M> = (rcMsg: ImMessage, sender: UserInfo) => M | undefined | Promise<M | undefined>;

/** `source`: why the server is asked for the sender. */
function withSender<M>(what: string, source: string, make: Make<M>) {
  return async (message: ImMessage): Promise<M | undefined> => {
    try {
      const sender = await senderOf(message, source);
      return sender && (await make(message, sender));
    } catch (error) {
      Logger.error(`composite ${what} failed with ${error}`);
    }
  };
}

const plain =
  <T extends string>(type: T): Make<Classified<T>> =>
  (rcMsg, sender) => ({ type, sender, sentTime: rcMsg.sentTime, rcMsg });

const ctrl =
  <K>(typeOf: (message: ImMessage) => K | undefined) =>
  (rcMsg: ImMessage, sender: UserInfo): ClassifiedCtrl<K> | undefined => {
    const ctrlType = typeOf(rcMsg);
    if (ctrlType === undefined) return;
    const { target, extra } = rcMsg.content as CtrlContent;
    return { type: 'ctrl', sender, sentTime: rcMsg.sentTime, rcMsg, ctrlType, target, extra };
  };

/** Reads the kind of a control message. The result is undefined for a kind that this version doesn't know. */
const typeIn =
  <E extends Record<string, string | number>>(types: E, what: string) =>
  ({ content }: ImMessage): E[keyof E] | undefined => {
    const type = content instanceof CtrlContent ? content.ctrl : undefined;
    if (type !== undefined && type in types) return type as E[keyof E];
    Logger.warning(`unsupported ${what} ctrl msg type: ${type ?? null}`);
  };

export const privateCtrlType = typeIn(PrivateMessageCtrlType, 'private');
export const groupCtrlType = typeIn(GroupMessageCtrlType, 'group');
export const roomCtrlType = typeIn(RoomMessageCtrlType, 'room');
const systemCtrlType = typeIn(SystemMessageCtrlType, 'system');

export const compositePrivateMessageChat = withSender('private msg chat', 'im_private_chat', plain('chat'));
export const compositePrivateMessageCtrl = withSender('private msg ctrl', 'im_private_ctrl', ctrl(privateCtrlType));
export const compositePrivateMessageUnsupported = withSender(
  'private msg unsupported',
  'im_private_chat',
  plain('unsupported'),
);
export const compositeGroupMessageChat = withSender('group msg chat', 'im_group_chat', plain('chat'));
export const compositeGroupMessageCtrl = withSender('group msg ctrl', 'im_group_ctrl', ctrl(groupCtrlType));
export const compositeGroupMessageUnsupported = withSender(
  'group msg unsupported',
  'im_group_chat',
  plain('unsupported'),
);
export const compositeSystemMessageChat = withSender('system msg chat', 'im_system_chat', plain('chat'));
export const compositeSystemMessageCtrl = withSender('system msg ctrl', 'im_system_ctrl', ctrl(systemCtrlType));
export const compositeCornerChatRoomMessage = withSender('corner chat room msg', 'corner_chat_room', plain('chat'));

export const compositeRoomMessageChat = withSender('room msg chat', 'im_room_chat', async (rcMsg, sender) => {
  const { content, extra } = rcMsg.content as TextMessage;
  await loadDecorations(sender);
  return new RoomMessageChat(rcMsg, sender, content, extra);
});

export const compositeRoomMessageCtrl = withSender('room msg ctrl', 'im_room_ctrl', (rcMsg, sender) => {
  const read = ctrl(roomCtrlType)(rcMsg, sender);
  if (!read) return;
  void loadDecorations(sender);
  return new RoomMessageCtrl(rcMsg, sender, read.ctrlType, read.target, read.extra);
});
