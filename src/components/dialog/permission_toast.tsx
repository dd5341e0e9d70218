import { View } from 'react-native';
import { h, screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Txt } from '#/base/views/txt';

/** Says near the upper edge why the app is about to ask for a permission. For `showToastWidget`. */
export function PermissionToast({ title, content }: { title: string; content: string }) {
  return (
    <View style={[s.card, { marginTop: Math.max(h(34), screen.top + w(8)) }]}>
      <Txt size={14} weight={600} color={colors.ink} lines={2}>
        {title}
      </Txt>
      <Txt size={12} color={colors.muted} lines={5} style={s.content}>
        {content}
      </Txt>
    </View>
  );
}

const s = sheet({
  card: {
    marginHorizontal: 16,
    padding: 16,
    gap: 8,
    borderRadius: 12,
    borderWidth: 0.5,
    borderColor: colors.white,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  content: { lineHeight: 18 },
});
