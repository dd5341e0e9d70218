import { useEffect, useState } from 'react';
import { ActivityIndicator, Animated, Easing, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { giftFastClickUtil } from '#/base/tap_guard';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import type { GiftModel } from '#/model/gift';
import { payingForGift, paymentName } from '../give_in_room';
import type { GiftWrapState } from './gift_wrap_state';
import { PAUSE } from './sending';

/**
 * Lies over the chosen gift while its series can go on. A tap gives one more, a long press one after the other. While the
 * server is slow to answer for a single gift, a spinner stands here.
 */
export function ComboButton({ panel, gift }: { panel: GiftWrapState; gift: GiftModel }) {
  const { sending } = panel;
  useRedraw(sending);
  useRedraw(payingForGift);
  useEffect(() => () => sending.release(), [sending]); // a view that is gone doesn't report the end of a press
  if (payingForGift.isSlow(paymentName(gift, panel.sendToUsers, panel.payload.songModel)))
    return (
      <View aria-busy style={s.whole}>
        <ActivityIndicator color={colors.white} size={w(24)} />
      </View>
    );
  const { combo, isHeld } = sending;
  if (combo?.gift.id !== gift.id) return null;
  return (
    <Tap
      sinks
      guard={giftFastClickUtil}
      role="button"
      aria-label={`再送一个${gift.name}`}
      delayLongPress={350}
      onPress={() => void sending.sendAgain()}
      onLongPress={() => sending.hold()}
      onPressOut={() => sending.release()}
      style={s.whole}
    >
      <Img src="images/gift_continue_send.png" width={46} height={46} style={s.clear} />
      <Ring key={combo.series.count} isFull={isHeld} />
    </Tap>
  );
}

/** Shows how long the series can still go on. */
function Ring({ isFull }: { isFull: boolean }) {
  const [gone] = useState(() => new Animated.Value(0));
  useEffect(() => {
    gone.setValue(0);
    if (isFull) return;
    const run = Animated.timing(gone, {
      toValue: 1,
      duration: PAUSE,
      easing: Easing.linear,
      useNativeDriver: nativeDriver,
      isInteraction: false,
    });
    run.start();
    return () => run.stop();
  }, [gone, isFull]);
  return (
    <View style={s.ring}>
      <Half turn={gone.interpolate({ inputRange: [0, 0.5, 1], outputRange: ['0deg', '180deg', '180deg'] })} />
      <View style={s.left}>
        <Half turn={gone.interpolate({ inputRange: [0, 0.5, 1], outputRange: ['0deg', '0deg', '180deg'] })} />
      </View>
    </View>
  );
}

/** The right half of the ring. It turns out of its window. */
const Half = ({ turn }: { turn: Animated.AnimatedInterpolation<string> }) => (
  <View style={s.window}>
    <Animated.View style={[s.turning, { transform: [{ rotate: turn }] }]}>
      <View style={s.half}>
        <View style={s.line} />
      </View>
    </Animated.View>
  </View>
);

const SIZE = 58;

const s = sheet({
  whole: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  clear: { backgroundColor: 'transparent' },
  ring: { position: 'absolute', top: 1, left: 1, width: SIZE, height: SIZE, pointerEvents: 'none' },
  left: { position: 'absolute', width: SIZE, height: SIZE, transform: [{ rotate: '180deg' }] },
  window: { position: 'absolute', right: 0, width: SIZE / 2, height: SIZE, overflow: 'hidden' },
  turning: { position: 'absolute', right: 0, width: SIZE, height: SIZE },
  half: { position: 'absolute', right: 0, width: SIZE / 2, height: SIZE, overflow: 'hidden' },
  line: {
    position: 'absolute',
    right: 0,
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    borderWidth: 3,
    borderColor: colors.gold,
  },
});
