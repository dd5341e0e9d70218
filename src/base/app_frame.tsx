import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { initialWindowMetrics, type Metrics, SafeAreaListener } from 'react-native-safe-area-context';
import { frameLeft, pointSize, setGlass } from '#/base/frame_size';
import { screen } from '#/base/screen';
import { colors } from '#/base/theme';

/**
 * What the app is drawn in: on a phone, the whole glass, on a wider one its middle. Nothing is drawn before its size and
 * its bars are known. All lengths are scaled to its first width: where that changes, as on phones that fold, the whole app
 * grows or shrinks.
 */
export function AppFrame({ children }: { children: ReactNode }) {
  const [frame, setFrame] = useState(initialWindowMetrics?.frame);
  const follow = ({ frame: bounds, insets }: Metrics) => {
    const scale = pointSize(bounds);
    Object.assign(screen, {
      height: bounds.height / scale,
      top: insets.top / scale,
      bottom: insets.bottom / scale,
    });
    setGlass(bounds);
    setFrame(bounds);
  };
  return (
    <SafeAreaListener onChange={follow} style={[StyleSheet.absoluteFill, s.glass]}>
      {frame && <View style={placeIn(frame)}>{children}</View>}
    </SafeAreaListener>
  );
}

type Frame = Metrics['frame'];

function placeIn(frame: Frame) {
  const scale = pointSize(frame);
  if (scale === 1 && !frameLeft()) return StyleSheet.absoluteFill;
  return [s.app, { left: frameLeft(), width: screen.width, height: frame.height / scale, transform: [{ scale }] }];
}

const s = StyleSheet.create({
  glass: { backgroundColor: colors.ground },
  app: { overflow: 'hidden', backgroundColor: colors.white, transformOrigin: 'top left' },
});
