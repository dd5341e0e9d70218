import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, View } from 'react-native';
import { useObs } from '#/base/observable';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { between } from './strip';
import type { TabController } from './tab_controller';

interface TitleIndicatorProps {
  controller: TabController;
  itemCount: number;
  /** `scale` is the title's present one: colour and weight may depend on it. */
  itemBuilder: (index: number, scale: number) => ReactNode;
  /** Of each title, in design units. */
  itemWidth: number;
  /** The scale of a title that is not chosen; the chosen one is larger by 0.3. */
  inActiveZoom: number;
  showUnderLine: boolean;
  lineColor?: string;
  /** Without it the titles keep their size. */
  isZoom?: boolean;
  /** The titles stand on one line and grow upwards. */
  transformEnd?: boolean;
}

/** The titles of pages, the chosen one larger. They grow and shrink with the pages under the finger. */
export function TitleIndicator(props: TitleIndicatorProps) {
  const { controller, itemCount, itemWidth, showUnderLine, lineColor = colors.accent, transformEnd } = props;
  useObs(controller.leap);
  const titles = Array.from({ length: itemCount }, (_, i) => i);
  const middles = titles.map((i) => w(itemWidth) * (i + 0.5));
  return (
    <View style={s.whole}>
      <View role="tablist" style={[s.row, transformEnd && s.standing]}>
        {titles.map((i) => (
          <Title key={i} {...props} index={i} />
        ))}
      </View>
      {showUnderLine && (
        <View style={[s.under, { width: w(itemWidth * itemCount) }]}>
          <Animated.View
            style={[s.line, { backgroundColor: lineColor, transform: [{ translateX: controller.along(middles) }] }]}
          />
        </View>
      )}
    </View>
  );
}

function Title(props: TitleIndicatorProps & { index: number }) {
  const { controller, index, itemBuilder, inActiveZoom, isZoom = true, transformEnd } = props;
  const chosen = useObs(controller.index) === index;
  const scale = inActiveZoom + 0.3 * easeOut(useNearness(props));
  return (
    <Tap role="tab" aria-selected={chosen} onPress={() => controller.animateTo(index, TURN)}>
      <View style={[isZoom && { transform: [{ scale }] }, transformEnd && s.fromBelow]}>
        {itemBuilder(index, scale)}
      </View>
    </Tap>
  );
}

const TURN = { ms: 200, easing: Easing.out(Easing.quad) };
const easeOut = Easing.bezier(0, 0, 0.58, 1);

/** 1 for the chosen title, 0 for others, and between them while the pages turn. Titles that don't change aren't redrawn. */
function useNearness({ controller, index, itemCount }: TitleIndicatorProps & { index: number }) {
  const [near, setNear] = useState(controller.index.value === index ? 1 : 0);
  useEffect(() => {
    const shares = Array.from({ length: itemCount }, (_, i) => (i === index ? 1 : 0));
    const follow = ({ value }: { value: number }) => setNear(between(shares, value, controller.leap.value));
    const listener = controller.position.addListener(follow);
    return () => controller.position.removeListener(listener);
  }, [controller, index, itemCount]);
  return near;
}

const s = sheet({
  whole: { alignItems: 'center' },
  row: { flexDirection: 'row', alignItems: 'center' },
  standing: { alignItems: 'flex-end' },
  fromBelow: { transformOrigin: 'bottom' },
  under: { height: 9, justifyContent: 'center' },
  line: { width: 12, height: 4, marginLeft: -6, borderRadius: 2 },
});
