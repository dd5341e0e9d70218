import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap, type TapProps } from '#/base/views/tap';
import { type Acting, ActWords } from '#/components/act_words';

interface ComposerKeyProps extends Acting, Pick<TapProps, 'weighs'> {
  name: IconName;
  label: string;
  color?: string;
  onPress: () => void;
}

/** An icon beside the text field or in the row below it. */
export const ComposerKey = ({ name, label, color = colors.muted, weighs, onPress, ...acting }: ComposerKeyProps) => (
  <Tap guard="own" weighs={weighs} role="button" aria-label={label} onPress={onPress} style={s.key}>
    <ActWords {...acting} color={color}>
      <Icon name={name} size={26} color={color} />
    </ActWords>
  </Tap>
);

const s = sheet({
  key: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
});
