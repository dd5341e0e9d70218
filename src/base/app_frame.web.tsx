import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { frameLeft, frameSize, pointSize } from '#/base/frame_size';
import { dragWithMouse } from '#/base/mouse_drag';
import { screen } from '#/base/screen';
import { colors, shadows } from '#/base/theme';

// Otherwise a browser takes a swipe to the right for "back", and one down for "reload".
document.documentElement.style.overscrollBehavior = 'none';
// A mouse that drags would select all pictures on its way. Text fields keep their own selection.
document.documentElement.style.webkitUserSelect = 'none';
dragWithMouse();

// Linux has none of the system's fonts before this one. Digits would stand out from the Chinese words around them.
const inTheMiddle = { ascentOverride: '109%', descentOverride: '35%' }; // of a line
for (const [weight, name] of Object.entries({ 400: 'Regular', 700: 'Bold' })) {
  document.fonts?.add(new FontFace('Helvetica', `local(NotoSansCJKsc-${name})`, { weight, ...inTheMiddle }));
}

/**
 * What the app is drawn in: a phone's whole window, or a phone-sized frame in the middle of a desktop's. All lengths are
 * scaled to its first width: where that changes, the whole app grows or shrinks.
 */
export function AppFrame({ children }: { children: ReactNode }) {
  const [frame, setFrame] = useState(place);
  useEffect(() => {
    const follow = () => {
      Object.assign(screen, frameSize());
      setFrame(place());
    };
    window.addEventListener('resize', follow);
    return () => window.removeEventListener('resize', follow);
  }, []);
  return (
    <View style={[StyleSheet.absoluteFill, s.desk]}>
      <View style={[s.app, frame]}>{children}</View>
    </View>
  );
}

function place() {
  const scale = pointSize();
  if (scale === 1 && !frameLeft()) return StyleSheet.absoluteFill;
  const { width, height } = frameSize();
  return [{ width, height, transform: [{ scale }] }, frameLeft() > 0 && s.phone];
}

/** What is only hidden, a browser scrolls to show a field that has the focus. */
const clip = 'clip' as 'hidden';

const s = StyleSheet.create({
  app: { overflow: clip, flexShrink: 0, backgroundColor: colors.white },
  desk: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.ground },
  phone: { borderRadius: 40, boxShadow: `0 0 0 1px ${colors.line}, ${shadows.float}` },
});
