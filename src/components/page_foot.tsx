import type { ReactNode } from 'react';
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';

/** Buttons below a page that scrolls. It ends above them, so they cover nothing, and fades out where it goes on. */
export const PageFoot = ({ ground = colors.card, children }: { ground?: string; children: ReactNode }) => (
  <View style={[s.foot, { backgroundColor: ground }]}>
    <Gradient colors={[`${ground}00`, ground]} direction="down" style={s.edge} />
    {children}
  </View>
);

const s = sheet({
  foot: {
    paddingTop: 4,
    paddingHorizontal: 24,
    paddingBottom: Math.max(14, screen.bottom / w(1)),
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 14,
  },
  edge: { position: 'absolute', left: 0, right: 0, top: -24, height: 24, pointerEvents: 'none' },
});
