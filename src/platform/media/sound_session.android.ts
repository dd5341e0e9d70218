import { setAudioModeAsync } from 'expo-audio';
import { Logger } from '#/base/logger';
import { android } from '#/platform/device/android';
import { keepRunning, rest } from '#/platform/device/running';

const uses = new Set<'room' | 'mic'>();

/** Only rooms need this on Android. They continue in the background. */
export async function setSoundFor(use: 'room' | 'mic' | 'recording' | 'voice', lasts: boolean) {
  if (use !== 'room' && use !== 'mic') return;
  if (lasts) uses.add(use);
  else uses.delete(use);
  if (use === 'room') {
    if (lasts) keepRunning('room');
    else rest('room');
    // Plays all sound from the loudspeaker.
    await setAudioModeAsync({
      playsInSilentMode: true,
      shouldPlayInBackground: lasts,
      interruptionMode: 'mixWithOthers',
    }).catch((error) => Logger.warning(`The sound stays as it was: ${error}`));
  }
  tell();
}

const tell = () => android.setInRoom(uses.has('room'), uses.has('mic'));

/** Call this after web pages: while one has the sound, Android reports no telephone calls to the room. */
export function takeSoundBack() {
  if (uses.has('room')) tell();
}
