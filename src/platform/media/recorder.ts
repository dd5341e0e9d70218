import { requireNativeModule } from 'expo';
import { AudioQuality, IOSOutputFormat, type NativeAudioModule, type RecordingOptions } from 'expo-audio';
import { keepAwake } from '#/platform/device/awake';
import { hostPlatform } from '#/platform/host';
import { files } from '#/platform/storage/files';
import { silenceRoom } from '#/platform/stream/media';
import { levelOf } from './level';
import { setSoundFor } from './sound_session';

export interface RecordingState {
  /** Milliseconds since the start. */
  duration: number;
  /** Loudness from 0 to 120. */
  level: number;
}

/** A voice being recorded. Each call ends it. */
export interface Recording {
  /** Keeps the file and gives its length in milliseconds. */
  stop(): Promise<number>;
  cancel(): Promise<void>;
}

const OPTIONS: RecordingOptions = {
  extension: '.m4a',
  sampleRate: 44100,
  ...(hostPlatform() === 'ios' ? { numberOfChannels: 2, bitRate: 64000 } : { numberOfChannels: 1, bitRate: 24576 }),
  isMeteringEnabled: true,
  android: { outputFormat: 'mpeg4', audioEncoder: 'aac', audioSource: 'mic' },
  ios: { outputFormat: IOSOutputFormat.MPEG4AAC, audioQuality: AudioQuality.LOW },
  web: {},
};

/** Records from the microphone into a file at `path`. Fails where the permission or the microphone is missing. */
export async function startRecording(path: string, onState: (state: RecordingState) => void): Promise<Recording> {
  const { AudioRecorder } = requireNativeModule<NativeAudioModule>('ExpoAudio');
  const recorder = new AudioRecorder(OPTIONS);
  await setSoundFor('recording', true);
  silenceRoom('recording', true); // it would be in the voice message, too
  keepAwake('recording', true);
  const free = async () => {
    recorder.release();
    silenceRoom('recording', false);
    keepAwake('recording', false);
    await setSoundFor('recording', false);
  };
  try {
    await recorder.prepareToRecordAsync(OPTIONS);
    recorder.record();
  } catch (error) {
    await free();
    throw error;
  }
  const timer = setInterval(() => {
    const { durationMillis, metering } = recorder.getStatus();
    onState({ duration: durationMillis, level: levelOf(metering) });
  }, 50);

  const end = async (keep: boolean) => {
    clearInterval(timer);
    const { durationMillis } = recorder.getStatus();
    try {
      await recorder.stop();
      if (keep) await files.take(recorder.uri ?? '', path);
      return durationMillis;
    } finally {
      await free();
    }
  };
  return { stop: () => end(true), cancel: async () => void (await end(false)) };
}
