import type { ViewStyle } from 'react-native';
import { w } from '#/base/screen';

/** Puts a view in the middle of its line of text. Phones let it stand on the line. */
export const inline: ViewStyle = { transform: [{ translateY: w(3) }] };
