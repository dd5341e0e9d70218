import { useLayoutEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, Switch, type SwitchProps, View } from 'react-native';
import { Finger } from '#/base/tap_guard';
import { colors } from '#/base/theme';

interface ToggleProps extends Omit<SwitchProps, 'thumbColor'> {
  'aria-label': string;
}

/** Something that is on or off, in the middle of its row. A second tap leaves it as the first has turned or found it. */
export function Toggle({ onValueChange, ...props }: ToggleProps) {
  const [finger] = useState(() => new Finger());
  // biome-ignore lint/correctness/useExhaustiveDependencies: what the first tap has done has to be seen
  useLayoutEffect(() => finger.show(), [finger, props.value]);
  const touched = useRef<Parameters<Finger['isMeant']>[0]>(undefined);
  const touch = ({ nativeEvent, timeStamp }: GestureResponderEvent) => {
    const { pageX, pageY } = nativeEvent.touches[0] ?? nativeEvent;
    touched.current = { nativeEvent: { pageX, pageY, timestamp: nativeEvent.timestamp }, timeStamp };
  };
  const change = (value: boolean) => {
    const by = touched.current;
    touched.current = undefined; // a key touches nothing
    if (!by || finger.isMeant(by)) void onValueChange?.(value);
  };
  return (
    <View onTouchStart={touch} style={s.switch}>
      <Switch trackColor={{ true: colors.accent, false: colors.off }} {...THUMB} {...props} onValueChange={change} />
    </View>
  );
}

/** Browsers have a colour of their own for one that is on. */
const THUMB = { thumbColor: colors.white, activeThumbColor: colors.white };

/** An iPhone's would stand at the top. */
const s = StyleSheet.create({ switch: { alignSelf: 'center' } });
