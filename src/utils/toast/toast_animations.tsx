import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { Animated, Easing, type EasingFunction, StyleSheet } from 'react-native';
import { glide } from '#/base/motion';
import { screen } from '#/base/screen';

export const TOAST_MOVE_MS = 300;

interface Props {
  leaving: boolean;
  children: ReactNode;
}

/** Comes down from one screen height above and leaves the same way. */
export function ToastTransitionAnimation({ leaving, children }: Props) {
  const way = useWay(leaving, Easing.exp);
  const translateY = way.interpolate({ inputRange: [0, 1], outputRange: [-screen.height, screen.height * 0.01] });
  return <Animated.View style={[s.toast, { transform: [{ translateY }] }]}>{children}</Animated.View>;
}

export function FadeAnimation({ leaving, children }: Props) {
  return <Animated.View style={[s.toast, { opacity: useWay(leaving, Easing.quad) }]}>{children}</Animated.View>;
}

/** Runs from 0 to 1 when the toast comes, and back when it leaves. */
function useWay(leaving: boolean, curve: EasingFunction) {
  const way = useRef(new Animated.Value(0)).current;
  useLayoutEffect(() => {
    const easing = leaving ? Easing.in(curve) : Easing.out(curve);
    glide(way, { to: leaving ? 0 : 1, ms: TOAST_MOVE_MS, easing });
  }, [leaving, way, curve]);
  return way;
}

const s = StyleSheet.create({ toast: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' } });
