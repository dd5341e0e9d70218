import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';

/** A red dot on an entry with something new; `top` and `right` are design units. */
export const NewsDot = ({ top, right }: { top: number; right: number }) => (
  <View style={[s.dot, { top: w(top), right: w(right) }]} />
);

const s = sheet({
  dot: {
    position: 'absolute',
    width: 8,
    height: 8,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: colors.white,
    backgroundColor: colors.accent,
  },
});
