import type { KeyboardMetrics } from 'react-native';
import { pointSize } from '#/base/frame_size';

/** iPhones send these events before the keyboard moves. */
export const SHOW = 'keyboardWillShow';
export const HIDE = 'keyboardWillHide';
export const heightOf = ({ height }: KeyboardMetrics) => height / pointSize();
