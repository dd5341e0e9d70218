import { setAudioModeAsync } from 'expo-audio';
import { Logger } from '#/base/logger';

/** `mic`: he speaks in a room. */
type Use = 'room' | 'mic' | 'recording' | 'voice';

/**
 * An iPhone has one sound session, which is arranged for all that goes on now. Whatever the user wants to hear is heard
 * although his phone is muted; the app's own sounds are not. While it allows to record, headphones sound like a telephone.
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

void arrange(); // as phones begin, the first sound of the app would end the user's music

/** Longer than others take to arrange it on threads of their own. */
const MOMENT = 500;

/**
 * Films and web pages take it for themselves, and the microphone away from whoever speaks in a room. Afterwards a muted
 * phone would sound aloud.
 */
export function takeSoundBack() {
  setTimeout(arrange, MOMENT);
}
