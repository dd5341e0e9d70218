import { NativeModules } from 'react-native';
import type { Place } from './location';

/** Functions of Android that no library offers. They are in modules/phone. */
interface Android {
  /** Keeps the app running in the background, with a notification in the status bar. */
  keepRunning(title: string, text: string): void;
  rest(): void;
  /** Plays the room as music, or as a call while the user speaks in it. */
  setInRoom(isInRoom: boolean, isSpeaking: boolean): void;
  findPlace(): Promise<Place>;
  /** True if the phone doesn't ring, or during a telephone call. Other sounds of the app must check this. */
  isMuted(): boolean;
  /** True if the phone doesn't vibrate either. */
  isSilent(): boolean;
}

export const android: Android = NativeModules.MorvaPhone;
