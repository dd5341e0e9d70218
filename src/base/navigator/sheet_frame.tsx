import { type ReactNode, useMemo, useRef } from 'react';
import { Animated, PanResponder, type PanResponderGestureState, StyleSheet, View } from 'react-native';
import { glide } from '#/base/motion';
import { nav, type Route } from '#/base/navigation';
import { screen } from '#/base/screen';
import { scrollsUnder } from '#/base/scrolled';
import { Barrier } from './barrier';
import { moving } from './drawing';
import { useEntrance } from './entrance';

/** Milliseconds. */
const SLIDE = 320;

/** A sheet slides in from the bottom edge, or from the right, by its own length and follows a finger back. */
export function SheetFrame({ route, children }: { route: Route; children: ReactNode }) {
  const { full = false, draggable = true, background, side = 'bottom' } = route.look.kind === 'sheet' ? route.look : {};
  const isDrawer = side === 'right';
  const entrance = useEntrance(route, { ms: SLIDE });
  const length = useRef(screen.height);
  const travel = useRef(new Animated.Value(screen.height)).current;

  const drag = useMemo(() => {
    const wayOf = ({ dx, dy }: PanResponderGestureState) =>
      isDrawer ? { back: dx, aside: dy } : { back: dy, aside: dx };
    const isFar = (gesture: PanResponderGestureState) => {
      const { back } = wayOf(gesture);
      const speed = isDrawer ? gesture.vx : gesture.vy;
      return speed > 0.6 || (speed > -0.2 && back > length.current * 0.4);
    };
    const release = (gesture?: PanResponderGestureState) => {
      if (gesture && isFar(gesture) && route.isCurrent) nav.back(true);
      if (route.isOpen) glide(entrance, { to: 1, ms: 250 });
    };
    return PanResponder.create({
      onMoveShouldSetPanResponder: (event, gesture) => {
        const { back, aside } = wayOf(gesture);
        return route.isCurrent && back > 8 && back > Math.abs(aside) * 1.5 && (isDrawer || !scrollsUnder(event));
      },
      onPanResponderMove: (_, gesture) => entrance.setValue(1 - Math.max(0, wayOf(gesture).back) / length.current),
      onPanResponderRelease: (_, gesture) => release(gesture),
      onPanResponderTerminate: () => release(),
    }).panHandlers;
  }, [route, entrance, isDrawer]);

  const style = useMemo(() => {
    const out = Animated.multiply(Animated.subtract(1, entrance), travel);
    return { transform: [isDrawer ? { translateX: out } : { translateY: out }] };
  }, [entrance, travel, isDrawer]);

  return (
    <View style={StyleSheet.absoluteFill} role="dialog" aria-modal>
      <Barrier route={route} entrance={entrance} />
      <Animated.View
        {...(draggable && drag)}
        style={[
          isDrawer ? s.drawer : s.sheet,
          moving,
          full && s.full,
          route.phase !== 'here' && s.untouchable,
          background !== undefined && { backgroundColor: background },
          style,
        ]}
        onLayout={({ nativeEvent }) => {
          length.current = isDrawer ? nativeEvent.layout.width : nativeEvent.layout.height;
          travel.setValue(length.current);
        }}
      >
        {children}
      </Animated.View>
    </View>
  );
}

const s = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    maxHeight: (screen.height * 9) / 16 + screen.bottom, // what the phone's own bar takes is no part of it
    overflow: 'hidden',
  },
  drawer: { position: 'absolute', right: 0, top: 0, bottom: 0, overflow: 'hidden' },
  full: { maxHeight: screen.height },
  /** A second tap on the button that has opened or closed the sheet hits nothing in it. */
  untouchable: { pointerEvents: 'none' },
});
