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
  SystemMessageChat,
} from './messages';

/** The messages that each slot gets. */
export interface ReceivedMessages {
  onPrivateChatMsgReceived: PrivateMessageChat;
  onPrivateCtrlMsgReceived: PrivateMessageCtrl;
  onPrivateUnsupportedMsgReceived: PrivateMessageUnsupported;
  onGroupChatMsgReceived: GroupMessageChat;
  onGroupCtrlMsgReceived: GroupMessageCtrl;
  onGroupUnsupportedMsgReceived: GroupMessageUnsupported;
  onSystemChatMsgReceived: SystemMessageChat;
  onRoomChatMsgReceived: RoomMessageChat;
  onRoomCtrlMsgReceived: RoomMessageCtrl;
  /** Set while the user is in the chat room of a club. */
  onCornerChatRoomMsgReceived: CornerChatRoomMessage;
}

/**
 * `left`: how many messages of its batch follow, `hasPackage`: more batches wait, `offline`: it was stored while the
 * user was away. Messages can overtake each other: sort them by the time at which they were sent.
 */
export type MessageReceiver<M> = (message: M, left: number, hasPackage: boolean, offline: boolean) => unknown;

/** The outcome of a send: `status` 30 is sent, 20 failed; see `SentStatus`. */
type SentListener = (messageId: number, status: number, code: number) => void;

/** How broadcasts arrive: "rc" through the message service, "zq" through the long connection. */
export type BroadcastChannel = 'rc' | 'zq';

/** The state of the two channels for broadcasts. */
export interface GlobalBroadcast {
  /** The channel whose copy of a broadcast is shown. */
  readonly runConfig: string;
  isConnected(channel: BroadcastChannel): boolean;
  /** Whether a message came in the system room, which proves that the user is in it. */
  verifyResetRCConnect(message: ImMessage): boolean;
}

export type InboxSlots = { [S in keyof ReceivedMessages]: MessageReceiver<ReceivedMessages[S]> } & {
  /** Set while a private chat is open. */
  onPrivateMsgSent: SentListener;
  onRoomMsgSent: SentListener;
  onRCImReceiveReadReceipt(receipt: { tId: string; messageTime: number }): void;
  /** A delivery is complete, and some of its messages were skipped: lists and open chats read the stored messages. */
  onMessagesSkipped(): void;

  /** Whether the user is in this room. */
  isInRoom(roomId: string): boolean;
  globalBroadcast: GlobalBroadcast;
  logout(source: 'session' | 'ban'): Promise<void>;
};

/**
 * Where messages go once they are classified, and what messages need to know of the features. The features fill the slots at
 * start-up. A message whose slot is empty is dropped.
 *
 *   Inbox.slots.onRoomCtrlMsgReceived = (message, left) => …;
 */
export const Inbox = {
  slots: {} as Partial<InboxSlots>,
};
