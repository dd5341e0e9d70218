import { useLayoutEffect } from 'react';
import { Animated } from 'react-native';
import { glide } from '#/base/motion';
import { drop, type OpenRoute, settle } from '#/base/navigation';

const values = new WeakMap<OpenRoute, Animated.Value>();

/** How far a route has come in: 0 out of sight, 1 at its place. */
export function entranceOf(route: OpenRoute): Animated.Value {
  const value = values.get(route) ?? new Animated.Value(route.phase === 'here' ? 1 : 0);
  values.set(route, value);
  return value;
}

/** Brings a route in when it is drawn first, and out when it was popped. */
export function useEntrance(route: OpenRoute, move: Omit<Parameters<typeof glide>[1], 'to'>): Animated.Value {
  const value = entranceOf(route);
  const { phase } = route;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a move begins with its phase only
  useLayoutEffect(() => {
    if (phase === 'coming') glide(value, { to: 1, ...move }, () => settle(route));
    if (phase !== 'popped') return;
    route.phase = 'leaving';
    glide(value, { to: 0, ...move }, () => drop(route));
  }, [phase]);
  return value;
}
