import type { ImMessage } from '#/platform/im/types';
import type {
  CornerChatRoomMessage,
  GroupMessageChat,
  GroupMessageCtrl,
  GroupMessageUnsupported,
  PrivateMessageChat,
  PrivateMessageCtrl,
  PrivateMessageUnsupported,
  RoomMessageChat,
  RoomMessageCtrl,
  RoomMessageUnsupported,
  SystemMessageChat,
} from './messages';

/**
 * `left`: how many messages of its batch follow, `hasPackage`: more batches wait, `offline`: it was stored while the
 * user was away.
 */
export type MessageReceiver<M> = (message: M, left: number, hasPackage: boolean, offline: boolean) => void;

/** The outcome of a send: `status` 30 is sent, 20 failed; see `SentStatus`. */
export type SentListener = (messageId: number, status: number, code: number) => void;

/** Which way broadcasts come: the message service's system room, or the long connection. */
export type BroadcastChannel = 'rc' | 'zq';

/** What messages need of the part that keeps the app's broadcasts. */
export interface GlobalBroadcast {
  /** The channel whose copy of a broadcast is shown. */
  readonly runConfig: string;
  isConnected(channel: BroadcastChannel): boolean;
  /** A message of the system room has come: the user is in it. */
  verifyResetRCConnect(message: ImMessage): void;
}

/** Where messages go once they are classified. */
export interface MessengerSlots {
  onPrivateChatMsgReceived: MessageReceiver<PrivateMessageChat>;
  onPrivateCtrlMsgReceived: MessageReceiver<PrivateMessageCtrl>;
  onPrivateUnsupportedMsgReceived: MessageReceiver<PrivateMessageUnsupported>;
  onGroupChatMsgReceived: MessageReceiver<GroupMessageChat>;
  onGroupCtrlMsgReceived: MessageReceiver<GroupMessageCtrl>;
  onGroupUnsupportedMsgReceived: MessageReceiver<GroupMessageUnsupported>;
  onSystemChatMsgReceived: MessageReceiver<SystemMessageChat>;
  onRoomChatMsgReceived: MessageReceiver<RoomMessageChat>;
  onRoomCtrlMsgReceived: MessageReceiver<RoomMessageCtrl>;
  onRoomUnsupportedMsgReceived: MessageReceiver<RoomMessageUnsupported>;
  /** Set while the user is in the chat room of a club. */
  onCornerChatRoomMsgReceived: MessageReceiver<CornerChatRoomMessage>;

  /** Set while a private chat is open. */
  onPrivateMsgSent: SentListener;
  onRoomMsgSent: SentListener;
  onRCImReceiveReadReceipt(receipt: { tId: string; messageTime: number }): void;
  /** The last stored message has come: conversations may load their history. */
  onAllMessagesReceived(): void;

  /** Whether this is the room that the user joined last and is still in: only there a failed message is sent again. */
  isLatestRoom(roomId: string): boolean;
  globalBroadcast: GlobalBroadcast;
}

/**
 * Between the message service and the app. The parts above put their functions here at start-up; what nobody listens to
 * is dropped:
 *
 *   Messenger.slots.onRoomCtrlMsgReceived = (message, left) => …;
 */
export const Messenger = {
  slots: {} as Partial<MessengerSlots>,
};
