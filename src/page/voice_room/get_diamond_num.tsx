import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { RoomViewProps, SeatViewProps } from '#/features/room/feature_views';
import type { UserInfo } from '#/model/user';

/** The diamonds that a user on the mic has received in this broadcast, at the lower edge of the portrait. */
export function GetDiamondNumWidget({ room, seat }: SeatViewProps) {
  useRedraw(seat);
  const user = seat.onLiveUser?.publisher;
  return user && <Diamonds room={room} user={user} />;
}

function Diamonds({ room, user }: RoomViewProps & { user: UserInfo }) {
  const rank = room.liveRanks.getLiveRankByUser(user.id);
  useRedraw(rank);
  return (
    <View style={s.place}>
      <View style={s.pill}>
        <Img src="images/diamond.png" width={12} height={12} style={s.clear} />
        <Txt size={12} weight={600} color={colors.white} lines={1} style={s.number}>
          {rank.receivedDiamond}
        </Txt>
      </View>
    </View>
  );
}

const s = sheet({
  // Wider than the portrait: large numbers need it.
  place: { position: 'absolute', left: -12, right: -12, bottom: -4, alignItems: 'center', pointerEvents: 'none' },
  pill: {
    height: 16,
    minWidth: 45,
    paddingHorizontal: 7,
    borderRadius: 9,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    backgroundColor: colors.dusk,
  },
  number: { flexShrink: 1 },
  clear: { backgroundColor: 'transparent' },
});
