import type { KeyboardMetrics } from 'react-native';
import { pointSize } from '#/base/frame_size';
import { screen } from '#/base/screen';

export const SHOW = 'keyboardDidShow';
export const HIDE = 'keyboardDidHide';
/** Android leaves out what covers its navigation bar. */
export const heightOf = ({ height }: KeyboardMetrics) => height / pointSize() + screen.bottom;
