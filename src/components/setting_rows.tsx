import type { ReactNode } from 'react';
import { type TextStyle, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Toggle } from '#/base/views/toggle';
import { Txt } from '#/base/views/txt';

/** Rows that belong together, on a card of their own. */
export const SettingCard = ({ title, children }: { title?: string; children: ReactNode }) => (
  <View>
    {title && (
      <Txt size={14} color={colors.faint} style={s.heading}>
        {title}
      </Txt>
    )}
    <View style={s.card}>{children}</View>
  </View>
);

interface RowProps {
  title: string;
  /** A second, smaller line. */
  hint?: string;
  /** A picture of the app's, 16 by 16. */
  icon?: string;
  /** Without a line below it. */
  isLast?: boolean;
}

interface LinkProps extends RowProps {
  /** Stands before the arrow. */
  value?: ReactNode;
  onPress: () => void;
}

/** A row that opens something. */
export const LinkRow = ({ value, onPress, ...row }: LinkProps) => (
  <Tap role="button" guard aria-label={row.title} onPress={onPress} style={s.row}>
    <Content {...row}>
      {typeof value === 'string' ? (
        <Txt size={14} color={colors.faint} lines={1}>
          {value}
        </Txt>
      ) : (
        value
      )}
      <Icon name="caret-right-bold" size={13} color={colors.faint} />
    </Content>
  </Tap>
);

interface SwitchProps extends RowProps {
  /** Undefined until it is known: the row has no switch yet. */
  value: boolean | undefined;
  onChange: (value: boolean) => void;
}

export const SwitchRow = ({ value, onChange, ...row }: SwitchProps) => (
  <View style={s.row}>
    <Content {...row}>
      {value === undefined ? (
        <Txt color={colors.faint}>…</Txt>
      ) : (
        <Toggle aria-label={row.title} value={value} onValueChange={onChange} />
      )}
    </Content>
  </View>
);

const Content = ({ title, hint, icon, isLast, children }: RowProps & { children: ReactNode }) => (
  <View style={[s.content, !isLast && s.parted]}>
    {icon && <Img src={icon} width={16} height={16} style={s.icon} />}
    <View style={s.words}>
      <Txt size={16} color={colors.ink} lines={1}>
        {title}
      </Txt>
      {hint && (
        <Txt size={12} color={colors.faint} lineBreakStrategyIOS="push-out" style={s.hint}>
          {hint}
        </Txt>
      )}
    </View>
    {children}
  </View>
);

const s = sheet({
  card: { marginHorizontal: 16, borderRadius: 16, overflow: 'hidden', backgroundColor: colors.card },
  row: { paddingLeft: 16 },
  content: { minHeight: 52, paddingRight: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  parted: { borderBottomWidth: 0.5, borderColor: colors.line },
  icon: { backgroundColor: 'transparent' },
  words: { flex: 1, paddingVertical: 10 },
  hint: { marginTop: 4, lineHeight: 17, textWrap: 'pretty' } as TextStyle,
  heading: { marginTop: 8, marginBottom: 8, marginHorizontal: 32 },
});
