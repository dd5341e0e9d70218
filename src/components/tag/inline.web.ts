import type { ViewStyle } from 'react-native';

export const inline = { verticalAlign: 'middle' } as ViewStyle;
