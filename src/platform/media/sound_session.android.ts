import { setAudioModeAsync } from 'expo-audio';
import { Logger } from '#/base/logger';
import { android } from '#/platform/device/android';
import { keepRunning, rest } from '#/platform/device/running';

/** A room goes on in the background, and comes from headphones where there are some. All else needs no word. */
export async function setSoundFor(use: 'room' | 'recording' | 'voice', lasts: boolean) {
  if (use !== 'room') return;
  if (lasts) keepRunning('room');
  else rest('room');
  // Leads all sound to the loudspeaker.
  await setAudioModeAsync({
    playsInSilentMode: true,
    shouldPlayInBackground: lasts,
    interruptionMode: 'mixWithOthers',
  }).catch((error) => Logger.warning(`The sound stays as it was: ${error}`));
  android.setInRoom(lasts);
}

/** Nobody takes it away. */
export const takeSoundBack = () => {};
