import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Tap } from '#/base/views/tap';
import type { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';

interface GiftAreaProps {
  room: RoomController;
  user?: UserInfo;
  children: ReactNode;
}

/** Lies over a guest's picture: a tap opens the gifts for this guest. */
export const GiftArea = ({ room, user, children }: GiftAreaProps) => (
  <Tap style={StyleSheet.absoluteFill} onPress={() => room.gifts.handleOpenGiftWallToSendGiftToUser(user)}>
    {children}
  </Tap>
);
