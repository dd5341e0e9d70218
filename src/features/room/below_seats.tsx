import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled } from '#/base/screen';
import type { RoomViewProps } from './feature_views';
import type { RoomController } from './room_controller';

/** In design units: what stands right below the seats at times. */
const HEART_METER = 46;
const MUTE_STRIP = 66;
const REWARD_STRIP = 46;
const ANGEL_BUTTON = 46;

const heartBelowSeats = ({ sayLove }: RoomController) => (sayLove.isRunning ? HEART_METER : 0);
export const heightBelowSeats = (room: RoomController) =>
  heartBelowSeats(room) + (room.muting.isCountingDown ? MUTE_STRIP : 0) + (room.angels?.isOperated ? ANGEL_BUTTON : 0);

/** The height of all below the seats that stays for so long that the chat begins below it. */
export const heightAboveChat = (room: RoomController) =>
  heightBelowSeats(room) + (room.convertRewardController.isShown ? REWARD_STRIP : 0);

interface BelowSeatsProps extends RoomViewProps {
  height?: typeof heightBelowSeats;
  /** Takes all the height that is left. */
  fills?: boolean;
  children: ReactNode;
}

/** What begins below the seats makes way for what stands there. */
export function BelowSeats({ room, height = heightBelowSeats, fills, children }: BelowSeatsProps) {
  useRedraw(room);
  useRedraw(room.sayLove);
  useRedraw(room.angels);
  return <View style={[s.whole, fills && s.filling, scaled({ paddingTop: height(room) })]}>{children}</View>;
}

export const belowSeats = (Shown: ComponentType<RoomViewProps>, height?: typeof heightBelowSeats) =>
  function ShownBelowSeats({ room }: RoomViewProps) {
    return (
      <BelowSeats room={room} height={height}>
        <Shown room={room} />
      </BelowSeats>
    );
  };

/** Makes a view that stands right below the heart of the two guests. */
export const belowHeart = (Shown: ComponentType<RoomViewProps>) => belowSeats(Shown, heartBelowSeats);

const s = StyleSheet.create({ whole: { pointerEvents: 'box-none' }, filling: { flex: 1 } });
