import { type StyleProp, View, type ViewStyle } from 'react-native';
import { shorten } from '#/base/characters';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { colors, gradients, metals } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { FeatureViews, RoomViewProps, SeatViewProps } from '#/features/room/feature_views';
import type { UserInfo } from '#/model/user';
import type { GiftRankUser } from '#/model/user_base';
import { showGuardBillboard } from './guard_billboard';

/** The three users who have given the most to the user on a seat. On small seats they stand beside the name. */
function LiveRankOfSeat({ room, seat }: SeatViewProps) {
  useRedraw(seat);
  const user = seat.onLiveUser?.publisher;
  if (!user) return null;
  if (room.kind.seating === 'any') return <SendGiftRankListWidget room={room} user={user} />;
  return (
    <Layer left={3} top={3}>
      <Guards room={room} user={user} places={PLACES} style={s.area} />
    </Layer>
  );
}

export const liveRankViews = { seat: LiveRankOfSeat } satisfies FeatureViews;

interface RankProps extends RoomViewProps {
  user: UserInfo;
}

/** The strip along the bottom of a small seat: name, diamonds received in this broadcast, and who gave the most. */
function SendGiftRankListWidget({ room, user }: RankProps) {
  const rank = room.liveRanks.getLiveRankByUser(user.id);
  useRedraw(rank);
  const faces = Math.min(rank.rankUsers.length, SMALL_PLACES.length);
  return (
    <Gradient colors={gradients.shade} direction="down" style={s.strip}>
      <View style={s.words}>
        <Txt size={12} weight={500} color={colors.white} lines={1}>
          {room.angels ? shorten(user.nick ?? '', 5) : user.nick}
        </Txt>
        <View style={s.diamonds}>
          <Img src="images/diamond_new.png" width={10} height={10} style={s.clear} />
          <Txt size={10} color={colors.pale} lines={1}>
            {rank.receivedDiamond}
          </Txt>
        </View>
      </View>
      {faces > 0 && (
        <Guards room={room} user={user} places={SMALL_PLACES} style={[s.small, scaled({ width: 10 + 12 * faces })]} />
      )}
    </Gradient>
  );
}

/** The portraits of those who gave the most. A tap shows the whole list. */
function Guards({ room, user, places, style }: RankProps & { places: readonly Place[]; style: StyleProp<ViewStyle> }) {
  const rank = room.liveRanks.getLiveRankByUser(user.id);
  useRedraw(rank);
  const faces = places.flatMap((place, i) => {
    const guard = rank.rankUsers[i];
    return guard ? [{ place, guard }] : [];
  });
  return (
    <Tap
      guard
      role="button"
      aria-label={`${user.nick}的亲密榜`}
      hitSlop={4}
      onPress={() => void showGuardBillboard(room, user)}
      style={style}
    >
      {faces.reverse().map(({ place, guard }) => (
        <Face key={guard.uid} guard={guard} {...place} />
      ))}
    </Tap>
  );
}

interface Place {
  left: number;
  top: number;
  size: number;
  ring: string;
  isFirst?: boolean;
}

/** In the order of the rank. */
const PLACES: readonly Place[] = [
  { left: 14, top: 5, size: 26, ring: metals[0], isFirst: true },
  { left: 0, top: 8, size: 24, ring: metals[1] },
  { left: 30, top: 8, size: 24, ring: metals[2] },
];
const SMALL_PLACES: readonly Place[] = [
  { left: 0, top: 6, size: 22, ring: metals[0], isFirst: true },
  { left: 12, top: 6, size: 22, ring: metals[1] },
  { left: 24, top: 6, size: 22, ring: metals[2] },
];

const Face = ({ guard, left, top, size, ring, isFirst }: Place & { guard: GiftRankUser }) => (
  <View style={[s.face, scaled({ left, top })]}>
    <Img
      src={guard.portrait}
      width={size}
      height={size}
      radius={size / 2}
      placeholder="images/avatar_default.png"
      style={[s.ring, { borderColor: ring }]}
    />
    {isFirst && (
      <Img src="images/live_rank_crown.png" width={18} height={18} style={[s.crown, scaled({ left: size / 2 - 9 })]} />
    )}
  </View>
);

const s = sheet({
  area: { width: 54, height: 32 },
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 40,
    paddingTop: 6,
    paddingLeft: 7,
    paddingRight: 5,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
  },
  words: { flex: 1, gap: 1 },
  diamonds: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  small: { height: 28 },
  clear: { backgroundColor: 'transparent' },
  face: { position: 'absolute' },
  ring: { borderWidth: 1 },
  crown: { position: 'absolute', top: -11, backgroundColor: 'transparent' },
});
