import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { getShowPersonActionTip, setShowPersonActionTip } from '#/utils/prefs/profile';

const [BEFORE, LENGTH] = [2500, 5000];

/** Points at the buttons of the first page that somebody looks at, until he goes on by himself. */
export function ActionTip({ isNeeded }: { isNeeded: boolean }) {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    if (!isNeeded || getShowPersonActionTip()) return;
    const start = setTimeout(() => {
      setShowPersonActionTip();
      setShown(true);
    }, BEFORE);
    const end = setTimeout(() => setShown(false), BEFORE + LENGTH);
    return () => {
      clearTimeout(start);
      clearTimeout(end);
      setShown(false);
    };
  }, [isNeeded]);
  if (!isShown) return null;
  return (
    <View style={s.tip}>
      <View style={s.bubble}>
        <Txt size={14} weight={500} color={colors.white}>
          喜欢TA？先打个招呼吧
        </Txt>
      </View>
      <View style={s.point} />
    </View>
  );
}

const INK = colors.ink;

const s = {
  ...sheet({
    bubble: { height: 36, paddingHorizontal: 14, borderRadius: 18, justifyContent: 'center', backgroundColor: INK },
    point: {
      marginLeft: 68,
      marginTop: -6,
      width: 10,
      height: 10,
      transform: [{ rotate: '45deg' }],
      backgroundColor: INK,
    },
  }),
  tip: {
    position: 'absolute',
    left: w(34),
    bottom: Math.max(screen.bottom, w(14)) + w(60),
    pointerEvents: 'none',
  } as const,
};
