import { createContext, type ReactNode, useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Animated, type ScrollView, type Text, View } from 'react-native';
import { useObs } from '#/base/observable';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { useSize } from '#/base/views/use_size';
import { between, centred, middleOf, type Place } from './strip';
import type { TabController } from './tab_controller';

/** The line under the chosen tab, in design units: a short dash, unless it has a length. */
interface MyUnderlineTabIndicator {
  color: string;
  width: number;
  length?: number;
}

interface LabelStyle {
  size: number;
  weight?: 400 | 500 | 600 | 700;
}

interface TabBarProps {
  /** `H_Tab`s, also in boxes with a width of their own. */
  tabs: readonly ReactNode[];
  controller: TabController;
  indicator: MyUnderlineTabIndicator;
  labelColor: string;
  unselectedLabelColor: string;
  labelStyle: LabelStyle;
  unselectedLabelStyle: LabelStyle;
  /** On either side of a tab. */
  labelPadding?: number;
  /** Called for each tap, also on the open tab. */
  onTap?: (tab: number) => void;
}

/** The look of tabs at the top of a sheet. */
export const sheetTabs = {
  labelColor: colors.ink,
  unselectedLabelColor: colors.faint,
  labelStyle: { size: 16, weight: 600 },
  unselectedLabelStyle: { size: 16 },
  indicator: { color: colors.accent, width: 3 },
} satisfies Partial<TabBarProps>;

/** The look of tabs at the top of a page. */
export const pageTabs = {
  ...sheetTabs,
  unselectedLabelStyle: { size: 16, weight: 400 },
  indicator: { color: colors.accent, width: 3, length: 16 },
} satisfies Partial<TabBarProps>;

/** A row of tabs. Its labels, its dash and the row itself move with the pages under the finger. */
export function H_TabBar(props: TabBarProps) {
  const { tabs, controller, indicator, labelPadding = 16 } = props;
  const { color, width: thickness, length = 7 } = indicator;
  const index = useObs(controller.index);
  useObs(controller.leap);
  const { boxes, places, measure } = usePlaces(tabs.length);
  if (!tabs.length) return <View style={s.empty} />;

  return (
    <Centred controller={controller} places={places}>
      {tabs.map((tab, i) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a tab has no other name
          key={i}
          ref={(box) => {
            boxes[i] = box;
          }}
          onLayout={measure}
        >
          <Tap
            role="tab"
            aria-selected={i === index}
            guard
            onPress={() => {
              props.onTap?.(i);
              controller.animateTo(i);
            }}
            style={{ paddingHorizontal: w(labelPadding) }}
          >
            <Look value={lookOf(props, i)}>{tab}</Look>
          </Tap>
        </View>
      ))}
      {places.length > 0 && (
        <Animated.View
          style={[
            s.dash,
            {
              width: w(length),
              height: w(thickness),
              marginLeft: w(-length / 2),
              backgroundColor: color,
              transform: [{ translateX: controller.along(places.map(middleOf)) }],
            },
          ]}
        />
      )}
    </Centred>
  );
}

/** The places of the tabs, measured before the first paint. */
function usePlaces(count: number) {
  const { current: boxes } = useRef<(View | null)[]>([]);
  const [places, setPlaces] = useState<readonly Place[]>([]);
  const measure = () => {
    const now = boxes.slice(0, count).map((box) => ({ left: box?.offsetLeft ?? 0, width: box?.offsetWidth ?? 0 }));
    if (JSON.stringify(now) !== JSON.stringify(places)) setPlaces(now);
  };
  useLayoutEffect(measure);
  return { boxes, places, measure };
}

/** Scrolls the chosen tab to the middle, as far as the row's ends allow. */
function Centred(props: { controller: TabController; places: readonly Place[]; children: ReactNode }) {
  const { controller, places, children } = props;
  const { ref, onLayout, width } = useSize();
  const view = useRef<ScrollView>(null);
  const leap = useObs(controller.leap);
  const last = places.at(-1);
  const length = last ? last.left + last.width : 0;
  const scrollTo = (position: number, animated = false) => {
    const offsets = places.map((place) => centred(middleOf(place), width, length));
    view.current?.scrollTo({ x: between(offsets, position), animated });
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: jumps after a change of size; a chosen tab slides there
  useLayoutEffect(() => scrollTo(controller.index.value), [width, length]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each tap
  useEffect(() => leap && scrollTo(leap.to, true), [leap]);
  useEffect(() => {
    const listener = controller.position.addListener(({ value }) => controller.leap.value || scrollTo(value));
    return () => controller.position.removeListener(listener);
  });

  return (
    <View ref={ref} onLayout={onLayout} style={s.window}>
      <Strip ref={view} role="tablist">
        {children}
      </Strip>
    </View>
  );
}

interface LabelLook {
  color: Animated.AnimatedInterpolation<string>;
  scale: Animated.AnimatedInterpolation<number>;
  style: LabelStyle;
  /** The larger of the two styles. Labels always take its room, so that none shifts when one grows. */
  largest: LabelStyle;
}

const Look = createContext<LabelLook | undefined>(undefined);

function lookOf(props: TabBarProps, tab: number): LabelLook {
  const { tabs, controller, labelStyle, unselectedLabelStyle, labelColor, unselectedLabelColor } = props;
  const largest = labelStyle.size >= unselectedLabelStyle.size ? labelStyle : unselectedLabelStyle;
  const either = <T,>(chosen: T, other: T) => tabs.map((_, i) => (i === tab ? chosen : other));
  return {
    color: controller.along(either(labelColor, unselectedLabelColor)),
    scale: controller.along(either(labelStyle.size / largest.size, unselectedLabelStyle.size / largest.size)),
    style: tab === controller.index.value ? labelStyle : unselectedLabelStyle,
    largest,
  };
}

/** A tab with a text. */
export function H_Tab({ text }: { text: string }) {
  return (
    <View style={s.tab}>
      <Label key={text} text={text} />
    </View>
  );
}

function Label({ text }: { text: string }) {
  const look = useContext(Look);
  const label = useRef<Text>(null);
  const [room, setRoom] = useState<number>();
  useLayoutEffect(() => setRoom(label.current?.offsetWidth), []);
  if (!look) return null;

  const { weight } = room === undefined ? look.largest : look.style;
  return (
    <Animated.Text
      ref={label}
      allowFontScaling={false}
      selectable={false}
      numberOfLines={1}
      style={[
        s.label,
        {
          minWidth: room,
          fontSize: w(look.largest.size),
          fontWeight: weight,
          color: look.color,
          transform: [{ scale: look.scale }],
        },
      ]}
    >
      {text}
    </Animated.Text>
  );
}

const s = sheet({
  empty: { height: 48 },
  window: { flexGrow: 0, flexShrink: 1 },
  tab: { height: 46, justifyContent: 'center', alignItems: 'center' },
  label: { textAlign: 'center' },
  dash: { position: 'absolute', left: 0, bottom: 0, borderRadius: 3 },
});
