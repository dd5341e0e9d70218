/** `status`: 0 joined or left, 1 failed. */
type ChatRoomListener = (roomId: string, status: number) => void;

/** What the message service tells of its chat rooms, and what is to be done when it is connected. */
export interface SdkSlots {
  onRoomJoined: ChatRoomListener;
  onRoomQuit: ChatRoomListener;
  onCornerChatRoomJoined: ChatRoomListener;
  /** Of the room that carries the house's broadcasts. */
  onSysMsgRoomJoined: ChatRoomListener;
  /** That room's id; its events reach nobody else. */
  sysMsgRoomId(): string | undefined;
  quitSysMsgRoom(): void;
  /** Enters the chat rooms that could not be entered without a connection. */
  rejoinPendingRCRoom(): void;
  rejoinPendingCornerChatRoom(): void;
  connectGlobalBroadCast(): void;
}

/** Filled at start-up by the parts above. */
export const SdkAdapter = {
  slots: {} as Partial<SdkSlots>,
};
