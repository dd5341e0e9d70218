import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { Animated, Easing, PanResponder } from 'react-native';
import { glide } from '#/base/motion';
import { screen, sheet, w } from '#/base/screen';

const MOVE = { ms: 300, easing: Easing.out(Easing.cubic) };

interface SlidingDownProps {
  /** Of the panel, in design units. */
  height: number;
  /** Where a finger may push it away: what follows. */
  onPushed?: () => void;
  children: ReactNode;
}

/** A panel that comes from above the screen. */
export function SlidingDown({ height, onPushed, children }: SlidingDownProps) {
  const place = useRef(new Animated.Value(0)).current;
  const pushed = useRef(onPushed);
  pushed.current = onPushed;
  useEffect(() => glide(place, { to: 1, ...MOVE }), [place]);
  const hands = useMemo(() => {
    const isUp = (_: unknown, { dy }: { dy: number }) => !!pushed.current && dy < -4;
    return PanResponder.create({
      onMoveShouldSetPanResponder: isUp,
      onPanResponderGrant: () => glide(place, { to: 0, ...MOVE }, () => pushed.current?.()),
    }).panHandlers;
  }, [place]);
  const translateY = place.interpolate({ inputRange: [0, 1], outputRange: [-w(height + 5) - screen.top, 0] });
  return (
    <Animated.View {...hands} style={[s.frame, { paddingTop: screen.top + w(5), transform: [{ translateY }] }]}>
      {children}
    </Animated.View>
  );
}

const s = sheet({ frame: { paddingHorizontal: 10, pointerEvents: 'box-none' } });
