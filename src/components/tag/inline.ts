import type { ViewStyle } from 'react-native';
import { w } from '#/base/screen';

/** Centres a view within its line of text. Phones place it on the baseline. */
export const inline: ViewStyle = { transform: [{ translateY: w(3) }] };
