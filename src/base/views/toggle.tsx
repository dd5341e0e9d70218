import { Switch, type SwitchProps } from 'react-native';
import { colors } from '#/base/theme';

interface ToggleProps extends Omit<SwitchProps, 'thumbColor'> {
  'aria-label': string;
}

/** Something that is on or off. */
export const Toggle = (props: ToggleProps) => (
  <Switch trackColor={{ true: colors.accent, false: colors.off }} {...THUMB} {...props} />
);

/** Browsers have a colour of their own for one that is on. */
const THUMB = { thumbColor: colors.white, activeThumbColor: colors.white };
