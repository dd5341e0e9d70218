import type { Sound, SoundOptions } from './player';

export function playSound(source: number | string, { loop, onProgress, onEnd, onFail }: SoundOptions = {}): Sound {
  const audio = new Audio(String(source));
  audio.loop = loop ?? false;
  const progress = () => onProgress?.(audio.currentTime * 1000, lengthOf(audio));
  const timer = setInterval(progress, 50);
  const stop = () => {
    clearInterval(timer);
    audio.onended = null;
    audio.onerror = null;
    audio.pause();
  };
  const fail = (error: Error) => {
    stop();
    onFail?.(error);
  };
  audio.onended = () => {
    progress();
    stop();
    onEnd?.();
  };
  audio.onerror = () => fail(new Error(audio.error?.message));
  audio.play().catch((error) => {
    if (error.name !== 'AbortError') fail(error); // the answer to an early stop
  });
  return { stop };
}

/** A browser's own recordings don't say how long they are until they have been played. */
const lengthOf = ({ duration, currentTime }: HTMLAudioElement) =>
  (Number.isFinite(duration) ? duration : currentTime) * 1000;
