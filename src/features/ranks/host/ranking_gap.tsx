import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { MarqueeContinuous } from '#/components/marquee_continuous';

const LINEAR = { duration: 500, easing: Easing.linear, useNativeDriver: false };
const SHOWN = 10_000;
const PAUSE = 180_000;

class Gap extends Controller {
  isWide = false;

  /** `first`: in how many milliseconds it shows for the first time; 0 or less if that has passed. */
  constructor(readonly first: number) {
    super();
  }

  override onInit() {
    if (this.first > 0) this.after(this.first, this.showMax);
    this.every(PAUSE, this.showMax);
  }

  showMax = () => {
    this.#set(true);
    this.after(SHOWN, () => this.#set(false));
  };

  #set(isWide: boolean) {
    this.isWide = isWide;
    this.update();
  }
}

interface RankingGapProps {
  /** In diamonds. */
  gap: number;
  /** In design units. */
  maxWidth: number;
  first: number;
}

/** Shows now and then how many diamonds the next place up would take. */
export function RankingGapWidget({ gap, maxWidth, first }: RankingGapProps) {
  const { isWide } = useModel(() => new Gap(first));
  const [openness] = useState(() => new Animated.Value(0));
  const [isHidden, setHidden] = useState(true);
  useEffect(() => {
    if (isWide) setHidden(false);
    Animated.timing(openness, { toValue: isWide ? 1 : 0, ...LINEAR }).start(
      ({ finished }) => finished && setHidden(!isWide),
    );
  }, [isWide, openness]);
  if (isHidden) return null;
  const width = openness.interpolate({ inputRange: [0, 1], outputRange: [0, w(maxWidth)] });
  return (
    <Animated.View style={[s.chip, { width, opacity: openness }]}>
      <MarqueeContinuous speed={20}>
        <Txt size={10} color={colors.white} lines={1} style={s.words}>
          距离上一名还差{gap}钻
        </Txt>
      </MarqueeContinuous>
    </Animated.View>
  );
}

const s = sheet({
  chip: {
    height: 16,
    paddingHorizontal: 6,
    borderRadius: 8,
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: colors.accent,
  },
  words: { paddingRight: 10 },
});
