import { NativeModules } from 'react-native';
import type { Place } from './location';

/** What the app needs of Android, and no library offers: modules/phone. */
interface Android {
  /** Shows a notice as long as the app goes on in the background. */
  keepRunning(title: string, text: string): void;
  rest(): void;
  /** Rooms are heard as music is, and as a call by whoever speaks there. */
  setInRoom(isInRoom: boolean, isSpeaking: boolean): void;
  findPlace(): Promise<Place>;
  /** Its calls don't ring, or its user telephones. Android leaves it to apps what else is heard. */
  isMuted(): boolean;
  /** Nor does it vibrate. */
  isSilent(): boolean;
}

export const android: Android = NativeModules.MorvaPhone;
