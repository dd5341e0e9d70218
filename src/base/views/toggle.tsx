import { Switch, type SwitchProps } from 'react-native';
import { colors } from '#/base/theme';

interface ToggleProps extends Omit<SwitchProps, 'thumbColor'> {
  'aria-label': string;
}

/** Something that is on or off. */
export const Toggle = (props: ToggleProps) => (
  <Switch trackColor={{ true: colors.accent, false: '#dcd8e3' }} {...THUMB} {...props} />
);

/** Browsers have a colour of their own for one that is on. */
const THUMB = { thumbColor: '#ffffff', activeThumbColor: '#ffffff' };
