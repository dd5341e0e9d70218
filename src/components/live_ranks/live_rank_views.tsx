import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import type { FeatureViews, SeatViewProps } from '#/components/room/feature_views';
import type { UserInfo } from '#/model/user';
import type { GiftRankUser } from '#/model/user_base';
import { showGuardBillboard } from './guard_billboard';

/** The first three of those who give the most to somebody on the mic. */
function LiveRankOfSeat({ room, seat }: SeatViewProps) {
  useRedraw(seat);
  const user = seat.onLiveUser?.publisher;
  return user && <LiveRankWidget room={room} user={user} />;
}

function LiveRankWidget({ room, user }: Pick<SeatViewProps, 'room'> & { user: UserInfo }) {
  const rank = room.liveRanks.getLiveRankByUser(user.id);
  useRedraw(rank);
  const places = PLACES.flatMap((place, i) => {
    const guard = rank.rankUsers[i];
    return guard ? [{ place, guard }] : [];
  });
  return (
    <Layer left={3} top={3}>
      <Tap
        guard
        role="button"
        aria-label={`${user.nick}的亲密榜`}
        hitSlop={4}
        onPress={() => void showGuardBillboard(room, user)}
        style={s.area}
      >
        {places.reverse().map(({ place, guard }) => (
          <Face key={guard.uid} guard={guard} {...place} />
        ))}
      </Tap>
    </Layer>
  );
}

export const liveRankViews = { seat: LiveRankOfSeat } satisfies FeatureViews;

/** In the order of the rank. */
const PLACES = [
  { left: 14, top: 5, size: 26, ring: '#ffdd9a', isFirst: true },
  { left: 0, top: 8, size: 24, ring: '#f1f1f1' },
  { left: 30, top: 8, size: 24, ring: '#ea9d73' },
];

type Place = (typeof PLACES)[number];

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
    {isFirst && <Img src="images/live_rank_crown.png" width={18} height={18} style={s.crown} />}
  </View>
);

const s = sheet({
  area: { width: 54, height: 32 },
  face: { position: 'absolute' },
  ring: { borderWidth: 1 },
  crown: { position: 'absolute', left: 4, top: -11, backgroundColor: 'transparent' },
});
