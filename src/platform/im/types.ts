/** Instant messages as the app sees them. */

/** 1 private, 3 group, 4 chat room, 6 system. */
export type ConversationType = 1 | 3 | 4 | 6;
export const PRIVATE = 1;
export const CHAT_ROOM = 4;

export interface ImSender {
  userId?: string;
  name?: string;
  portrait?: string;
  extra?: string;
}

export interface ImContent {
  /** On the wire "user" {id, name, portrait, extra}. */
  sendUserInfo?: ImSender;
  mentionedInfo?: { type?: number; userIdList?: string[]; mentionedContent?: string };
  getObjectName(): string;
  encode(): string;
  conversationDigest(): string;
}

export interface ImMessage {
  conversationType: ConversationType;
  /** In a private conversation the other party. */
  targetId: string;
  /** Local, positive, small. */
  messageId: number;
  messageUId: string;
  /** 1 sent, 2 received. */
  messageDirection: 1 | 2;
  senderUserId: string;
  sentTime: number;
  /** See `SentStatus`. */
  sentStatus: number;
  receivedStatus: number;
  objectName: string;
  /** Absent for the app's own "QV:" kinds until the app has decoded them. */
  content?: ImContent;
  originContentMap?: Record<string, unknown>;
}

export interface ImConversation {
  conversationType: ConversationType;
  targetId: string;
  unreadMessageCount: number;
  sentTime: number;
  senderUserId?: string;
  objectName?: string;
  latestMessageContent?: ImContent;
  originContentMap?: Record<string, unknown>;
}

/** What the receiver's phone shows and does while the app is away. */
export interface ImPushConfig {
  pushTitle?: string;
  pushContent?: string;
  pushData?: string;
  forceShowDetailContent?: boolean;
  disablePushTitle?: boolean;
  templateId?: string;
  iOSConfig?: Record<string, unknown>;
  androidConfig?: Record<string, unknown>;
}

export interface SendOptions {
  pushContent?: string;
  pushData?: string;
  disableNotification?: boolean;
  pushConfig?: ImPushConfig;
  /** Id of a message that failed: this is the same one once more, and keeps its place in the history. */
  again?: number;
  onResult?(messageId: number, status: number, code: number): void;
}

export interface ImListener {
  /** `left` counts down to 0 within a batch, `hasPackage`: more batches wait, `offline`: it was stored meanwhile. */
  onMessageReceived?(message: ImMessage, left: number, hasPackage: boolean, offline: boolean): void;
  /** Of sends without `onResult`. */
  onMessageSent?(messageId: number, status: number, code: number): void;
  /** `status`: 0 joined, 1 failed. */
  onChatRoomJoined?(roomId: string, status: number): void;
  onChatRoomQuit?(roomId: string, status: number): void;
  onConnectionStatus?(status: number): void;
  onReadReceipt?(receipt: { tId: string; messageTime: number }): void;
}

export const SentStatus = { Sending: 10, Failed: 20, Sent: 30, Read: 50 } as const;

/** Values of `onConnectionStatus`. Kicked, bad token and blocked log the user out. */
export const ConnectionStatus = {
  Connected: 0,
  Connecting: 1,
  Kicked: 2,
  NoNetwork: 3,
  BadToken: 4,
  Blocked: 5,
  SignedOut: 12,
  Suspended: 13,
  TimedOut: 14,
} as const;

export interface ImClient {
  init(appKey: string, config: Record<string, unknown>): Promise<void>;
  /** Replaces the last one. */
  setListener(listener: ImListener): void;
  getConnectionStatus(): Promise<number>;
  /** With `userId`, messages can be written after a login before the service first answers. */
  connect(token: string, userId?: string): Promise<number>;
  disconnect(keepPush: boolean): Promise<void>;
  setCurrentUserInfo(user: ImSender): Promise<void>;
  /** The record comes first, the result of sending on a later turn. */
  send(type: ConversationType, targetId: string, content: ImContent, options?: SendOptions): Promise<ImMessage | null>;
  /** Finds messages of chat rooms too. */
  getMessage(messageId: number): Promise<ImMessage | null>;
  /** Newest first. `before` is a message id; absent or below 1 means the newest page. */
  getHistory(type: ConversationType, targetId: string, before: number, count: number): Promise<ImMessage[]>;
  getRemoteHistory(
    type: ConversationType,
    targetId: string,
    beforeTime: number,
    count: number,
  ): Promise<{ code: number; messages: ImMessage[] | null }>;
  sendReadReceipt(targetId: string, timestamp: number): Promise<number>;
  /** Newest first; `startTime` 0 begins with the newest. */
  getConversations(types: ConversationType[], count: number, startTime: number): Promise<ImConversation[]>;
  getConversation(type: ConversationType, targetId: string): Promise<ImConversation | null>;
  clearUnread(type: ConversationType, targetId: string): Promise<boolean>;
  deleteMessages(type: ConversationType, targetId: string): Promise<number>;
  removeConversation(type: ConversationType, targetId: string): Promise<boolean>;
  getBlockedConversations(types: ConversationType[]): Promise<{ code: number; list: ImConversation[] }>;
  /** `status` 0: muted. */
  getNotificationStatus(type: ConversationType, targetId: string): Promise<{ status: number; code: number }>;
  setNotificationStatus(
    type: ConversationType,
    targetId: string,
    blocked: boolean,
  ): Promise<{ status: number; code: number }>;
  /** 0: on the list. */
  getBlackListStatus(userId: string): Promise<number>;
  getBlackList(): Promise<{ code: number; userIds: string[] }>;
  /** Results come through the listener. `historyCount`: up to 50 of the last messages; 0 and -1 mean none. */
  joinChatRoom(roomId: string, historyCount: number): void;
  quitChatRoom(roomId: string): void;
}
