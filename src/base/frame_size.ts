import { Dimensions } from 'react-native';

/** The part of the glass that the app has: on a phone, all of it. */
export function frameSize() {
  const { width, height } = Dimensions.get('window');
  return { width, height, top: 0, bottom: 0 };
}
