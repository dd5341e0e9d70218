import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { shwoManagementWarp } from '#/features/auction/seat_taps';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Face } from './face';
import { ABSENT, GOLD, PRESENT, STAGE, type StageProps } from './stage_parts';
import { Achieved } from './wish_seat';

/** The six best bidders: three with a card each, the first of them in the middle, and three small ones at the edge. */
export function AuctionRankWidget({ room, auction }: StageProps) {
  const { rankController: rank } = auction;
  useRedraw(rank);
  const [first, second, third, ...others] = rank.bidders;
  const shared = { room, auction };
  return (
    <View style={s.panel} testID="auction-rank">
      <Img src="images/auction_rank_tip.png" width={18} height={60} style={s.label} />
      <Leader {...shared} user={second} place={2} />
      <Leader {...shared} user={first} place={1} />
      <Leader {...shared} user={third} place={3} />
      <View style={s.others}>
        {others.map((user, i) => user && <Follower key={user.id} {...shared} user={user} place={i + 4} />)}
      </View>
    </View>
  );
}

interface PlaceProps extends StageProps {
  user?: UserInfo;
  place: number;
}

function Leader({ room, auction, user, place }: PlaceProps) {
  const { gift, goods } = auction.infoController;
  const isFirst = place === 1;
  const tap = () => {
    if (user) shwoManagementWarp(room, 'rank', user);
    else showToastWidget(goods ? '送出心愿礼物即可上麦' : '游戏开始后送出心愿礼物即可上麦');
  };
  return (
    <Tap sinks guard role="button" aria-label={`心愿榜第${place}名`} onPress={tap} style={isFirst && s.first}>
      <Gradient direction="down" colors={isFirst ? FIRST : OTHER} style={s.card}>
        <Img src={`images/auction_avatar_bg_${place}.png`} width={56} height={56} style={s.ring} />
        <Face room={room} user={user} size={46} />
        {user && <Img src={`images/auction_rank_tips_${place}.png`} width={26} height={20} style={s.crown} />}
        <Txt size={12} color={room.checkUserOnLive(user?.id) ? PRESENT : ABSENT} lines={1} style={s.name}>
          {user ? user.nick : '虚位以待'}
        </Txt>
      </Gradient>
      {user && <Light room={room} auction={auction} user={user} />}
      {user && isFirst && auction.getAuctionState() === 1 && <Achieved top={51} />}
      {user && (
        <View style={s.bid}>
          <Img src={gift?.icon} width={18} height={18} fit="contain" style={s.gift} />
          <Txt size={12} weight={700} color={GOLD}>
            {user.score}
          </Txt>
        </View>
      )}
      <LightTip auction={auction} score={user?.score ?? 0} />
    </Tap>
  );
}

/** The light that a bidder has reached: for some seconds its animation, then a picture. */
function Light({ room: { auctionShows: shows }, auction, user }: StageProps & { user: UserInfo }) {
  useRedraw(shows?.lights);
  const film = shows?.lights.filmOf(user.id);
  if (film) return <Svga src={film} fit="fill" style={s.light} />;
  const picture = auction.lights.getLighPicPath(user.score ?? 0);
  return picture !== '' && <Img src={picture} fit="fill" style={s.light} />;
}

/** How many gifts are missing to the next light, once these are few. */
function LightTip({ auction, score }: Pick<StageProps, 'auction'> & { score: number }) {
  const missing = auction.lights.getLightTipCount(score);
  if (!missing) return null;
  return (
    <View style={s.above}>
      <View style={s.tip}>
        <Txt size={10} color={PRESENT}>{`还差${missing}个`}</Txt>
        <Img src={auction.infoController.gift?.icon} width={10} height={10} fit="contain" style={s.clear} />
        <Txt size={10} color={PRESENT}>
          解锁新爆灯
        </Txt>
      </View>
    </View>
  );
}

const Follower = ({ room, user, place }: PlaceProps & { user: UserInfo }) => (
  <Tap
    sinks
    guard
    role="button"
    aria-label={`心愿榜第${place}名`}
    onPress={() => shwoManagementWarp(room, 'rank', user)}
    style={s.follower}
  >
    <Img src={user.portrait} width={24} height={24} placeholder="images/avatar_default.png" style={s.portrait} />
    <Img src={`images/auction_rank_tips_${place}.png`} width={14} height={10.5} style={s.place} />
    <View style={s.score}>
      <Txt size={10} color={PRESENT} lines={1}>
        {user.score}
      </Txt>
    </View>
  </Tap>
);

const FIRST = [`${colors.gold}80`, colors.glass];
const OTHER = [colors.glass, colors.glass];
const CARD = { width: 96, height: 98 };
const s = sheet({
  panel: {
    height: STAGE.rank,
    paddingBottom: 5,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'center',
    gap: 7,
  },
  label: { position: 'absolute', left: 0, top: 32 },
  card: { ...CARD, paddingTop: 18, borderRadius: 16, alignItems: 'center' },
  first: { marginBottom: 8 },
  ring: { position: 'absolute', top: 13 },
  crown: { position: 'absolute', top: 1 },
  name: { maxWidth: 84, marginTop: 6 },
  light: { position: 'absolute', left: -6, top: -6, width: CARD.width + 12, height: CARD.height + 12 },
  bid: {
    position: 'absolute',
    alignSelf: 'center',
    bottom: -5,
    height: 16,
    minWidth: 46,
    paddingLeft: 18,
    paddingRight: 8,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.night,
  },
  gift: { position: 'absolute', left: -2, top: -2, backgroundColor: 'transparent' },
  /** Wider than the card. */
  above: { position: 'absolute', left: -20, right: -20, top: -8, alignItems: 'center' },
  tip: {
    height: 15,
    paddingHorizontal: 5,
    borderRadius: 8,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.dusk,
  },
  clear: { backgroundColor: 'transparent' },
  others: { position: 'absolute', right: 4, top: 2, width: 28, gap: 3 },
  follower: { height: 36, paddingTop: 4, alignItems: 'center' },
  portrait: { borderRadius: 12, borderWidth: 1, borderColor: colors.dusk },
  place: { position: 'absolute', top: 0 },
  score: {
    minWidth: 22,
    marginTop: -4,
    paddingHorizontal: 3,
    borderRadius: 8,
    alignItems: 'center',
    backgroundColor: colors.night,
  },
});
