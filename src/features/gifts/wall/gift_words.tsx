/*
 * Draws the title line of the gift panel and the picture that slides in above it. Both read the
 * chosen tab and gift from the panel's state and keep no choice of their own. Bits of
 * `giftDescType` decide whether a gift has a line of text, a picture, both or neither. A text
 * wider than its window scrolls by the widths that layout reports.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { glide, nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { LevelProgressWidget } from '#/components/level/level_progress';
import { night } from '#/components/panel_look';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { followLink } from '#/features/links/follow';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { hostPlatform } from '#/platform/host';
import type { GiftWrapState } from './gift_wrap_state';

/** What `giftDescType` has a bit for. */
const HAS_WORDS = 1;
/**
 * Each value is a single bit, tested with `&`: a `giftDescType` of 3 has both the line and the
 * picture, 2 only the picture.
 */
const HAS_INTRODUCTION = 2;

/** The title line of the panel: the user's level, or a line about the chosen gift. */
export function GiftWords({ panel: { tab, gift } }: { panel: GiftWrapState }) {
  // The first case that fits wins, so the level bar or hidden profits take the place of a gift's
  // own words.
  if (tab === Tab.scrawl) return <View style={s.edge} />;
  if (DorvZTConfigManager.instance.giftWallLevelProgress) return <LevelProgressWidget theme="dark" />;
  if (isProfitHidden()) return <View style={s.strip} />;
  // The `key` below mounts a new marquee for another gift, so that no width or offset of the last
  // text is carried over.
  if (gift && gift.giftDescType & HAS_WORDS)
    return (
      <View style={s.strip}>
        <Txt size={12} weight={600} lines={1} color={colors.accentSoft} style={s.title}>
          {gift.giftDescTitle}
        </Txt>
        <GiftWrapMarqueeContentWidget key={gift.id} seconds={6}>
          <Txt size={12} color={night.soft}>
            {gift.giftDescText}
          </Txt>
        </GiftWrapMarqueeContentWidget>
      </View>
    );
  // The strip keeps its height when it is empty, so that choosing a cheaper gift doesn't move the
  // rows below.
  return (
    <View style={s.strip}>
      {gift && gift.price >= 20 && (
        <Txt size={12} color={night.faint} style={s.tip}>
          温馨提示：送礼物可以加好友哦
        </Txt>
      )}
    </View>
  );
}

/** Scrolls a line that is too long to its end, again and again. */
function GiftWrapMarqueeContentWidget({ seconds, children }: { seconds: number; children: ReactNode }) {
  const [offset] = useState(() => new Animated.Value(0));
  const [windowWidth, setWindowWidth] = useState(0);
  const [lineWidth, setLineWidth] = useState(0);
  const shown = useShown();
  // The part of the line that sticks out: 260 in a window of 200 gives 60. A line that fits gives
  // 0 and stays still.
  const hidden = Math.max(0, lineWidth - windowWidth);

  useEffect(() => {
    // Both widths are 0 until they are measured. If the line comes first, `hidden` is its whole
    // width, so the window's width must be known, too.
    if (!hidden || !windowWidth || !shown) return;
    // Each round waits 700 ms at the start, then takes `seconds` for any length: 60 in 6 seconds
    // is 10 a second, and longer lines run faster.
    const run = Animated.loop(
      Animated.sequence([
        Animated.delay(700),
        Animated.timing(offset, {
          toValue: -hidden,
          duration: seconds * 1000,
          easing: Easing.linear,
          useNativeDriver: nativeDriver,
          isInteraction: false,
        }),
      ]),
    );
    run.start();
    // Stopping leaves the offset where it was, so it is set back; otherwise a line that now fits
    // would stay shifted.
    return () => {
      run.stop();
      offset.setValue(0);
    };
  }, [offset, hidden, windowWidth, shown, seconds]);

  return (
    <View style={s.window} onLayout={({ nativeEvent }) => setWindowWidth(nativeEvent.layout.width)}>
      <Animated.View
        onLayout={({ nativeEvent }) => setLineWidth(nativeEvent.layout.width)}
        style={[s.line, { transform: [{ translateX: offset }] }]}
      >
        {children}
      </Animated.View>
    </View>
  );
}

/** Above the panel: the way to a page about the chosen gift. */
export function GiftIntroduction({ panel: { tab, gift } }: { panel: GiftWrapState }) {
  const isLeftOut = tab === Tab.scrawl || (tab === Tab.noble && hostPlatform() === 'ios');
  if (isLeftOut || !gift || !(gift.giftDescType & HAS_INTRODUCTION)) return null;
  return <GiftIntroAnimateWidget gift={gift} />;
}

/**
 * Slides in when it is mounted. From one gift with a picture to the next it stays mounted, so only
 * the picture changes.
 */
function GiftIntroAnimateWidget({ gift }: { gift: GiftModel }) {
  // Starts 130 to the right, more than the picture's width of 105 and its margin of 10 together.
  const [offset] = useState(() => new Animated.Value(w(130)));
  useEffect(() => glide(offset, { to: 0, ms: 800 }), [offset]);
  const open = () => {
    // A picture may come without a link. Then a tap does nothing and isn't counted.
    if (!gift.giftDescJumpUrl) return;
    followLink(gift.giftDescJumpUrl);
    maidianApi.upload('gift_introduce_click', 'click', { title: gift.name });
  };
  return (
    <Animated.View style={[s.introduction, { transform: [{ translateX: offset }] }]}>
      <Tap guard role="link" aria-label={`${gift.name}介绍`} onPress={open}>
        <Img src={gift.giftDescPictureUrl} width={105} height={50} radius={10} fit="fill" />
      </Tap>
    </Animated.View>
  );
}

const s = sheet({
  edge: { height: 8 },
  strip: { height: 30, paddingTop: 5, paddingHorizontal: 20, flexDirection: 'row', alignItems: 'center' },
  title: { maxWidth: 110, marginRight: 10 },
  tip: { flex: 1, textAlign: 'center' },
  window: { flex: 1, flexDirection: 'row', overflow: 'hidden' }, // in a row the line can be wider than its window
  line: { paddingRight: 20 },
  introduction: { position: 'absolute', right: 10, bottom: '100%', marginBottom: 5 },
});
