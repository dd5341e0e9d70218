/*
 * Moves a heart picture down and up again in an endless loop that runs only while the page is
 * shown.
 */
import { useEffect, useRef } from 'react';
import { Animated, Easing } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { useShown } from '#/base/shown';
import { Img } from '#/base/views/img';

/** Floats up and down while the page is in sight. */
export function BobbingHeart() {
  // Kept in a ref, so that a redraw doesn't replace the value that the loop is driving.
  const height = useRef(new Animated.Value(0)).current;
  const shown = useShown();
  useEffect(() => {
    if (!shown) return;
    const move = (toValue: number) =>
      Animated.timing(height, {
        toValue,
        duration: 3000,
        easing: Easing.inOut(Easing.quad),
        useNativeDriver: nativeDriver,
      });
    // One round takes 3 + 3 = 6 seconds. The easing slows down at both ends, which makes the turns
    // soft.
    const floating = Animated.loop(Animated.sequence([move(1), move(0)]));
    floating.start();
    return () => floating.stop();
  }, [shown, height]);
  // The value runs from 0 to 1 and becomes a distance here: 0.5 gives half of `w(26)`.
  const translateY = height.interpolate({ inputRange: [0, 1], outputRange: [0, w(26)] });
  return (
    <Animated.View style={[s.heart, { transform: [{ translateY }] }]}>
      <Img src="images/match_heart_big.png" width={52} height={52} style={s.clear} />
    </Animated.View>
  );
}

const s = sheet({
  heart: { position: 'absolute', left: 26, bottom: '22%' },
  clear: { backgroundColor: 'transparent' },
});
