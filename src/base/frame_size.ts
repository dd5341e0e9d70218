import { Dimensions } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';

/**
 * The part of the glass that the app has: on a phone, all of it, with the heights of the bars at its ends. `AppFrame`
 * follows as they change.
 */
export function frameSize() {
  const { width, height } = initialWindowMetrics?.frame ?? Dimensions.get('window');
  const { top, bottom } = initialWindowMetrics?.insets ?? { top: 0, bottom: 0 };
  return { width, height, top, bottom };
}

/** Where the frame begins, in the window's points. */
export const frameLeft = () => 0;
export const frameTop = () => 0;
