import { setAudioModeAsync } from 'expo-audio';
import { Logger } from '#/base/logger';

/** In a room everybody is heard from the loudspeaker: with an open microphone iOS would choose the earpiece. */
export async function setSoundForRoom(inRoom: boolean) {
  await setAudioModeAsync({
    allowsRecording: inRoom,
    playsInSilentMode: true,
    shouldPlayInBackground: inRoom,
    shouldRouteThroughEarpiece: false,
    interruptionMode: 'mixWithOthers',
  }).catch((error) => Logger.warning(`The sound stays as it was: ${error}`));
}

/** Before a voice is recorded, and after it: or iOS would play through the earpiece. */
export const setSoundForRecording = (isRecording: boolean) =>
  setAudioModeAsync(isRecording ? { allowsRecording: true, playsInSilentMode: true } : { allowsRecording: false });
