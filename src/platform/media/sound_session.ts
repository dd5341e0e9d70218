import { setAudioModeAsync } from 'expo-audio';
import { Logger } from '#/base/logger';

/** `mic`: the user speaks in a room. */
type Use = 'room' | 'mic' | 'recording' | 'voice';

/**
 * What the app's one audio session on iPhones is used for now. Sounds that the user has started also play on a muted phone.
 * While recording is allowed, Bluetooth headphones have telephone quality.
 */
const uses = new Set<Use>();

export async function setSoundFor(use: Use, lasts: boolean) {
  if (lasts) uses.add(use);
  else uses.delete(use);
  await arrange();
}

const arrange = () =>
  setAudioModeAsync({
    allowsRecording: uses.has('mic') || uses.has('recording'),
    playsInSilentMode: uses.size > 0,
    shouldPlayInBackground: uses.has('room'),
    shouldRouteThroughEarpiece: false, // but from headphones, where there are some
    interruptionMode: 'mixWithOthers',
  }).catch((error) => Logger.warning(`The sound stays as it was: ${error}`));

void arrange(); // by default, the app's first sound would stop the music of other apps

/** Longer than web views take to change the session. */
const MOMENT = 500;

/** Call this after films and web pages: they change the session, which also cuts off the microphone in a room. */
export function takeSoundBack() {
  setTimeout(arrange, MOMENT);
}
