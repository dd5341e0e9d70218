import { createRef, type ReactNode, type Ref, useImperativeHandle, useLayoutEffect, useMemo } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { w } from '#/base/screen';
import { colors } from '#/base/theme';
import { type Drum, drum } from '#/base/views/drum';
import { snapToRows } from '#/base/views/snap';
import { Txt } from '#/base/views/txt';

export interface WheelHandle {
  /** Chooses the row in the middle at once, also while the wheel still turns. */
  settle(): void;
}

interface WheelProps {
  rows: readonly string[];
  index: number;
  /** The wheel has come to rest on another row. */
  onIndex: (index: number) => void;
  rowHeight?: number;
  height?: number;
  textStyle?: StyleProp<TextStyle>;
  /** Added for the row in the middle. */
  selectedTextStyle?: StyleProp<TextStyle>;
  /** Marks the row in the middle. */
  overlay?: ReactNode;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<WheelHandle>;
}

/** Rows on a drum. An invisible scroll view over it turns it, so that it moves as the system's scroll views do. */
export function Wheel(props: WheelProps) {
  const { rows, index, textStyle, selectedTextStyle, overlay, style, ref } = props;
  const rowHeight = w(props.rowHeight ?? 36);
  const height = w(props.height ?? 216);
  const shape = useMemo(() => drum(height, rowHeight), [height, rowHeight]);
  const state = useModel(() => new WheelState(props, rowHeight));
  const snap = snapToRows(rowHeight);
  state.props = props;
  useImperativeHandle(ref, () => state, [state]);
  useLayoutEffect(() => state.follow(index));

  const first = Math.max(0, state.middle - shape.reach);
  const seen = rows.slice(first, state.middle + shape.reach + 1);
  return (
    <View style={[s.window, { height }, style]}>
      <View style={s.middle}>{overlay ?? <View style={[s.band, { height: rowHeight }]} />}</View>
      {seen.map((text, i) => {
        const row = first + i;
        return (
          <Animated.View key={row} style={[s.middle, place(shape, state.offset, row, rowHeight)]}>
            <Txt size={18} color={colors.ink} lines={1} style={[textStyle, row === state.middle && selectedTextStyle]}>
              {text}
            </Txt>
          </Animated.View>
        );
      })}
      <Animated.ScrollView
        {...snap.scroller}
        ref={state.view}
        style={[StyleSheet.absoluteFill, snap.scroller.style]}
        onScroll={state.onScroll}
        scrollEventThrottle={1}
        showsVerticalScrollIndicator={false}
      >
        <View
          onStartShouldSetResponder={() => true}
          onResponderTerminationRequest={isScroll}
          onTouchStart={state.hold}
          onTouchEnd={state.release}
          onTouchCancel={state.release}
          style={{ paddingVertical: (height - rowHeight) / 2 }}
        >
          {rows.map((_, row) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: only places to rest on
            <View key={row} style={[{ height: rowHeight }, snap.item]} />
          ))}
        </View>
      </Animated.ScrollView>
    </View>
  );
}

class WheelState extends Controller implements WheelHandle {
  readonly view = createRef<ScrollView>();
  readonly offset = new Animated.Value(0);
  middle: number;
  #index = 0;
  #held = false;
  #turning = false;
  #stopWaiting = () => {};

  constructor(
    public props: WheelProps,
    private rowHeight: number,
  ) {
    super();
    this.middle = props.index;
    this.offset.setValue(props.index * rowHeight);
  }

  readonly onScroll = Animated.event([{ nativeEvent: { contentOffset: { y: this.offset } } }], {
    useNativeDriver: nativeDriver,
    listener: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      if (!nativeEvent.layoutMeasurement.height) return;
      const row = Math.round(nativeEvent.contentOffset.y / this.rowHeight);
      const middle = Math.max(0, Math.min(row, this.props.rows.length - 1));
      if (middle !== this.middle) {
        this.middle = middle;
        this.update();
      }
      this.#waitForRest();
    },
  });

  readonly hold = () => {
    this.#held = true;
  };

  readonly release = () => {
    this.#held = false;
    this.#waitForRest();
  };

  /** Turns to the row that the parent wants: another one, or the former one if the parent refused the user's choice. */
  follow(index: number) {
    const asked = index !== this.#index;
    this.#index = index;
    if (asked || (!this.#turning && index !== this.middle))
      this.view.current?.scrollTo({ y: index * this.rowHeight, animated: false });
  }

  settle() {
    this.#stopWaiting();
    this.#turning = false;
    if (this.middle === this.props.index) return;
    this.props.onIndex(this.middle);
    this.after(50, () => this.update()); // by then the parent has drawn the row that it wants
  }

  #waitForRest() {
    this.#turning = true;
    this.#stopWaiting();
    this.#stopWaiting = this.after(120, () => this.#held || this.settle());
  }
}

/** The finger belongs to the scroll view, not to a sheet around it, which would be dragged along. */
const isScroll = ({ nativeEvent }: GestureResponderEvent) => (nativeEvent as { type?: string }).type === 'scroll';

function place(shape: Drum, offset: Animated.Value, row: number, rowHeight: number) {
  const inputRange = shape.steps.map((step) => (row + step) * rowHeight);
  // Reversed: a row is above the middle once the offset is past it.
  const along = (values: number[]) =>
    offset.interpolate({ inputRange, outputRange: [...values].reverse(), extrapolate: 'clamp' });
  return {
    opacity: along(shape.opacity),
    transform: [{ translateY: along(shape.y) }, { scaleX: along(shape.scaleX) }, { scaleY: along(shape.scaleY) }],
  };
}

const s = StyleSheet.create({
  window: { overflow: 'hidden' },
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  band: { alignSelf: 'stretch', borderRadius: w(8), backgroundColor: colors.line },
});
