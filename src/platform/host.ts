import { Platform } from 'react-native';

export type Host = 'android' | 'ios';

/** The system that the app runs on, for the few ways of login and payment that differ. */
export const hostPlatform = (): Host => (Platform.OS === 'ios' ? 'ios' : 'android');
