import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

interface GiftTileProps {
  gift: { icon?: string; name?: string; price?: number };
  isChosen: boolean;
  onPress: () => void;
  /** What is said of it in its corners. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** One of several gifts of which the user chooses one. */
export const GiftTile = ({ gift, isChosen, onPress, children, style }: GiftTileProps) => (
  <Tap sinks role="radio" aria-checked={isChosen} onPress={onPress} style={[s.gift, isChosen && s.chosen, style]}>
    <Img src={gift.icon} width={56} height={56} fit="contain" style={s.clear} />
    <Txt size={12} color={colors.ink} lines={1}>
      {gift.name}
    </Txt>
    <Txt size={12} color={colors.faint} lines={1}>
      {`${gift.price ?? ''}钻`}
    </Txt>
    {children}
  </Tap>
);

const s = sheet({
  gift: {
    width: 80,
    height: 116,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: colors.line,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    backgroundColor: colors.card,
  },
  chosen: { borderColor: colors.accent, backgroundColor: colors.blush },
  clear: { backgroundColor: 'transparent' },
});
