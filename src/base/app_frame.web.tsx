import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { frameLeft } from '#/base/frame_size';
import { dragWithMouse } from '#/base/mouse_drag';
import { screen } from '#/base/screen';
import { colors, shadows } from '#/base/theme';

// Otherwise a browser takes a swipe to the right for "back", and one down for "reload".
document.documentElement.style.overscrollBehavior = 'none';
dragWithMouse();

// Linux has none of the system's fonts before this one. Digits would stand out from the Chinese words around them.
const inTheMiddle = { ascentOverride: '109%', descentOverride: '35%' }; // of a line
for (const [weight, name] of Object.entries({ 400: 'Regular', 700: 'Bold' })) {
  document.fonts?.add(new FontFace('Helvetica', `local(NotoSansCJKsc-${name})`, { weight, ...inTheMiddle }));
}

/** What the app is drawn in: a phone's whole window, or a phone-sized frame in the middle of a desktop's. */
export function AppFrame({ children }: { children: ReactNode }) {
  if (frameLeft() === 0) return <View style={[StyleSheet.absoluteFill, s.app]}>{children}</View>;
  return (
    <View style={[StyleSheet.absoluteFill, s.desk]}>
      <View style={[s.app, s.phone]}>{children}</View>
    </View>
  );
}

/** What is only hidden, a browser scrolls to show a field that has the focus. */
const clip = 'clip' as 'hidden';

const s = StyleSheet.create({
  app: { overflow: clip, backgroundColor: colors.white },
  desk: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.ground },
  phone: {
    width: screen.width,
    height: screen.height,
    borderRadius: 40,
    boxShadow: `0 0 0 1px ${colors.line}, ${shadows.float}`,
  },
});
