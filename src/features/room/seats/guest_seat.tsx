import type { ComponentType } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Layer } from '#/base/views/layer';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { FeaturesAt } from '../feature_views';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { SeatPicture } from '../seat_picture';
import type { EmptySeatProps, SeatDesign } from './empty_seat';
import { GiftArea } from './gift_area';
import { GuestInfoWrap } from './guest_info_wrap';
import { KickOffUserBtn, QuickGiftBtn } from './seat_buttons';

interface GuestSeatProps {
  room: RoomController;
  design: SeatDesign;
  /** Shown while the seat is empty. */
  Empty: ComponentType<EmptySeatProps>;
}

/** The window of a guest. */
export function GuestSeat({ room, design, Empty }: GuestSeatProps) {
  const { gender, width, height } = design;
  const seat = room.onLiveUsersController.onLiveItems[gender];
  useRedraw(seat);
  if (!seat) return null;
  const guest = seat.onLiveUser;
  const expected = isComing(room) ? room.roomInfo.linkUser?.[gender] : undefined;
  return (
    <View style={[s.window, scaled({ width, height })]} testID={`seat-${gender}`}>
      <SeatPicture seat={seat} width={width} height={height} user={seat.shownUser?.publisher ?? expected} />
      {guest && <Guest room={room} seat={seat} guest={guest} />}
      {!seat.shownUser && !expected && <Empty room={room} design={design} />}
    </View>
  );
}

/** Until the user has entered, the seats are empty, and portraits come from the room's record. */
const isComing = (room: RoomController) =>
  !RoomAgent.checkUserInRoom(room.roomInfo.roomId ?? '') && (room.joinRoomTimestamp < 0 || room.isRegistered);

interface GuestProps {
  room: RoomController;
  seat: RoomOnLiveItemController;
  guest: LiveRoomOnLiveUser;
}

/** Lies over the picture of a guest. */
function Guest({ room, seat, guest }: GuestProps) {
  const { publisher: user } = guest;
  return (
    <GiftArea room={room} user={user}>
      <Gradient colors={gradients.shade} direction="down" style={s.lower}>
        <GuestInfoWrap room={room} seat={seat} guest={guest} />
      </Gradient>
      <Layer top={5} right={5}>
        {user && <QuickGiftBtn room={room} user={user} />}
      </Layer>
      <FeaturesAt place="seat" room={room} seat={seat} />
      <Layer top={43} right={5}>
        <KickOffUserBtn room={room} user={guest} />
      </Layer>
    </GiftArea>
  );
}

const s = sheet({
  window: { borderRadius: 12, overflow: 'hidden' },
  lower: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 50,
    paddingLeft: 6,
    paddingTop: 10,
    paddingRight: 5,
  },
});
