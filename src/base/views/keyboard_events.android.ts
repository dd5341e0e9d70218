import type { KeyboardMetrics } from 'react-native';
import { screen } from '#/base/screen';

export const SHOW = 'keyboardDidShow';
export const HIDE = 'keyboardDidHide';
/** Android leaves out what covers its navigation bar. */
export const heightOf = ({ height }: KeyboardMetrics) => height + screen.bottom;
