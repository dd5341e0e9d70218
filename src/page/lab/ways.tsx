import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** A page of names to tap, under what `children` show. */
export const Ways = ({ ways, children }: { ways: Record<string, () => unknown>; children?: ReactNode }) => (
  <ScrollView style={s.page} contentContainerStyle={s.content}>
    {children}
    {Object.entries(ways).map(([name, go]) => (
      <Tap key={name} sinks style={s.way} onPress={() => void go()}>
        <Txt size={16} color={colors.ink}>
          {name}
        </Txt>
      </Tap>
    ))}
  </ScrollView>
);

export const IconButton = ({ icon, name, onPress }: { icon: IconName; name: string; onPress: () => void }) => (
  <Tap sinks style={s.button} onPress={onPress} accessibilityLabel={name}>
    <Icon name={icon} size={22} color={colors.accent} />
    <Txt size={12} color={colors.muted}>
      {name}
    </Txt>
  </Tap>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  content: { padding: 20, paddingTop: 60, gap: 10 },
  way: {
    height: 52,
    paddingHorizontal: 18,
    borderRadius: 16,
    justifyContent: 'center',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  button: { alignItems: 'center', gap: 4, paddingVertical: 12, paddingHorizontal: 10 },
});
