import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { screen, w } from '#/base/screen';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { getShowPersonActionTip, setShowPersonActionTip } from '#/utils/prefs/profile';

/** Milliseconds on the page before the tip appears. */
const BEFORE = 2500;

/** Points at the buttons at the bottom, on the first profile that a user ever opens. */
export function ActionTip({ isNeeded }: { isNeeded: boolean }) {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    if (!isNeeded || getShowPersonActionTip()) return;
    const start = setTimeout(() => {
      setShowPersonActionTip();
      setShown(true);
    }, BEFORE);
    return () => {
      clearTimeout(start);
      setShown(false);
    };
  }, [isNeeded]);
  if (!isShown) return null;
  return (
    <View style={tip}>
      <TipsWithAnimationWidget
        text="喜欢TA？先打个招呼吧"
        displayTime={5000}
        callback={() => setShown(false)}
        left={67}
        showAnimate={false}
      />
    </View>
  );
}

const tip = {
  position: 'absolute',
  left: w(34),
  bottom: Math.max(screen.bottom, w(14)) + w(60),
  pointerEvents: 'none',
} as const;
