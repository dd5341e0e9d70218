import { type ReactNode, useMemo, useRef, useState } from 'react';
import { Animated, PanResponder, StyleSheet } from 'react-native';
import { nativeDriver, settling } from '#/base/motion';
import { screen, w } from '#/base/screen';
import { Shown } from '#/base/shown';

interface FloatProps {
  children: ReactNode;
  /** Distance from the side where it rests; it starts at the right. All lengths are design units. */
  horizontalInset: number;
  /** Distance from the right side at the start, if another one. */
  initialInset?: number;
  initialTop: number;
  /** Distance of its top from the lower edge in its lowest place. */
  bottomInset: number;
  size?: { width: number; height: number };
  visible?: boolean;
}

/** Floats over a page of the screen's size. The user can drag it anywhere; when dropped, it moves to an edge. */
export function DraggableFloat(props: FloatProps) {
  const { children, horizontalInset, initialInset = horizontalInset, initialTop, bottomInset, visible = true } = props;
  const { width, height } = props.size ?? { width: 150, height: 40 };
  const float = { width: w(width), height: w(height), inset: w(horizontalInset), bottomInset: w(bottomInset) };
  const [place] = useState(() => {
    const y = Math.min(w(initialTop), screen.height - float.bottomInset); // a small screen ends before that
    return new Animated.ValueXY({ x: screen.width - w(initialInset) - float.width, y });
  });
  const finger = useFinger(place, float);
  return (
    <Animated.View
      {...finger}
      style={[
        s.float,
        { width: float.width, height: float.height, transform: place.getTranslateTransform() },
        !visible && s.away,
      ]}
    >
      <Shown when={visible}>{children}</Shown>
    </Animated.View>
  );
}

function useFinger(place: Animated.ValueXY, float: Float) {
  const latest = useRef(float);
  latest.current = float;
  return useMemo(() => {
    let from: Corner = { x: 0, y: 0 };
    const dragged = (dx: number, dy: number) => ({
      x: within(0, from.x + dx, screen.width - latest.current.width),
      y: within(0, from.y + dy, screen.height - latest.current.height),
    });
    const rest = (dx: number, dy: number) => {
      const toValue = placeOfRest(dragged(dx, dy), latest.current, screen);
      Animated.timing(place, { toValue, duration: 300, easing: settling, useNativeDriver: nativeDriver }).start();
    };
    return PanResponder.create({
      // Its content can be tapped: only a moving finger drags.
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) => Math.hypot(dx, dy) > 6,
      onPanResponderGrant: () =>
        place.stopAnimation((now) => {
          from = now;
        }),
      onPanResponderMove: (_, { dx, dy }) => place.setValue(dragged(dx, dy)),
      onPanResponderRelease: (_, { dx, dy }) => rest(dx, dy),
      onPanResponderTerminate: (_, { dx, dy }) => rest(dx, dy),
      onPanResponderTerminationRequest: () => false,
    }).panHandlers;
  }, [place]);
}

/** The upper left corner of the float. */
interface Corner {
  x: number;
  y: number;
}

interface Float {
  width: number;
  height: number;
  inset: number;
  bottomInset: number;
}

const within = (least: number, value: number, most: number) => Math.max(least, Math.min(value, most));

/** The place where a dropped float rests: at the nearer side, or at the upper or lower edge if that is nearer still. */
export function placeOfRest({ x, y }: Corner, float: Float, { width, height }: typeof screen): Corner {
  const middle = x + float.width / 2;
  const isLeft = middle < width / 2;
  const toSide = isLeft ? middle : width - middle;
  const isUpper = y < height / 2;
  const [top, bottom] = [w(90), height - float.bottomInset];
  const toEdge = isUpper ? y : height - y;
  const side = isUpper ? Math.max(top, y) : Math.min(y, height - float.height, bottom);
  return {
    x: isLeft ? float.inset : width - float.inset - float.width,
    y: toSide >= toEdge ? (isUpper ? top : bottom) : side,
  };
}

const s = StyleSheet.create({
  float: { position: 'absolute', left: 0, top: 0, pointerEvents: 'box-none' }, // it may hold nothing
  away: { display: 'none' },
});
