import { useEffect, useRef } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';

/** Dims a page while it is busy. Taps still reach the page. */
export function DynamicEditLoading() {
  const turn = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const round = Animated.timing(turn, {
      toValue: 1,
      duration: 2000,
      easing: Easing.linear,
      useNativeDriver: nativeDriver,
    });
    const turning = Animated.loop(round);
    turning.start();
    return () => turning.stop();
  }, [turn]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <View role="progressbar" aria-label="正在发布" style={[StyleSheet.absoluteFill, s.page]}>
      <Animated.View style={[s.disc, { transform: [{ rotate }] }]}>
        <Img src="images/login_loading.png" width={33} height={33} fit="fill" />
      </Animated.View>
    </View>
  );
}

const s = sheet({
  page: {
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
    pointerEvents: 'none',
  },
  disc: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
