import type { GestureResponderEvent } from 'react-native';

/** Whether a finger that moves down scrolls what it touches. A phone's scroll views take such a finger themselves. */
export const scrollsUnder = (_event: GestureResponderEvent) => false;
