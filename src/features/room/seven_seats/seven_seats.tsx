import type { ReactNode } from 'react';
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { RoomBanner } from '#/features/global_banners/marquee_toast';
import type { RoomViewProps } from '../feature_views';
import { fitPictures } from '../frame/fit_pictures';
import { LeaveButton } from '../frame/leave_button';
import { roomLayers } from '../frame/room_layers';
import { RoomPageState } from '../frame/room_page_state';
import { OnlineUserWrapWidget } from '../online_users';
import { SeatWindow, sizeOf } from './seat_window';

/** The layers of a room with seven windows. */
export function sevenLayers(look: Pick<Parameters<typeof roomLayers>[0], 'Background' | 'Head'>) {
  const ordinary = roomLayers({ ...look, Seats: SevenGuests, height: 363, pendantsEnd: 74 });
  const overNoFace = { right: 0, top: screen.top + w(68) };
  return {
    ...ordinary,
    recommendButton: { ...ordinary.recommendButton, place: overNoFace },
    globalBanner: { place: { right: 0, top: screen.top + w(28) }, view: BannerBesideHost },
  };
}

const BannerBesideHost = ({ room }: RoomViewProps) => <RoomBanner room={room} width={245} />;

/** The head of the room: the host's window, and beside it the audience, the way out and the room's tags. */
export function SevenHead({ room, children }: RoomViewProps & { children: ReactNode }) {
  const [host] = room.onLiveUsersController.onLiveItems;
  return (
    <View style={[s.head, { marginTop: screen.top + w(4) }]}>
      {host && <SeatWindow room={room} seat={host} />}
      <View style={s.about}>
        <HeadLine>
          <OnlineUserWrapWidget room={room} />
          <View style={s.gap} />
          <LeaveButton room={room} />
        </HeadLine>
        {children}
      </View>
    </View>
  );
}

/** A line of the head. It wraps where it is too long. */
export const HeadLine = ({ children }: { children: ReactNode }) => <View style={s.line}>{children}</View>;

function SevenGuests({ room }: RoomViewProps) {
  const [, ...guests] = room.onLiveUsersController.onLiveItems;
  return (
    <View style={s.guests}>
      {guests.map((seat) => (
        <SeatWindow key={seat.position} room={room} seat={seat} />
      ))}
    </View>
  );
}

/** The page of a room with seven windows. */
export class SevenSeatsState extends RoomPageState {
  override onInit() {
    fitPictures(this.room, sizeOf);
    super.onInit();
  }
}

const s = sheet({
  head: { height: 123, paddingLeft: 5, paddingRight: 7, flexDirection: 'row', gap: 10 },
  about: { flex: 1, gap: 6 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  gap: { flex: 1 },
  guests: { width: 375, paddingHorizontal: 5, flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
});
