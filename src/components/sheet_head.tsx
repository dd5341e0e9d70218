import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

interface SheetHeadProps {
  title: string;
  /** A line below the title. */
  note?: string;
  /** Of the cross at the right. Without it there is none: a tap beside the sheet closes it. */
  onClose?: () => void;
  /** At the left: the way back. */
  before?: ReactNode;
  /** At the right, in place of the cross. */
  action?: ReactNode;
}

/** The head of every sheet that has a title: in the middle, with what closes the sheet at the right. */
export const SheetHead = ({ title, note, before, action, onClose }: SheetHeadProps) => (
  <View style={[s.head, !!(before || action || onClose) && s.sided]}>
    <Txt size={18} weight={600} color={colors.ink} lines={1}>
      {title}
    </Txt>
    {!!note && (
      <Txt size={12} color={colors.muted} style={s.note}>
        {note}
      </Txt>
    )}
    <View style={[s.side, s.before]}>{before}</View>
    <View style={[s.side, s.action]}>
      {onClose && (
        <Tap guard role="button" aria-label="关闭" onPress={onClose} style={s.close}>
          <Icon name="x-bold" size={16} color={colors.faint} />
        </Tap>
      )}
      {action}
    </View>
  </View>
);

const s = sheet({
  head: { minHeight: 56, paddingVertical: 14, paddingHorizontal: 16, gap: 4, alignItems: 'center' },
  sided: { paddingHorizontal: 44 },
  /** Below what stands beside the title. */
  note: { marginHorizontal: -28, textAlign: 'center' },
  side: { position: 'absolute', top: 0, height: 56, justifyContent: 'center' },
  before: { left: 0 },
  action: { right: 0 },
  close: { width: 56, height: 56, alignItems: 'center', justifyContent: 'center' },
});
