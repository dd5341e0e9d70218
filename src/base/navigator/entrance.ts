import { useLayoutEffect } from 'react';
import { Animated } from 'react-native';
import { glide } from '#/base/motion';
import { drop, type OpenRoute, scene, settle } from '#/base/navigation';

const LONGEST_PAUSE = 1000;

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
    const go = (to: number, end: (route: OpenRoute) => void) => {
      const { phase } = route;
      glide(value, { to, ...move }, () => end(route));
      // A move stops halfway when its view is drawn anew, and nobody could touch anything any more.
      setTimeout(() => {
        if (route.phase !== phase || !scene.value.includes(route)) return;
        value.setValue(to);
        end(route);
      }, move.ms + LONGEST_PAUSE);
    };
    if (phase === 'coming') go(1, settle);
    if (phase !== 'popped') return;
    route.phase = 'leaving';
    go(0, drop);
  }, [phase]);
  return value;
}
