import { useLayoutEffect } from 'react';
import { Animated } from 'react-native';
import { glide } from '#/base/motion';
import { drop, type Route, settle } from './stack';

/** A move that takes this much longer than planned (ms) was cut short, and its end isn't reported. */
const LATE = 1000;

const values = new WeakMap<Route, Animated.Value>();

/** How far a route has come in: 0 out of sight, 1 at its place. */
export function entranceOf(route: Route): Animated.Value {
  const value = values.get(route) ?? new Animated.Value(route.phase === 'here' ? 1 : 0);
  values.set(route, value);
  return value;
}

/** Brings a route in when it is drawn first, and out when it has closed. */
export function useEntrance(route: Route, move: Omit<Parameters<typeof glide>[1], 'to'>): Animated.Value {
  const value = entranceOf(route);
  const isClosed = !route.isOpen;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a move begins when the route opens or closes
  useLayoutEffect(() => {
    const { phase } = route;
    if (phase !== 'coming' && phase !== 'leaving') return;
    const end = () => {
      clearTimeout(late);
      if (phase === 'coming') settle(route);
      else drop(route);
    };
    const late = setTimeout(end, move.ms + LATE);
    glide(value, { to: phase === 'coming' ? 1 : 0, ...move }, end);
    return () => clearTimeout(late);
  }, [isClosed]);
  return value;
}
