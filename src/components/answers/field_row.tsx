import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NO_PROFESSION } from '#/model/profile';

/** Rows on a white card, with a title above it. */
export function FieldGroup({ title, hint, children }: { title: string; hint?: string; children: ReactNode }) {
  return (
    <View style={s.group}>
      <Txt size={18} weight={600} color={colors.ink}>
        {title}
      </Txt>
      {!!hint && (
        <Txt size={12} color={colors.faint} style={s.hint}>
          {hint}
        </Txt>
      )}
      <FieldCard>{children}</FieldCard>
    </View>
  );
}

export const FieldCard = ({ children }: { children: ReactNode }) => <View style={s.card}>{children}</View>;

interface FieldRowProps {
  title: string;
  value: string;
  placeholder?: string;
  onPress: () => void;
}

/** A question and its answer, with a red dot while there is none. */
export function FieldRow({ title, value, placeholder = '未填写', onPress }: FieldRowProps) {
  const isMissing = UNFILLED.includes(value);
  return (
    <Tap role="button" aria-label={title} onPress={onPress} style={s.row}>
      <Txt size={16} color={colors.ink}>
        {title}
      </Txt>
      <View style={s.value}>
        {isMissing && <View style={s.dot} />}
        <Txt size={14} color={isMissing ? colors.faint : colors.muted} lines={1} style={s.words}>
          {isMissing ? placeholder : value}
        </Txt>
        <Img src="images/setup_forward.png" width={16} height={16} />
      </View>
    </Tap>
  );
}

const UNFILLED = ['', '0cm', '0', NO_PROFESSION, '未知', '未填写'];

const s = sheet({
  group: { marginTop: 26, marginHorizontal: 16 },
  hint: { marginTop: 5 },
  card: {
    marginTop: 12,
    paddingVertical: 6,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  row: { flexDirection: 'row', alignItems: 'center', height: 49, paddingLeft: 16, paddingRight: 12 },
  value: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', marginLeft: 20 },
  dot: { width: 8, height: 8, marginRight: 6, borderRadius: 4, backgroundColor: colors.accent },
  words: { flexShrink: 1, marginRight: 4 },
});
