import type { ComponentType } from 'react';
import { View } from 'react-native';
import { Guarded } from '#/base/navigator/guarded';
import { sheet } from '#/base/screen';
import { FeaturesAt } from '../feature_views';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import type { RoomController } from '../room_controller';
import { type EmptySeatProps, FEMALE, MALE } from './empty_seat';
import { GuestSeat } from './guest_seat';
import { HostStreamInfoLayoutWidget } from './host_seat';

interface StreamInfoProps {
  room: RoomController;
  /** A guest's window while the seat is empty. */
  Empty: ComponentType<EmptySeatProps>;
}

/** The three windows of a room with a woman and a man: the host above the man, the woman beside them. */
export const StreamInfoLayoutWidget = ({ room, Empty }: StreamInfoProps) => (
  <View style={s.frame}>
    <View style={s.column}>
      <Guarded instead={null}>
        <HostStreamInfoLayoutWidget room={room} />
      </Guarded>
      <Guarded instead={null}>
        <GuestSeat room={room} design={MALE} Empty={Empty} />
      </Guarded>
    </View>
    <Guarded instead={null}>
      <GuestSeat room={room} design={FEMALE} Empty={Empty} />
    </Guarded>
    <FeaturesAt place="stage" room={room} />
  </View>
);

/** Of each window there. The host's is as large as the man's. */
export const windowInFrame = ({ position }: RoomOnLiveItemController) => (position === FEMALE.gender ? FEMALE : MALE);

const s = sheet({
  frame: { width: 375, height: 357, flexDirection: 'row', justifyContent: 'space-evenly' },
  column: { justifyContent: 'space-between' },
});
