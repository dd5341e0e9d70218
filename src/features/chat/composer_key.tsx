import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';

interface ComposerKeyProps {
  name: IconName;
  label: string;
  color?: string;
  onPress: () => void;
}

/** An icon beside the text field or in the row below it. */
export const ComposerKey = ({ name, label, color = colors.muted, onPress }: ComposerKeyProps) => (
  <Tap guard="own" role="button" aria-label={label} onPress={onPress} style={s.key}>
    <Icon name={name} size={26} color={color} />
  </Tap>
);

const s = sheet({
  key: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
});
