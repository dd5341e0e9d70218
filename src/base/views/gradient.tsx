import { Platform, View, type ViewProps } from 'react-native';

interface GradientProps extends ViewProps {
  /** From the first to the last, evenly spread. */
  colors: readonly string[];
  direction?: 'right' | 'down' | 'diagonal';
}

const TOWARDS = { right: 'to right', down: 'to bottom', diagonal: 'to bottom right' };
/** The style key that takes a CSS gradient. */
export const gradientKey = Platform.OS === 'web' ? 'backgroundImage' : 'experimental_backgroundImage';

export function Gradient({ colors, direction = 'right', style, ...rest }: GradientProps) {
  const picture = colors.length > 0 && {
    [gradientKey]: `linear-gradient(${TOWARDS[direction]}, ${colors.join(', ')})`,
  };
  return <View {...rest} style={[picture, style]} />;
}
