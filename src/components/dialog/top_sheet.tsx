import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { Animated, PanResponder, Pressable, StyleSheet, View } from 'react-native';
import { useEvent } from '#/base/controller';
import { glide } from '#/base/motion';
import { nav, useBack, useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';

declare module '#/base/events' {
  interface AppEvents {
    /** Closes every top sheet. */
    reward_pop_sheet: undefined;
  }
}

interface TopSheetOptions {
  /** The hue of what dims the page; how dark it gets is fixed. */
  backgroundColor?: string;
  /** A strip along the lower edge takes a finger that pushes the sheet up. */
  showDragWrap?: boolean;
  /** A white card for the content, and a tap on nothing in particular closes the sheet. */
  showPopup?: boolean;
  /** Keeps the content clear of the status bar. */
  useSafeArea?: boolean;
}

export const TopSheet = {
  /** Lets a sheet down from the upper edge of the page. */
  show: (child: ReactNode, options: TopSheetOptions = {}) =>
    nav.pushView(<Sheet {...options}>{child}</Sheet>, { transparent: true, transition: 'none' }),
};

const MOVE_MS = 600;
const TRAVEL = 2 * screen.width;

function Sheet(props: TopSheetOptions & { children: ReactNode }) {
  const { backgroundColor = colors.dusk, showDragWrap = true, showPopup = true, useSafeArea = true, children } = props;
  const route = useRoute();
  const openness = useRef(new Animated.Value(0)).current;
  const closing = useRef(false);

  const close = () => {
    if (closing.current) return;
    closing.current = true;
    openness.stopAnimation((open) => glide(openness, { to: 0, ms: open * MOVE_MS }, () => nav.remove(route)));
  };
  useEffect(() => glide(openness, { to: 1, ms: MOVE_MS }), [openness]);
  useEvent('reward_pop_sheet', close);
  useBack(() => {
    close();
    return true;
  });

  const latest = useRef(close);
  latest.current = close;
  const drag = useMemo(() => {
    let from = 1;
    return PanResponder.create({
      onStartShouldSetPanResponder: () => !closing.current,
      onPanResponderGrant: () =>
        openness.stopAnimation((open) => {
          from = open;
        }),
      onPanResponderMove: (_, { dy }) => {
        if (!closing.current) openness.setValue(Math.min(1, Math.max(0, from + dy / TRAVEL)));
      },
      onPanResponderRelease: (_, { vy }) => {
        if (vy <= 0) latest.current(); // let go while moving down, it stays where it is
      },
      onPanResponderTerminate: () => latest.current(),
    }).panHandlers;
  }, [openness]);

  const hue = backgroundColor === 'transparent' ? colors.ink : backgroundColor;
  const translateY = openness.interpolate({ inputRange: [0, 1], outputRange: [-TRAVEL, 0] });
  return (
    <Pressable tabIndex={-1} onPress={showPopup ? close : undefined} style={s.page}>
      <Animated.View
        style={[StyleSheet.absoluteFill, { backgroundColor: hue, opacity: Animated.multiply(openness, 0.5) }]}
      />
      <Animated.View style={{ transform: [{ translateY }] }}>
        <View style={[s.card, showPopup && s.white, useSafeArea && s.safe]}>{children}</View>
        {showDragWrap && <View {...drag} style={s.strip} />}
      </Animated.View>
    </Pressable>
  );
}

const s = {
  ...sheet({
    page: { flex: 1, cursor: 'auto' },
    card: { borderBottomLeftRadius: 8, borderBottomRightRadius: 8, overflow: 'hidden' },
    white: { backgroundColor: colors.white },
    /** Mostly below the card: what stands at its foot can be tapped. */
    strip: { position: 'absolute', left: 0, right: 0, bottom: -30, height: 50 },
  }),
  ...StyleSheet.create({ safe: { paddingTop: screen.top } }),
};
