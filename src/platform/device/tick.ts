import { ImpactFeedbackStyle, impactAsync } from 'expo-haptics';

/** A tick that the finger feels. For longer vibrations there is React Native's `Vibration`. */
export const tick = () => void impactAsync(ImpactFeedbackStyle.Light).catch(() => {});
