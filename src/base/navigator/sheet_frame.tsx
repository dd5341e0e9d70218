import { type ReactNode, useMemo, useRef } from 'react';
import { Animated, PanResponder, type PanResponderGestureState, StyleSheet, View } from 'react-native';
import { glide } from '#/base/motion';
import { nav, type OpenRoute, settle } from '#/base/navigation';
import { screen } from '#/base/screen';
import { scrollsUnder } from '#/base/scrolled';
import { Barrier } from './barrier';
import { moving } from './drawing';
import { useEntrance } from './entrance';

/** A sheet slides up from the bottom edge by its own height and follows a finger down. */
export function SheetFrame({ route, children }: { route: OpenRoute; children: ReactNode }) {
  const { full = false, background } = route.look.kind === 'sheet' ? route.look : {};
  const entrance = useEntrance(route, { ms: 320 });
  const height = useRef(screen.height);
  const travel = useRef(new Animated.Value(screen.height)).current;

  const drag = useMemo(() => {
    const isFar = ({ dy, vy }: PanResponderGestureState) => vy > 0.6 || (vy > -0.2 && dy > height.current * 0.4);
    const release = (gesture?: PanResponderGestureState) => {
      const closed = gesture && isFar(gesture) && route.isCurrent && nav.back() && !route.isOpen;
      if (!closed && route.isOpen) glide(entrance, { to: 1, ms: 250 }, () => settle(route));
    };
    return PanResponder.create({
      onMoveShouldSetPanResponder: (event, { dx, dy }) =>
        route.isCurrent && dy > 8 && dy > Math.abs(dx) * 1.5 && !scrollsUnder(event),
      onPanResponderMove: (_, { dy }) => entrance.setValue(1 - Math.max(0, dy) / height.current),
      onPanResponderRelease: (_, gesture) => release(gesture),
      onPanResponderTerminate: () => release(),
    }).panHandlers;
  }, [route, entrance]);

  const style = useMemo(
    () => ({ transform: [{ translateY: Animated.multiply(Animated.subtract(1, entrance), travel) }] }),
    [entrance, travel],
  );

  return (
    <View style={StyleSheet.absoluteFill} role="dialog" aria-modal>
      <Barrier route={route} entrance={entrance} />
      <Animated.View
        {...drag}
        style={[
          styles.sheet,
          moving,
          full && styles.full,
          !route.isOpen && styles.untouchable,
          background !== undefined && { backgroundColor: background },
          style,
        ]}
        onLayout={({ nativeEvent }) => {
          height.current = nativeEvent.layout.height;
          travel.setValue(height.current);
        }}
      >
        {children}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    maxHeight: (screen.height * 9) / 16,
    overflow: 'hidden',
  },
  full: { maxHeight: screen.height },
  untouchable: { pointerEvents: 'none' },
});
