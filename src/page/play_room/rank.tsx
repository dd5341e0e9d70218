import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';
import type { UserInfo } from '#/model/user';
import { Face } from './face';
import { ABSENT, PRESENT, STAGE, type StageProps } from './stage_parts';

/** The best bidders: three on the mic, the first between the others, and three who are close behind. */
export function AuctionRankWidget({ room, auction }: StageProps) {
  const { rankController: rank } = auction;
  useRedraw(rank);
  const [first, second, third, ...others] = rank.bidders;
  return (
    <View style={s.panel} testID="auction-rank">
      <Leader room={room} user={second} place={2} />
      <Leader room={room} user={first} place={1} />
      <Leader room={room} user={third} place={3} />
      <View style={s.others}>
        {others.map((user, i) => user && <Follower key={user.id} room={room} user={user} place={i + 4} />)}
      </View>
    </View>
  );
}

interface PlaceProps extends Pick<StageProps, 'room'> {
  user?: UserInfo;
  place: number;
}

function Leader({ room, user, place }: PlaceProps) {
  return (
    <Gradient
      direction="down"
      colors={place === 1 ? ['rgba(255, 217, 138, 0.4)', FADED] : ['rgba(255, 255, 255, 0.2)', FADED]}
      style={[s.card, place === 1 && s.first]}
    >
      <Face room={room} user={user} size={50} empty={<Place place={place} />} />
      <Txt size={11} color={room.checkUserOnLive(user?.id) ? PRESENT : ABSENT} lines={1} style={s.name}>
        {user?.nick ?? '虚位以待'}
      </Txt>
      {user && (
        <View style={s.bid}>
          <Txt size={11} weight={600} color={GOLD}>
            {user.score}
          </Txt>
        </View>
      )}
    </Gradient>
  );
}

const Follower = ({ user, place }: PlaceProps & { user: UserInfo }) => (
  <View style={s.follower}>
    <Txt size={10} color={ABSENT}>
      {place}
    </Txt>
    <Txt size={10} color={PRESENT} lines={1}>
      {user.score}
    </Txt>
  </View>
);

const Place = ({ place }: { place: number }) => (
  <Txt size={18} weight={600} color={ABSENT}>
    {place}
  </Txt>
);

const GOLD = '#ffd98a';
const FADED = 'rgba(255, 255, 255, 0.04)';
const s = sheet({
  panel: { height: STAGE.rank, flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'center', gap: 8 },
  card: { width: 92, height: 98, paddingTop: 10, borderRadius: 14, alignItems: 'center' },
  first: { height: 108, paddingTop: 16 },
  name: { maxWidth: 80, marginTop: 4 },
  bid: {
    position: 'absolute',
    bottom: -5,
    height: 17,
    minWidth: 44,
    paddingHorizontal: 8,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#2a0f28',
  },
  others: { position: 'absolute', right: 8, top: 8, gap: 6 },
  follower: { flexDirection: 'row', alignItems: 'center', gap: 3 },
});
