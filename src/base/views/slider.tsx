import { useRef } from 'react';
import { PanResponder, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { useSize } from './use_size';

interface SliderProps {
  /** From 0 to 1. */
  value: number;
  /** At each step of the finger's way. */
  onChange: (value: number) => void;
  /** A finger has taken hold of it, or has let it go. */
  onHold?: (isHeld: boolean) => void;
  disabled?: boolean;
  label: string;
}

export function Slider({ value, onChange, onHold, disabled = false, label }: SliderProps) {
  const { ref, onLayout, width } = useSize();
  const latest = useRef({ value, width, disabled, onChange, onHold });
  latest.current = { value, width, disabled, onChange, onHold };
  const start = useRef(value);
  const fingers = useRef(
    PanResponder.create({
      onStartShouldSetPanResponder: () => !latest.current.disabled,
      onPanResponderGrant() {
        start.current = latest.current.value;
        latest.current.onHold?.(true);
      },
      onPanResponderMove: (_, { dx }) =>
        latest.current.onChange(Math.max(0, Math.min(start.current + dx / (latest.current.width || 1), 1))),
      onPanResponderRelease: () => latest.current.onHold?.(false),
      onPanResponderTerminate: () => latest.current.onHold?.(false),
      onPanResponderTerminationRequest: () => false,
    }),
  ).current.panHandlers;
  const place = `${value * 100}%` as const;
  return (
    <View
      {...fingers}
      ref={ref}
      onLayout={onLayout}
      role="slider"
      aria-label={label}
      aria-valuenow={Math.round(value * 100)}
      aria-disabled={disabled}
      style={[s.whole, disabled && s.disabled]}
    >
      <View style={s.track} />
      <View style={[s.track, s.filled, { width: place }]} />
      <View style={[s.thumb, { left: place }]} />
    </View>
  );
}

const s = sheet({
  whole: { height: 30, justifyContent: 'center' },
  disabled: { opacity: 0.4 },
  track: { position: 'absolute', left: 0, right: 0, height: 3, borderRadius: 1.5, backgroundColor: colors.off },
  filled: { right: undefined, backgroundColor: colors.accent },
  thumb: {
    position: 'absolute',
    width: 16,
    height: 16,
    marginLeft: -8,
    borderRadius: 8,
    borderWidth: 2,
    borderColor: colors.accent,
    backgroundColor: colors.card,
  },
});
