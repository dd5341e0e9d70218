import { NativeModules } from 'react-native';
import type { Place } from './location';

/** What the app needs of Android, and no library offers: modules/phone. */
interface Android {
  /** Shows a notice as long as the app goes on in the background. */
  keepRunning(title: string, text: string): void;
  rest(): void;
  /** Rooms are heard from headphones, or from the loudspeaker where there are none. */
  setInRoom(isInRoom: boolean): void;
  findPlace(): Promise<Place>;
}

export const android: Android = NativeModules.MorvaPhone;
