import type { ComponentType } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import type { RoomViewProps } from '#/components/room/feature_views';

/** Its height. */
export const HEART_METER = 46;

/** For what is shown right below the seats: it makes way for the heart of the two guests. */
export const belowHeartMeter = (Shown: ComponentType<RoomViewProps>) =>
  function BelowHeartMeter({ room }: RoomViewProps) {
    useRedraw(room.sayLove);
    return (
      <View style={room.sayLove.isRunning && s.lower}>
        <Shown room={room} />
      </View>
    );
  };

const s = sheet({ lower: { marginTop: HEART_METER } });
