import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Toggle } from '#/base/views/toggle';
import { Txt } from '#/base/views/txt';

/** Rows that belong together, on a card of their own. */
export const SettingCard = ({ children }: { children: ReactNode }) => <View style={s.card}>{children}</View>;

interface LinkProps {
  title: string;
  onPress: () => void;
  /** A line parts it from the next row. */
  isLast?: boolean;
}

/** A row that leads on. */
export const LinkRow = ({ title, onPress, isLast }: LinkProps) => (
  <Tap role="button" guard onPress={onPress} style={s.row}>
    <View style={[s.content, !isLast && s.parted]}>
      <Txt size={15} color={colors.ink} style={s.title}>
        {title}
      </Txt>
      <Icon name="caret-right-bold" size={13} color={colors.pale} />
    </View>
  </Tap>
);

interface SwitchProps {
  title: string;
  value: boolean;
  onChange: (value: boolean) => void;
  isLast?: boolean;
}

export const SwitchRow = ({ title, value, onChange, isLast }: SwitchProps) => (
  <View style={s.row}>
    <View style={[s.content, !isLast && s.parted]}>
      <Txt size={15} color={colors.ink} style={s.title}>
        {title}
      </Txt>
      <Toggle aria-label={title} value={value} onValueChange={onChange} />
    </View>
  </View>
);

const s = sheet({
  card: { marginHorizontal: 12, borderRadius: 14, overflow: 'hidden', backgroundColor: colors.paper },
  row: { paddingLeft: 16 },
  content: { minHeight: 52, paddingRight: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  parted: { borderBottomWidth: 0.5, borderColor: colors.line },
  title: { flex: 1 },
});
