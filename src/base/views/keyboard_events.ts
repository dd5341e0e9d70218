import type { KeyboardMetrics } from 'react-native';
import { pointSize } from '#/base/frame_size';

/** An iPhone tells of its keyboard before it moves. */
export const SHOW = 'keyboardWillShow';
export const HIDE = 'keyboardWillHide';
export const heightOf = ({ height }: KeyboardMetrics) => height / pointSize();
