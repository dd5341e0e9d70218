import { useEffect, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { loadMovie } from '#/base/svga/load';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { UserInfo } from '#/model/user';
import { AudioUtil } from '#/utils/audio_util';
import type { AuctionShows, RoundShow } from './auction_shows';
import { Cover } from './cover';
import { Turning } from './turning';

/** How a round begins, and how it has ended. */
export function RoundShows({ room: { auctionShows: shows } }: RoomViewProps) {
  useRedraw(shows);
  if (!shows?.round) return null;
  const Shown = VIEWS[shows.round.kind];
  return <Shown shows={shows} round={shows.round} />;
}

interface ShowProps {
  shows: AuctionShows;
  round: RoundShow;
}

/** Milliseconds for which a result is shown. */
const READ = 2000;

/** Ends what is shown once it has been read. */
function useEndOnceRead(shows: AuctionShows, isShown = true) {
  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(() => shows.show(), READ);
    return () => clearTimeout(timer);
  }, [isShown, shows]);
}

/** Sold: the hammer falls, then the winner and the auctioneer come in with what was bid. */
function AuctionVolWidget({ shows, round }: ShowProps) {
  const [isStruck, setStruck] = useState(false);
  useEffect(() => void loadMovie(HAMMER).then(AudioUtil.playAuctionHammerSFX, () => {}), []); // together with the film
  useEndOnceRead(shows, isStruck);
  return (
    <Cover isClear={!isStruck} style={s.high}>
      <View style={s.square}>
        <View style={!isStruck && s.waiting}>
          <Turning src="images/auction_vol_ray_bg.png" size={375} />
          <Img src="images/auction_vol_bg.png" width={375} height={375} style={s.ground} />
        </View>
        {isStruck && <Deal {...round} />}
      </View>
      {!isStruck && <Svga src={HAMMER} once onDone={() => setStruck(true)} style={s.hammer} />}
    </Cover>
  );
}

const Deal = ({ winner, auctioneer, wish, gift }: RoundShow) => (
  <View role="alert" style={s.ground}>
    <Arriving user={winner} from={-1} />
    <Arriving user={auctioneer} from={1} />
    <View style={[s.line, s.names]}>
      <Words text={winner?.nick} />
      <Txt size={14} weight={700} color={colors.gold} style={s.verb}>
        {'   拍得  '}
      </Txt>
      <Words text={auctioneer?.nick} />
    </View>
    <View style={[s.line, s.wish]}>
      <Words text={wish} />
    </View>
    <View style={[s.line, s.price]}>
      <Words text="出价：" />
      <Img src={gift?.icon} width={20} height={20} fit="contain" style={s.clear} />
      <Words text={` x${winner?.score ?? 0}`} />
    </View>
  </View>
);

const Words = ({ text }: { text?: string }) => (
  <Txt size={14} weight={700} color={colors.white} lines={1} style={s.words}>
    {text}
  </Txt>
);

/** A portrait that slides in from above: from the left, -1, or from the right. */
function Arriving({ user, from }: { user?: UserInfo; from: 1 | -1 }) {
  const [way] = useState(() => new Animated.Value(1));
  useEffect(() => glide(way, { to: 0, ms: 1000, easing: Easing.inOut(Easing.ease) }), [way]);
  const far = (units: number) => way.interpolate({ inputRange: [0, 1], outputRange: [0, w(units)] });
  const transform = [{ translateX: far(from * 2 * PORTRAIT) }, { translateY: far(-2 * PORTRAIT) }];
  return (
    <Animated.View style={[s.portrait, from < 0 ? s.left : s.right, { transform }]}>
      <Img src={user?.portrait} width={PORTRAIT - 6} height={PORTRAIT - 6} placeholder="images/avatar_default.png" />
    </Animated.View>
  );
}

/** Passed in: nobody has bid. */
function AuctionVolErrorWidget({ shows, round: { auctioneer } }: ShowProps) {
  useEndOnceRead(shows);
  return (
    <Cover style={s.high}>
      <View role="alert" style={s.square}>
        <Img src="images/auction_vol_error_bg.png" width={375} height={375} style={s.ground} />
        <View style={[s.portrait, s.alone]}>
          <Img
            src={auctioneer?.portrait}
            width={PORTRAIT - 6}
            height={PORTRAIT - 6}
            placeholder="images/avatar_default.png"
          />
        </View>
        <View style={[s.line, s.regret]}>
          <Words text="很遗憾，本轮流拍" />
        </View>
      </View>
    </Cover>
  );
}

const SECOND = 1000;
const COUNT_FROM = 3;

/** Counts down to the first bid, over the chat: taps go through it. */
function AuctionCountDownWidget({ shows }: ShowProps) {
  const [left, setLeft] = useState(COUNT_FROM + 1);
  useEffect(() => {
    if (left === COUNT_FROM) AudioUtil.playAuctionCountDownSFX();
    const timer = setTimeout(() => (left > 1 ? setLeft(left - 1) : shows.show()), SECOND);
    return () => clearTimeout(timer);
  }, [left, shows]);
  return left <= COUNT_FROM && <Digit key={left} value={left} />;
}

function Digit({ value }: { value: number }) {
  const [size] = useState(() => new Animated.Value(1.7));
  useEffect(() => glide(size, { to: 1, ms: 350 }), [size]);
  const opacity = size.interpolate({ inputRange: [1, 1.7], outputRange: [1, 0] });
  return (
    <View style={s.count}>
      <Animated.View role="timer" aria-label={`${value}`} style={{ opacity, transform: [{ scale: size }] }}>
        <Img src={`images/auction_countdown_${value}.png`} width={180} height={180} />
      </Animated.View>
    </View>
  );
}

const VIEWS = { countDown: AuctionCountDownWidget, sold: AuctionVolWidget, passedIn: AuctionVolErrorWidget };

const HAMMER = 'images/auction_hammer.svga';
const PORTRAIT = 80;
const s = sheet({
  high: { paddingBottom: 110 },
  /** These two lie over the chat and leave the stage free. */
  hammer: { position: 'absolute', left: 0, bottom: 20, width: 375, height: 375 },
  count: { position: 'absolute', left: 0, right: 0, bottom: 90, alignItems: 'center', pointerEvents: 'none' },
  square: { width: 375, height: 375 },
  ground: { position: 'absolute', width: 375, height: 375 },
  waiting: { opacity: 0 },
  portrait: {
    position: 'absolute',
    top: 24,
    width: PORTRAIT,
    height: PORTRAIT,
    borderRadius: PORTRAIT / 2,
    borderWidth: 3,
    borderColor: colors.gold,
    overflow: 'hidden',
  },
  left: { left: 105 },
  right: { right: 105 },
  alone: { top: -10, left: (375 - PORTRAIT) / 2, borderColor: colors.off },
  line: {
    position: 'absolute',
    left: 62,
    right: 62,
    height: 22,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  names: { top: 122 },
  wish: { top: 154 },
  price: { top: 186 },
  regret: { top: 92 },
  words: { flexShrink: 1 },
  verb: { flexShrink: 0 },
  clear: { backgroundColor: 'transparent' },
});
