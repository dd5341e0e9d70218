import { createAudioPlayer } from 'expo-audio';
import { keepAwake } from '#/platform/device/awake';
import { setSoundFor } from './sound_session';

export interface SoundOptions {
  loop?: boolean;
  /** A voice message that the user has started. It also plays on a muted iPhone. */
  isVoice?: boolean;
  /** Position and length in milliseconds. */
  onProgress?: (position: number, duration: number) => void;
  /** The sound has ended by itself. */
  onEnd?: () => void;
  onFail?: (error: Error) => void;
}

/** A sound being played. Several can play at once. */
export interface Sound {
  stop(): void;
}

/** Plays an asset or what is at an address, such as `files.address(path)`. */
export function playSound(source: number | string, options: SoundOptions = {}): Sound {
  const { loop, isVoice, onProgress, onEnd, onFail } = options;
  // Otherwise the end of any sound would silence the room on iPhones.
  const player = createAudioPlayer(source, { updateInterval: 50, keepAudioSessionActive: true });
  let isOver = false;
  const stop = () => {
    if (isOver) return; // a released player takes no more calls
    isOver = true;
    player.removeAllListeners('playbackStatusUpdate');
    player.pause();
    player.remove();
    player.release();
    if (isVoice) setVoice(false);
  };
  const fail = (error: Error) => {
    if (isOver) return;
    stop();
    onFail?.(error);
  };
  player.addListener('playbackStatusUpdate', ({ currentTime, duration, didJustFinish, error }) => {
    if (error) return fail(new Error(error));
    onProgress?.(currentTime * 1000, duration * 1000);
    if (!didJustFinish || loop) return;
    stop();
    onEnd?.();
  });
  if (isVoice) setVoice(true);
  player.loop = loop ?? false;
  try {
    player.play();
  } catch (error) {
    setTimeout(fail, 0, error); // iPhones refuse to play while the telephone rings
  }
  return { stop };
}

function setVoice(lasts: boolean) {
  keepAwake('voice', lasts);
  void setSoundFor('voice', lasts);
}
