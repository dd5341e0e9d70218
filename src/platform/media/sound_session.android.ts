import { setAudioModeAsync } from 'expo-audio';
import { Logger } from '#/base/logger';
import { android } from '#/platform/device/android';
import { keepRunning, rest } from '#/platform/device/running';

/** A room goes on in the background, and comes from headphones where there are some. */
export async function setSoundForRoom(inRoom: boolean) {
  if (inRoom) keepRunning('room');
  else rest('room');
  // Leads all sound to the loudspeaker.
  await setAudioModeAsync({
    playsInSilentMode: true,
    shouldPlayInBackground: inRoom,
    interruptionMode: 'mixWithOthers',
  }).catch((error) => Logger.warning(`The sound stays as it was: ${error}`));
  android.setInRoom(inRoom);
}

/** Android records without another word. */
export const setSoundForRecording = async (_isRecording: boolean) => {};
