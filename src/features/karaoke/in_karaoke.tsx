import type { ComponentType } from 'react';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { ChatRoomController } from './karaoke_feature';

export interface ChatViewProps {
  chat: ChatRoomController;
}

/** For the places of rooms: a view that only chat rooms have. */
export const inChatRoom = (View: ComponentType<ChatViewProps>) =>
  function InChatRoom({ room: { chatRoom } }: RoomViewProps) {
    return chatRoom && <View chat={chatRoom} />;
  };
