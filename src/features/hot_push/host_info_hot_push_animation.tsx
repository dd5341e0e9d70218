import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide, nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Svga } from '#/base/views/svga';
import { HostPill, PILL } from '#/features/room/frame/host_pill';
import type { RoomController } from '#/features/room/room_controller';
import { SLIDE } from './hot_push_feature';

const BLINK = 300;

/** Replaces the host's card during a hot push. A red bar slides in, flashes in the last seconds and slides out. */
export function HostInfoHotPushAnimation({ room }: { room: RoomController }) {
  const { hotPush } = room;
  useRedraw(hotPush);
  const { isEnding, isAboutToEnd, lastTimeText } = hotPush;
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), SLIDE);
    return () => clearTimeout(timer);
  }, []);
  const light = useLight(isEnding ? 'out' : isAboutToEnd ? 'flashes' : 'in');
  const ground = (
    <Animated.View style={[s.light, light]}>
      <Gradient colors={[`${colors.accent}00`, colors.accent]} direction="right" style={s.bar} />
    </Animated.View>
  );
  return (
    <HostPill isWide room={room} title="正在热推中" about={lastTimeText} ground={ground}>
      <View style={s.signs}>{isReady && <Svga src="images/hot_pushing.svga" style={s.signs} />}</View>
    </HostPill>
  );
}

/** Position and brightness of the bar. */
function useLight(move: 'in' | 'flashes' | 'out') {
  const [slide] = useState(() => new Animated.Value(0));
  const [glow] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (move === 'in') return glide(slide, { to: 1, ms: SLIDE }, () => glide(glow, { to: 0, ms: BLINK }));
    glow.setValue(1);
    if (move === 'out') return glide(slide, { to: 0, ms: SLIDE });
    slide.setValue(1);
    const flashes = Animated.loop(
      Animated.timing(glow, { toValue: 0, duration: BLINK, delay: BLINK, useNativeDriver: nativeDriver }),
    );
    flashes.start();
    return () => flashes.stop();
  }, [move, slide, glow]);
  const translateX = slide.interpolate({ inputRange: [0, 1], outputRange: [-w(PILL.width), 0] });
  return { opacity: glow, transform: [{ translateX }] };
}

const s = sheet({
  light: { position: 'absolute', left: 0, top: 0 },
  bar: { ...PILL, borderRadius: 16 },
  signs: { width: 14, height: 14 },
});
