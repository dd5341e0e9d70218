import { StyleSheet, Switch, type SwitchProps } from 'react-native';
import { colors } from '#/base/theme';

interface ToggleProps extends Omit<SwitchProps, 'thumbColor'> {
  'aria-label': string;
}

/** Something that is on or off, in the middle of its row. */
export const Toggle = ({ style, ...props }: ToggleProps) => (
  <Switch trackColor={{ true: colors.accent, false: colors.off }} {...THUMB} {...props} style={[s.switch, style]} />
);

/** Browsers have a colour of their own for one that is on. */
const THUMB = { thumbColor: colors.white, activeThumbColor: colors.white };

/** An iPhone's would stand at the top. */
const s = StyleSheet.create({ switch: { alignSelf: 'center' } });
