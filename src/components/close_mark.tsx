import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';

interface CloseMarkProps {
  /** On the white of a card unless this says otherwise: on a picture, or outside of the card, on the dimmed page. */
  on?: 'picture' | 'page';
}

/** What is tapped to close a dialog. */
export const CloseMark = ({ on }: CloseMarkProps) => (
  <View style={[s.mark, on === 'page' && s.ring]}>
    <Icon name="x-bold" size={on === 'page' ? 14 : 16} color={on ? colors.white : colors.faint} />
  </View>
);

const s = sheet({
  mark: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center' },
  ring: { borderRadius: 16, borderWidth: 1.5, borderColor: colors.white, backgroundColor: colors.glass },
});
