import { Logger } from '#/base/logger';
import type { UserInfo } from '#/model/user';
import type { TextMessage } from '#/platform/im/contents';
import type { ImMessage } from '#/platform/im/types';
import { CtrlContent } from './contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType, RoomMessageCtrlType, SystemMessageCtrlType } from './ctrl_types';
import { loadDecorations } from './decorations';
import { type Classified, type ClassifiedCtrl, RoomMessageChat, RoomMessageCtrl } from './messages';
import { senderOf } from './sender';

// Turns messages of the message service into the app's own, each with its sender's profile.

type Make<M> = (rcMsg: ImMessage, sender: UserInfo) => M | undefined | Promise<M | undefined>;

/** The result is undefined if the message can't be read or its sender is unknown. `source` tells the server why it is asked for the sender. */
function composite<M>(what: string, source: string, make: Make<M>) {
  return async (message: ImMessage): Promise<M | undefined> => {
    try {
      const sender = await senderOf(message, source);
      return sender && (await make(message, sender));
    } catch (error) {
      Logger.error(`composite ${what} failed with ${error}`);
    }
  };
}

const chat: Make<Classified<'chat'>> = (rcMsg, sender) => ({ type: 'chat', sender, sentTime: rcMsg.sentTime, rcMsg });

const unsupported: Make<Classified<'unsupported'>> = (rcMsg, sender) => ({
  type: 'unsupported',
  sender,
  sentTime: rcMsg.sentTime,
  rcMsg,
});

const ctrl =
  <K>(typeOf: (message: ImMessage) => K | undefined): Make<ClassifiedCtrl<K>> =>
  (rcMsg, sender) => {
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

export const compositePrivateMessageChat = composite('private msg chat', 'im_private_chat', chat);
export const compositePrivateMessageCtrl = composite('private msg ctrl', 'im_private_ctrl', ctrl(privateCtrlType));
export const compositePrivateMessageUnsupported = composite('private msg unsupported', 'im_private_chat', unsupported);
export const compositeGroupMessageChat = composite('group msg chat', 'im_group_chat', chat);
export const compositeGroupMessageCtrl = composite('group msg ctrl', 'im_group_ctrl', ctrl(groupCtrlType));
export const compositeGroupMessageUnsupported = composite('group msg unsupported', 'im_group_chat', unsupported);
export const compositeSystemMessageChat = composite('system msg chat', 'im_system_chat', chat);
export const compositeSystemMessageCtrl = composite('system msg ctrl', 'im_system_ctrl', ctrl(systemCtrlType));
export const compositeCornerChatRoomMessage = composite('corner chat room msg', 'corner_chat_room', chat);

export const compositeRoomMessageChat = composite('room msg chat', 'im_room_chat', async (rcMsg, sender) => {
  const { content, extra } = rcMsg.content as TextMessage;
  await loadDecorations(sender);
  return new RoomMessageChat(rcMsg, sender, content, extra);
});

export const compositeRoomMessageCtrl = composite('room msg ctrl', 'im_room_ctrl', (rcMsg, sender) => {
  const ctrlType = roomCtrlType(rcMsg);
  if (ctrlType === undefined) return;
  const { target, extra } = rcMsg.content as CtrlContent;
  void loadDecorations(sender);
  return new RoomMessageCtrl(rcMsg, sender, ctrlType, target, extra);
});
