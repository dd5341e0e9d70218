import { type ReactNode, useContext, useRef } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  Pressable,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { nativeDriver } from '#/base/motion';
import { RouteContext } from '#/base/navigation';
import { FastClickUtil, fastClickUtil } from '#/base/tap_guard';
import { ignoreLift } from '#/base/views/lifted';

export interface TapProps extends Omit<PressableProps, 'style' | 'children'> {
  /** Ignores taps in quick succession: `true` counts taps on all guarded views of the app, 'own' only those on this one. */
  guard?: boolean | 'own' | FastClickUtil;
  /** Shrinks while pressed, as buttons and cards do. Rows and links only fade. */
  sinks?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

const Surface = Animated.createAnimatedComponent(Pressable);

/** Everything that can be tapped. Its whole box counts, also where nothing is drawn. */
export function Tap({ guard, sinks, onPress, onLongPress, onPressIn, onPressOut, style, ...rest }: TapProps) {
  const own = useRef<FastClickUtil>(undefined);
  const pressed = useRef(new Animated.Value(0)).current;
  const route = useContext(RouteContext);

  const press = (event: GestureResponderEvent) => {
    if (route && !route.isCurrent) return; // a tap just before has closed its page or covered it
    if (guard === 'own') own.current ??= new FastClickUtil();
    const keeper = guard === 'own' ? own.current : guard === true ? fastClickUtil : guard || undefined;
    if (!keeper?.isFastClick(event.nativeEvent.timestamp ?? event.timeStamp)) onPress?.(event);
  };
  const hold = (event: GestureResponderEvent) => {
    ignoreLift(); // it would close what this opens
    onLongPress?.(event);
  };
  const move = (toValue: number, duration: number) =>
    Animated.timing(pressed, { toValue, duration, useNativeDriver: nativeDriver }).start();

  return (
    <Surface
      unstable_pressDelay={50} // a finger that starts to scroll presses nothing
      {...rest}
      onPress={onPress && press}
      onLongPress={onLongPress && hold}
      onPressIn={(event) => {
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
