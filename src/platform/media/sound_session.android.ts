import { setAudioModeAsync } from 'expo-audio';
import { Logger } from '#/base/logger';
import { android } from '#/platform/device/android';
import { keepRunning, rest } from '#/platform/device/running';

const uses = new Set<'room' | 'mic'>();

/** A room goes on in the background. To record a voice or to hear one needs no word. */
export async function setSoundFor(use: 'room' | 'mic' | 'recording' | 'voice', lasts: boolean) {
  if (use !== 'room' && use !== 'mic') return;
  if (lasts) uses.add(use);
  else uses.delete(use);
  if (use === 'room') {
    if (lasts) keepRunning('room');
    else rest('room');
    // Leads all sound to the loudspeaker.
    await setAudioModeAsync({
      playsInSilentMode: true,
      shouldPlayInBackground: lasts,
      interruptionMode: 'mixWithOthers',
    }).catch((error) => Logger.warning(`The sound stays as it was: ${error}`));
  }
  tell();
}

const tell = () => android.setInRoom(uses.has('room'), uses.has('mic'));

/** A web page with a song takes all sound for good, and the room would hear of no telephone call any more. */
export function takeSoundBack() {
  if (uses.has('room')) tell();
}
