import type { ReactNode } from 'react';
import { View } from 'react-native';
import { h, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Txt } from '#/base/views/txt';

/** A step of a report over the lower half of a room. */
export function ReportPanel({ children }: { children: ReactNode }) {
  const keyboard = useKeyboardHeight();
  return (
    <View style={[s.panel, { height: h(440) + (keyboard && w(80)) }]}>
      <Txt size={16} weight={600} color={colors.ink} style={s.title}>
        举报中心
      </Txt>
      {children}
    </View>
  );
}

const s = sheet({
  panel: {
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.ground,
    boxShadow: shadows.float,
  },
  title: { paddingTop: 16, paddingBottom: 4, textAlign: 'center' },
});
