/*
 * Draws the current gift of a `BannerQueue` as a pill that slides in from the left, with the
 * gift's picture and a count. The queues own the timing and the order; the views here only redraw
 * when a queue changes. With the gift panel closed, each of the room's two queues has its own
 * place over the room, whereas `PanelBanner` chooses one of them for the panel's edge.
 */
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import Svg, { G, Text as SvgText } from 'react-native-svg';
import { useRedraw } from '#/base/controller';
import { glide, nativeDriver } from '#/base/motion';
import { numerals } from '#/base/numerals';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import { belowSeats } from '#/features/room/below_seats';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { isMe } from '#/model/dadavav';
import type { GiftAnimateData } from '#/model/gift_animate_data';
import { maxLength } from '#/utils/common_util';
import { type BannerQueue, LEAVING } from './banners_feature';
import { type TrayStyle, trayStyleOf } from './tray_style';

/** Combo gifts. While the gift panel is open, banners are at its edge. */
const ContinueGiftAnimationWidget = ({ room }: RoomViewProps) => <OverRoom room={room} queue={room.banners.combos} />;

/** Gifts with an effect of their own. */
const GiftTips = ({ room }: RoomViewProps) => <OverRoom room={room} queue={room.banners.trays} />;

export const bannerViews = {
  giftCombo: belowSeats(ContinueGiftAnimationWidget),
  giftTray: belowSeats(GiftTips),
} satisfies FeatureViews;

function OverRoom({ room, queue }: RoomViewProps & { queue: BannerQueue }) {
  useRedraw(room.gifts);
  useRedraw(queue);
  // This removes only the view: the queue's timers run on. If the same gift is still current when
  // the panel closes, its banner mounts anew and slides in again.
  if (room.gifts.isOpen) return null;
  return (
    <View style={queue.isBelow && s.below}>
      <Banner queue={queue} />
    </View>
  );
}

/** The one banner at the edge of the gift panel: the user's own gift first, then gifts with an effect. */
export function PanelBanner({ room: { banners } }: RoomViewProps) {
  const { combos, trays } = banners;
  useRedraw(combos);
  useRedraw(trays);
  // Combos are looked at first, so they win if both current gifts are the user's own. If neither
  // is, a tray goes before a combo. With both queues empty, `combos` is passed on and `Banner`
  // draws nothing.
  const own = [combos, trays].find(({ current }) => isMe(current?.sendUserInfo?.id));
  return (
    <View style={s.onEdge}>
      <Banner queue={own ?? (trays.current ? trays : combos)} />
    </View>
  );
}

function Banner({ queue }: { queue: BannerQueue }) {
  useRedraw(queue);
  const { current, isLeaving } = queue;
  if (!current) return null;
  // The key ties the slide to the gift's tag. A further gift of the same combo only changes
  // `count` on the current item, so the banner stays in place; a gift with another tag gets a new
  // `Sliding`, which starts at the left.
  return (
    <Sliding key={current.tag} isLeaving={isLeaving}>
      <Pill item={current} style={trayStyleOf(current.giftModel)} />
    </Sliding>
  );
}

/** Comes in from the left edge, and goes out there. */
function Sliding({ isLeaving, children }: { isLeaving: boolean; children: ReactNode }) {
  // -1 is out at the left and 0 is the resting place. The value is made once per banner, so
  // redraws don't disturb a running slide.
  const [place] = useState(() => new Animated.Value(-1));
  // Runs again when `isLeaving` changes, also back to false: a combo that gets another gift on its
  // way out is brought back. The way out must not take longer than `LEAVING`, since the queue
  // drops the gift after that time.
  useLayoutEffect(() => {
    if (isLeaving) glide(place, { to: -1, ms: LEAVING, easing: Easing.in(Easing.cubic) });
    else glide(place, { to: 0, ms: 360, easing: Easing.out(Easing.back(1.1)) });
  }, [place, isLeaving]);
  // Not clamped on purpose of the easing: `Easing.back` carries `place` a little above 0, and the
  // row moves slightly past its resting place before it settles.
  const translateX = place.interpolate({ inputRange: [-1, 0], outputRange: [-w(260), 0] });
  // Fully visible after the first 40% of the way: -0.8 gives 0.5, and -0.6 gives 1. Without the
  // clamp the line would run on to 2.5 at 0.
  const opacity = place.interpolate({ inputRange: [-1, -0.6], outputRange: [0, 1], extrapolate: 'clamp' });
  return <Animated.View style={[s.row, { opacity, transform: [{ translateX }] }]}>{children}</Animated.View>;
}

/**
 * The gift's frame is pulled 40 back over the right end of the ground. The ground's right padding
 * of 46 keeps the words clear of it.
 */
function Pill({ item, style }: { item: GiftAnimateData; style: TrayStyle }) {
  const { giftModel: gift, sendUserName, recipientName, sendUserAvatar, count } = item;
  const most = gift.giftContinue === 1 ? 6 : 7; // a combo also needs space for its number
  return (
    <>
      <Gradient colors={style.ground} style={s.pill}>
        {style.scans && <Svga src="images/gift_tip_scan.svga" fit="fill" style={s.scan} />}
        <Img src={sendUserAvatar} width={34} height={34} radius={17} placeholder="images/avatar_default.png" />
        <View style={s.words}>
          <Txt size={14} weight={600} lines={1} color={colors.white}>
            {maxLength(sendUserName, most)}
          </Txt>
          <Txt size={12} weight={500} lines={1} color={colors.pale}>
            {'送了 '}
            <Txt color={colors.gold}>{maxLength(recipientName, most)}</Txt>
          </Txt>
        </View>
      </Gradient>
      <View style={s.gift}>
        {style.shine && <Svga src={style.shine} style={s.shine} />}
        <Bouncing when={style.bounces}>
          <Img src={gift.icon} width={50} height={50} fit="contain" style={s.clear} />
        </Bouncing>
      </View>
      {count > 1 && <Count count={count} style={style} />}
    </>
  );
}

/**
 * The first value is where the scale starts, so six steps of 250 ms remain, 1.5 seconds in all.
 * The array lives outside the component because the effect in `useSteps` depends on its identity.
 */
const BOUNCE = [1, 1.4, 1, 1.2, 1, 1.1, 1];

/** Bounces once, when the gift appears. */
function Bouncing({ when, children }: { when: boolean; children: ReactNode }) {
  const scale = useSteps(BOUNCE, 250, when, 0);
  return <Animated.View style={{ transform: [{ scale }] }}>{children}</Animated.View>;
}

const MOST = 9999;
/** By ten degrees around the middle. Android can't slant a view. */
const SLANT = 'matrix(1 0 -0.176 1 4.4 0)';
const TIMES = '×';

/**
 * The slant keeps the middle of the 50 high box in place: at y = 25 the shift is -0.176 × 25 + 4.4
 * = 0. The top moves 4.4 to the right and the bottom as far to the left.
 */
function Count({ count, style: { ink, edge, pops } }: { count: number; style: TrayStyle }) {
  const scale = useSteps([1, 1.4, 1], 75, pops, count);
  const words = count > MOST ? `${MOST}+` : String(count);
  // 24 for the sign and 24 for each character: 12 gives 72, and 10000 is written as 9999+ and
  // gives 144. The view box has the same proportions as the drawing, so the figures aren't
  // distorted.
  const width = 24 + words.length * 24;
  // The order matters: the figures with the thick stroke come first, and the plain ones cover
  // their inner part, which leaves an edge around the ink.
  return (
    <Animated.View aria-label={`X ${words}`} style={[s.count, { transform: [{ scale }] }]}>
      <Svg width={w(width)} height={w(50)} viewBox={`0 0 ${width} 50`} style={s.open}>
        <G transform={SLANT}>
          <Figures color={edge} stroke={edge} words={words} />
          <Figures color={ink} words={words} />
        </G>
      </Svg>
    </Animated.View>
  );
}

const Figures = ({ color, stroke, words }: { color: string; stroke?: string; words: string }) => (
  <G fontFamily={numerals} fill={color} stroke={stroke} strokeWidth={stroke && 5} strokeLinejoin="round">
    <SvgText x={3} y={41} fontSize={24}>
      {TIMES}
    </SvgText>
    <SvgText x={18} y={41} fontSize={46}>
      {words}
    </SvgText>
  </G>
);

/** Goes through the values, `ms` milliseconds for each, and again whenever `turn` changes. */
function useSteps(values: readonly number[], ms: number, when: boolean, turn: number) {
  const value = useRef(new Animated.Value(1)).current;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `turn` begins anew
  useEffect(() => {
    if (!when) return;
    const steps = values.map((toValue) =>
      Animated.timing(value, {
        toValue,
        duration: ms,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver: nativeDriver,
        isInteraction: false,
      }),
    );
    // The first value is left out because the scale is there already. A run that begins while
    // another was under way starts from the scale reached so far, without a jump.
    const run = Animated.sequence(steps.slice(1));
    run.start();
    return () => run.stop();
  }, [value, values, ms, when, turn]);
  return value;
}

/** On short screens the panel reaches up to the faces: there the banner lies on it. */
const isLow = screen.height < 1.9 * screen.width;

/**
 * `onEdge` sits on top of its parent, and the negative margin lets it overlap that by 7, or by 28
 * on short screens: 360 by 640 is short, as 640 < 684, but 360 by 800 isn't. Banners take no
 * touches, so taps reach what lies beneath.
 */
const s = sheet({
  onEdge: { position: 'absolute', left: 0, bottom: '100%', marginBottom: isLow ? -28 : -7, pointerEvents: 'none' },
  below: { marginTop: 50 },
  row: { height: 50, paddingLeft: 6, flexDirection: 'row', alignItems: 'center', pointerEvents: 'none' },
  pill: {
    height: 42,
    minWidth: 150,
    paddingLeft: 4,
    paddingRight: 46,
    borderRadius: 21,
    overflow: 'hidden',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  words: { gap: 1 },
  scan: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  gift: { width: 50, height: 50, marginLeft: -40 },
  shine: { position: 'absolute', left: -12.5, top: -12.5, width: 75, height: 75 },
  clear: { backgroundColor: 'transparent' },
  count: { marginLeft: 2 },
  open: { overflow: 'visible' },
});
