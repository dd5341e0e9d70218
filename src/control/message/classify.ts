import { userAction } from '#/api/user_action';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { ActivityResource } from '#/model/activity_resource';
import type { UserInfo } from '#/model/user';
import type { TextMessage } from '#/platform/im/contents';
import type { ImMessage } from '#/platform/im/types';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { CtrlContent } from './contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType, RoomMessageCtrlType, SystemMessageCtrlType } from './ctrl_types';
import {
  type Classified,
  type ClassifiedCtrl,
  RoomMessageChat,
  RoomMessageCtrl,
  type RoomMessageUnsupported,
} from './messages';
import { compositeSenderFromRCSender } from './sender';

type Make<M> = (rcMsg: ImMessage, sender: UserInfo) => M | undefined | Promise<M | undefined>;

/**
 * Makes messages of the service into those that the app's parts get. One that cannot be read, or whose sender nobody
 * knows, gives nothing. `source` tells the server on which occasion it is asked for a user.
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

/** The kind of a control message; nothing, and a warning, for one that this app doesn't know. */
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
export const systemCtrlType = typeIn(SystemMessageCtrlType, 'system');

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
  return new RoomMessageChat(rcMsg, await decorated(sender), content, extra);
});

export const compositeRoomMessageCtrl = composite('room msg ctrl', 'im_room_ctrl', async (rcMsg, sender) => {
  const ctrlType = roomCtrlType(rcMsg);
  if (ctrlType === undefined) return;
  const { target, extra } = rcMsg.content as CtrlContent;
  return new RoomMessageCtrl(rcMsg, await decorated(sender), ctrlType, target, extra);
});

export const compositeRoomMessageUnsupported = composite<RoomMessageUnsupported>(
  'room msg unsupported',
  'im_room_ctrl',
  (rcMsg, sender) => {
    const { live_id: liveId = '' } = rcMsg.content instanceof CtrlContent ? rcMsg.content.extraMap : {};
    return { ...as('unsupported')(rcMsg, sender), roomId: rcMsg.targetId, liveId: String(liveId) };
  },
);

/**
 * Most messages bring their sender's profile, and it is taken for his only if the service says that he sent it. Else
 * he is looked up.
 */
export async function senderOf(
  message: ImMessage,
  source: string,
  from: { carriedByHistoryMsg?: boolean } = {},
): Promise<UserInfo | undefined> {
  const { content, senderUserId } = message;
  if (!content) throw new TypeError('it has no content');
  const users = UserCacheManager.instance;
  const carried = compositeSenderFromRCSender(content.sendUserInfo);
  if (carried && users.putUserInCacheWithRCMsgCarriedUser(carried, message, from)) return carried;
  return users.loadUserInfo(Number(senderUserId) || undefined, { source });
}

/** Milliseconds for which a user's decorations hold. */
const WORN = 30 * 60_000;
const worn = new Map<number, { since: number; coming: Promise<ActivityResource | undefined> }>();

/** Rooms show what their guests wear, and not every message tells it. */
async function decorated(sender: UserInfo): Promise<UserInfo> {
  if (sender.activityResource) return sender;
  const { id } = sender;
  let known = worn.get(id);
  if (!known || Date.now() - known.since > WORN) {
    const isMe = id === Dadavav.instance.currentLogonUser?.id;
    const coming = isMe
      ? userAction.doGetCurrentUserActivityResource('live')
      : userAction.doGetOtherUserActivityResource(id, 'live');
    known = { since: Date.now(), coming };
    worn.set(id, known);
  }
  sender.activityResource = await known.coming;
  return sender;
}
