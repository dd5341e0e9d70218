import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

interface AmountCardProps {
  /** In yuan. */
  amount: string;
  isChosen: boolean;
  isOnce?: boolean;
  onPress: () => void;
}

/** An amount that can be chosen. */
export const AmountCard = ({ amount, isChosen, isOnce, onPress }: AmountCardProps) => (
  <Tap role="radio" aria-checked={isChosen} onPress={onPress} style={[s.card, isChosen && s.chosen]}>
    <Txt size={16} weight={500} color={isChosen ? colors.accent : colors.ink}>
      {amount}元
    </Txt>
    {isChosen && <Img src="images/activity_package_bg.png" width={24} height={18} style={s.mark} />}
    {isOnce && (
      <View style={s.tag}>
        <Img src="images/activity_card_top_bg.png" width={46} height={17} style={s.ground} />
        <Txt size={10} color={colors.white}>
          仅一次
        </Txt>
      </View>
    )}
  </Tap>
);

const s = sheet({
  card: {
    width: 99,
    height: 52,
    borderRadius: 12,
    borderWidth: 0.8,
    borderColor: colors.off,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosen: { borderWidth: 1.2, borderColor: colors.accent, backgroundColor: colors.blush },
  mark: { position: 'absolute', right: -1, bottom: -1, borderBottomRightRadius: 12, backgroundColor: 'transparent' },
  tag: {
    position: 'absolute',
    top: -8,
    right: -1,
    width: 46,
    height: 17,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ground: { position: 'absolute', backgroundColor: 'transparent' },
});
