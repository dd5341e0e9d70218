import { Logger } from '#/base/logger';
import type { UserInfo } from '#/model/user';
import type { TextMessage } from '#/platform/im/contents';
import type { ImMessage } from '#/platform/im/types';
import { CtrlContent } from './contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType, RoomMessageCtrlType, SystemMessageCtrlType } from './ctrl_types';
import { type Classified, type ClassifiedCtrl, RoomMessageChat, RoomMessageCtrl } from './messages';
import { dress } from './outfits';
import { senderOf } from './sender';

type Make<M> = (rcMsg: ImMessage, sender: UserInfo) => M | undefined | Promise<M | undefined>;

/**
 * Turns a message of the service into one with its sender's profile. The result is undefined if it can't be read, or if its
 * sender is unknown. `source` tells the server why it is asked for a user.
 */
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

const as =
  <T extends string>(type: T) =>
  (rcMsg: ImMessage, sender: UserInfo): Classified<T> => ({ type, sender, sentTime: rcMsg.sentTime, rcMsg });

const asCtrl =
  <K>(typeOf: (message: ImMessage) => K | undefined): Make<ClassifiedCtrl<K>> =>
  (rcMsg, sender) => {
    const ctrlType = typeOf(rcMsg);
    if (ctrlType === undefined) return;
    const { target, extra } = rcMsg.content as CtrlContent;
    return { ...as('ctrl')(rcMsg, sender), ctrlType, target, extra };
  };

/** The kind of a control message; undefined for one that this version doesn't know. */
const typeIn =
  <E extends Record<string, string | number>>(types: E, what: string) =>
  ({ content }: ImMessage): E[keyof E] | undefined => {
    const ctrl = content instanceof CtrlContent ? content.ctrl : undefined;
    if (ctrl !== undefined && ctrl in types) return ctrl as E[keyof E];
    Logger.warning(`unsupported ${what} ctrl msg type: ${ctrl ?? null}`);
  };

export const privateCtrlType = typeIn(PrivateMessageCtrlType, 'private');
export const groupCtrlType = typeIn(GroupMessageCtrlType, 'group');
export const roomCtrlType = typeIn(RoomMessageCtrlType, 'room');
const systemCtrlType = typeIn(SystemMessageCtrlType, 'system');

export const compositePrivateMessageChat = composite('private msg chat', 'im_private_chat', as('chat'));
export const compositePrivateMessageCtrl = composite('private msg ctrl', 'im_private_ctrl', asCtrl(privateCtrlType));
export const compositePrivateMessageUnsupported = composite(
  'private msg unsupported',
  'im_private_chat',
  as('unsupported'),
);
export const compositeGroupMessageChat = composite('group msg chat', 'im_group_chat', as('chat'));
export const compositeGroupMessageCtrl = composite('group msg ctrl', 'im_group_ctrl', asCtrl(groupCtrlType));
export const compositeGroupMessageUnsupported = composite('group msg unsupported', 'im_group_chat', as('unsupported'));
export const compositeSystemMessageChat = composite('system msg chat', 'im_system_chat', as('chat'));
export const compositeSystemMessageCtrl = composite('system msg ctrl', 'im_system_ctrl', asCtrl(systemCtrlType));
export const compositeCornerChatRoomMessage = composite('corner chat room msg', 'corner_chat_room', as('chat'));

export const compositeRoomMessageChat = composite('room msg chat', 'im_room_chat', async (rcMsg, sender) => {
  const { content, extra } = rcMsg.content as TextMessage;
  await dress(sender);
  return new RoomMessageChat(rcMsg, sender, content, extra);
});

export const compositeRoomMessageCtrl = composite('room msg ctrl', 'im_room_ctrl', (rcMsg, sender) => {
  const ctrlType = roomCtrlType(rcMsg);
  if (ctrlType === undefined) return;
  const { target, extra } = rcMsg.content as CtrlContent;
  void dress(sender);
  return new RoomMessageCtrl(rcMsg, sender, ctrlType, target, extra);
});
