import { type ReactNode, useContext, useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  Pressable,
  type PressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native';
import { nativeDriver } from '#/base/motion';
import { RouteContext } from '#/base/navigation';
import { AroundPages } from '#/base/shown';
import { FastClickUtil, Finger, fastClickUtil, tappedAt, timeOf } from '#/base/tap_guard';
import { ignoreLift } from '#/base/views/lifted';

export interface TapProps extends Omit<PressableProps, 'style' | 'children'> {
  /** Refuses taps in quick succession: true with the guard that the app shares, 'own' with one of its own. */
  guard?: boolean | 'own' | FastClickUtil;
  /** Gives way under the finger, as buttons and cards do; rows and links only pale. */
  sinks?: boolean;
  /** Goes on with the tap that brought it up: whoever taps on there means it. */
  goesOn?: boolean;
  /** One tap pays, calls or shows him: none counts before this can have been seen, however quickly he goes. */
  weighs?: boolean;
  /**
   * What it would change, where neither its label nor `aria-checked` or `aria-expanded` tells. Another one has to be
   * seen before the next tap counts: a second tap doesn't undo the first.
   */
  state?: unknown;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A button with a clock that runs down does the same all the time. */
const withoutCount = (said: unknown) => (typeof said === 'string' ? said.replace(/\d+/g, '') : said);

/** In milliseconds. Who presses for longer has decided by then: what comes up under his finger meanwhile isn't meant. */
const TAP = 100;

/** Of its middle, as it gives way under the finger. */
function heightOf(view: View | null) {
  const { y = 0, height = 0 } = view?.getBoundingClientRect() ?? {};
  return height ? y + height / 2 : undefined;
}

const Surface = Animated.createAnimatedComponent(Pressable);

/** Everything that can be tapped. Its whole box counts, also where nothing is drawn. */
export function Tap({
  guard,
  sinks,
  goesOn,
  weighs,
  state,
  onPress,
  onLongPress,
  onPressIn,
  onPressOut,
  style,
  ...rest
}: TapProps) {
  const own = useRef<FastClickUtil>(undefined);
  const doesAnything = !!onPress;
  const finger = useMemo(() => (doesAnything ? new Finger() : undefined), [doesAnything]);
  const [does, says] = [state, rest['aria-label']].map(withoutCount);
  const isOn = rest['aria-checked'] ?? rest['aria-expanded'];
  // biome-ignore lint/correctness/useExhaustiveDependencies: another state has to be seen, too
  useLayoutEffect(() => finger?.show(), [finger, does, says, isOn]);
  useEffect(() => () => finger?.hide(), [finger]);
  const pressed = useRef(new Animated.Value(0)).current;
  const downAt = useRef(Number.POSITIVE_INFINITY);
  const route = useContext(RouteContext);
  const view = useRef<View>(null);
  useLayoutEffect(() => (weighs ? finger?.weigh(() => heightOf(view.current)) : undefined), [finger, weighs]);
  const pages = useContext(AroundPages);

  const press = (event: GestureResponderEvent) => {
    if (route?.isPast) return; // what the last tap did came with the finger on the glass once more
    if (guard === 'own') own.current ??= new FastClickUtil();
    const keeper = guard === 'own' ? own.current : guard === true ? fastClickUtil : guard || undefined;
    const at = Math.min(timeOf(event), downAt.current + TAP);
    if (tappedAt(at) < pages.movesUntil) return; // it has only passed under his finger
    if (keeper?.isFastClick(at)) return;
    if (finger?.isMeant(event, goesOn, at)) onPress?.(event);
  };
  const hold = (event: GestureResponderEvent) => {
    if (finger?.isMeant(event, goesOn) === false) return;
    ignoreLift(); // it would close what this opens
    onLongPress?.(event);
  };
  const move = (toValue: number, duration: number) =>
    Animated.timing(pressed, { toValue, duration, useNativeDriver: nativeDriver }).start();

  return (
    <Surface
      ref={view}
      unstable_pressDelay={50} // a finger that starts to scroll presses nothing
      {...rest}
      onPress={onPress && press}
      onLongPress={onLongPress && hold}
      onPressIn={(event) => {
        downAt.current = timeOf(event);
        move(1, 60);
        onPressIn?.(event);
      }}
      onPressOut={(event) => {
        move(0, 200);
        onPressOut?.(event);
      }}
      style={[
        {
          opacity: pressed.interpolate({ inputRange: [0, 1], outputRange: [1, sinks ? 0.85 : 0.6] }),
          transform: [{ scale: pressed.interpolate({ inputRange: [0, 1], outputRange: [1, sinks ? 0.96 : 1] }) }],
        },
        style,
      ]}
    />
  );
}
