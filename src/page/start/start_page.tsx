import { useEffect, useRef } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';

/** The app's name, while the first page is on its way. */
export function StartPage() {
  return (
    <Gradient colors={['#fff7f2', '#ffeef3', '#f9edff']} direction="down" style={[StyleSheet.absoluteFill, s.page]}>
      <Gradient colors={['#ffb36b', '#ff6f8f', '#ff3f74']} direction="diagonal" style={s.tile}>
        <Txt size={46} weight={600} color="#fff">
          柚
        </Txt>
      </Gradient>
      <Txt size={26} weight={600} color="#4a2c42" style={s.name}>
        同城暖柚
      </Txt>
      <Breath />
    </Gradient>
  );
}

/** A soft bar of light that comes and goes. */
function Breath() {
  const shown = useShown();
  const light = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    if (!shown) return;
    const step = (toValue: number) =>
      Animated.timing(light, {
        toValue,
        duration: 900,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver: nativeDriver,
      });
    const breath = Animated.loop(Animated.sequence([step(1), step(0)]));
    breath.start();
    return () => breath.stop();
  }, [shown, light]);

  const opacity = light.interpolate({ inputRange: [0, 1], outputRange: [0.15, 0.6] });
  const scaleX = light.interpolate({ inputRange: [0, 1], outputRange: [0.5, 1] });
  return <Animated.View style={[s.breath, { opacity, transform: [{ scaleX }] }]} />;
}

const s = sheet({
  page: { alignItems: 'center', justifyContent: 'center', paddingBottom: 60 },
  tile: {
    width: 92,
    height: 92,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 14px 36px rgba(255, 80, 120, 0.32)',
  },
  name: { marginTop: 26, letterSpacing: 6, paddingLeft: 6 },
  breath: { marginTop: 36, width: 44, height: 4, borderRadius: 2, backgroundColor: '#ff6f8f' },
});
