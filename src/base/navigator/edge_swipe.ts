import { useMemo } from 'react';
import { type GestureResponderHandlers, PanResponder, type PanResponderGestureState } from 'react-native';
import { frameLeft } from '#/base/frame_size';
import { glide } from '#/base/motion';
import { nav, type Route } from '#/base/navigation';
import { screen } from '#/base/screen';
import { entranceOf } from './entrance';
import { lift, settle } from './stack';

const EDGE = 28;

/**
 * A swipe from the left edge counts as the back key. The page follows the finger, unless a view on it handles the
 * key: that one is asked when the finger lets go.
 */
export function useEdgeSwipe(route: Route, enabled: boolean): GestureResponderHandlers {
  return useMemo(() => {
    const entrance = entranceOf(route);
    const stays = () => route.backKeys.size > 0;
    const isFar = ({ dx, vx }: PanResponderGestureState) => vx > 0.4 || (vx > -0.2 && dx > screen.width * 0.35);

    const release = (gesture?: PanResponderGestureState) => {
      if (gesture && isFar(gesture) && route.isCurrent) return void nav.back();
      if (!stays()) glide(entrance, { to: 1, ms: 250 }, () => settle(route));
    };

    let fromEdge = false;
    return PanResponder.create({
      onStartShouldSetPanResponderCapture: ({ nativeEvent }) => {
        fromEdge = nativeEvent.pageX - frameLeft() < EDGE;
        return false;
      },
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) =>
        enabled &&
        route.isCurrent &&
        route.phase === 'here' &&
        nav.stack[0] !== route &&
        fromEdge &&
        dx > 8 &&
        dx > Math.abs(dy) * 1.5,
      onPanResponderGrant: () => stays() || lift(route),
      onPanResponderMove: (_, { dx }) => stays() || entrance.setValue(1 - Math.max(0, dx) / screen.width),
      onPanResponderRelease: (_, gesture) => release(gesture),
      onPanResponderTerminate: () => release(),
      onPanResponderTerminationRequest: () => false,
    }).panHandlers;
  }, [route, enabled]);
}
