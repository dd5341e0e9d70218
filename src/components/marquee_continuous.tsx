import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, Easing, PanResponder, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { screen, sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { useSize } from '#/base/views/use_size';
import type { FirstChargeTipModel } from '#/model/first_charge';

interface MarqueeProps {
  /** Repeated without end. A finger can move them. */
  children?: ReactNode;
  /** Shown instead of `children`, in turn. */
  tips?: readonly FirstChargeTipModel[];
  /** In points a second. */
  speed?: number;
}

/** A line that moves from right to left without end. */
export function MarqueeContinuous({ children, tips, speed = 50 }: MarqueeProps) {
  const { ref, onLayout, width } = useSize();
  const { offset, finger } = useStream(speed);
  if (tips?.length === 0) return null;

  const turned = Animated.multiply(Animated.modulo(offset, width), -1);
  const copies = Math.ceil(screen.width / width) + 1;
  return (
    <View style={s.window} {...(tips ? undefined : finger)}>
      <Animated.View style={[s.line, { transform: [{ translateX: turned }] }]}>
        {Array.from({ length: copies }, (_, i) => (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: all are the same
            key={i}
            aria-hidden={i > 0}
            ref={i === 0 ? ref : undefined}
            onLayout={i === 0 ? onLayout : undefined}
            style={s.line}
          >
            {/* biome-ignore lint/suspicious/noArrayIndexKey: the same may happen twice */}
            {tips?.map((tip, place) => <Tip key={place} tip={tip} />) ?? children}
          </View>
        ))}
      </Animated.View>
    </View>
  );
}

const Tip = ({ tip: { portrait, content } }: { tip: FirstChargeTipModel }) => (
  <View style={s.tip}>
    <Img src={portrait} width={22} height={22} radius={11} placeholder="images/avatar_default.png" />
    <Txt size={12} color={colors.accent}>
      {content}
    </Txt>
  </View>
);

/** In seconds: how long one run of the animation lasts. The next one continues it. */
const RUN = 3600;

/** A distance that grows while the view is visible and not held by a finger. */
function useStream(speed: number) {
  const [offset] = useState(() => new Animated.Value(0));
  const [isHeld, setHeld] = useState(false);
  const start = useRef(0);
  const shown = useShown();

  useEffect(() => {
    if (!shown || isHeld) return;
    const run = () =>
      offset.stopAnimation((from) => {
        const way = {
          toValue: from + speed * RUN,
          duration: 1000 * RUN,
          easing: Easing.linear,
          isInteraction: false,
        };
        Animated.timing(offset, { ...way, useNativeDriver: nativeDriver }).start(({ finished }) => finished && run());
      });
    run();
    return () => offset.stopAnimation();
  }, [offset, shown, isHeld, speed]);

  const finger = useMemo(
    () =>
      PanResponder.create({
        onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dx) > 6 && Math.abs(dx) > Math.abs(dy),
        onPanResponderGrant: () => {
          setHeld(true);
          offset.stopAnimation((now) => {
            start.current = now;
          });
        },
        onPanResponderMove: (_, { dx }) => offset.setValue(start.current - dx),
        onPanResponderRelease: () => setHeld(false),
        onPanResponderTerminate: () => setHeld(false),
      }).panHandlers,
    [offset],
  );
  return { offset, finger };
}

const s = sheet({
  window: { flexDirection: 'row', overflow: 'hidden' },
  line: { flexDirection: 'row', alignItems: 'center' },
  tip: { flexDirection: 'row', alignItems: 'center', gap: 5, marginRight: 42 },
});
