/*
 * Records the microphone with the browser's `MediaRecorder` and reports duration and loudness
 * every 50 ms. The same stream feeds the recorder and a `Meter`. Both ways to end share `end`,
 * which frees the microphone, and only `stop` hands the sound to `files.take`.
 */
import { files } from '#/platform/storage/files';
import { levelOf } from './level';
import type { Recording, RecordingState } from './recorder';

export async function startRecording(path: string, onState: (state: RecordingState) => void): Promise<Recording> {
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: true });
  const recorder = new MediaRecorder(microphone, { mimeType: supportedType() });
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  // Without an interval given to `start`, the data comes only after `stop()`, just before this
  // event. Until then `parts` is incomplete.
  const stopped = new Promise((done) => {
    recorder.onstop = done;
  });
  const meter = new Meter(microphone);
  const start = performance.now();
  const duration = () => Math.round(performance.now() - start);
  recorder.start();
  const timer = setInterval(() => onState({ duration: duration(), level: meter.level() }), 50);

  const end = async (keep: boolean) => {
    clearInterval(timer);
    // Measured before the wait for the recorder, which would otherwise count as recorded time.
    const length = duration();
    recorder.stop();
    await stopped;
    for (const track of microphone.getTracks()) track.stop();
    meter.close();
    if (keep) {
      const address = URL.createObjectURL(new Blob(parts, { type: recorder.mimeType }));
      await files.take(address, path);
      // The address must stay valid until the file has been taken.
      URL.revokeObjectURL(address);
    }
    return length;
  };
  return { stop: () => end(true), cancel: async () => void (await end(false)) };
}

/**
 * Undefined if neither is supported, which leaves the choice to the browser.
 */
const supportedType = () => ['audio/mp4', 'audio/webm'].find((type) => MediaRecorder.isTypeSupported(type));

class Meter {
  readonly #context = new AudioContext();
  readonly #analyser = this.#context.createAnalyser();
  readonly #samples = new Float32Array(this.#analyser.fftSize);

  constructor(sound: MediaStream) {
    this.#context.createMediaStreamSource(sound).connect(this.#analyser);
  }

  level() {
    this.#analyser.getFloatTimeDomainData(this.#samples);
    const squares = this.#samples.reduce((sum, sample) => sum + sample * sample, 0);
    // The mean of the squares in decibels. A steady 0.1 gives 0.01, so -20 decibels and level 72.
    // Pure silence gives minus infinity, which `levelOf` turns into 0.
    return levelOf(10 * Math.log10(squares / this.#samples.length));
  }

  close() {
    void this.#context.close();
  }
}
