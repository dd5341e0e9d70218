import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { type Acting, ActWords } from '#/components/act_words';

interface ComposerKeyProps extends Acting {
  name: IconName;
  label: string;
  color?: string;
  onPress: () => void;
}

/** An icon beside the text field or in the row below it. */
export const ComposerKey = ({ name, label, color = colors.muted, onPress, ...acting }: ComposerKeyProps) => (
  <Tap guard="own" role="button" aria-label={label} onPress={onPress} style={s.key}>
    <ActWords {...acting} color={color}>
      <Icon name={name} size={26} color={color} />
    </ActWords>
  </Tap>
);

const s = sheet({
  key: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
});
