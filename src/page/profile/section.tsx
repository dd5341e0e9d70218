/*
 * Lays out a block with a title on the left, an optional extra and arrow on the right, and its
 * content below. `onPress` alone decides whether the block acts as a button: without it the tap is
 * disabled, and role, label and arrow are left out. A plain string as `more` gets the faint text
 * style, while an element is drawn as it is.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

interface SectionProps {
  /**
   * Also read out as the name of the button when the section can be tapped.
   */
  title: string;
  /** Stands at the right of the title, before the arrow. */
  more?: ReactNode;
  onPress?: () => void;
  /**
   * Lies inside the tappable area, so a tap on the content counts for the section too.
   */
  children?: ReactNode;
}

/** A titled part of the first tab. With `onPress` all of it can be tapped. */
export const Section = ({ title, more, onPress, children }: SectionProps) => (
  <Tap role={onPress && 'button'} aria-label={onPress && title} disabled={!onPress} onPress={onPress} style={s.section}>
    <View style={s.head}>
      <Txt size={18} weight={600} color={colors.ink}>
        {title}
      </Txt>
      <View style={s.more}>
        {typeof more === 'string' ? (
          <Txt size={14} color={colors.faint}>
            {more}
          </Txt>
        ) : (
          more
        )}
        {onPress && <Icon name="caret-right-bold" size={12} color={colors.faint} />}
      </View>
    </View>
    {children}
  </Tap>
);

const s = sheet({
  section: { paddingHorizontal: 16, paddingVertical: 12, gap: 12 },
  head: { minHeight: 28, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  more: { flexDirection: 'row', alignItems: 'center', gap: 5 },
});
