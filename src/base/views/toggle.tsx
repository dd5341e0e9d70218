import { StyleSheet, Switch, type SwitchProps } from 'react-native';
import { colors } from '#/base/theme';

interface ToggleProps extends Omit<SwitchProps, 'thumbColor'> {
  'aria-label': string;
}

/** Something that is on or off, in the middle of its row. */
export const Toggle = ({ style, ...props }: ToggleProps) => (
  <Switch trackColor={{ true: colors.accent, false: colors.off }} {...THUMB} {...props} style={[s.switch, style]} />
);

/** Browsers have a separate colour for the thumb of a switch that is on. */
const THUMB = { thumbColor: colors.white, activeThumbColor: colors.white };

/** On iPhones a switch would stand at the top of its row. */
const s = StyleSheet.create({ switch: { alignSelf: 'center' } });
