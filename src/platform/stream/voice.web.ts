import { drawnVoice } from './drawn_person';
import { realTrack } from './media.web';
import { peak, soundDevice } from './sound_device';

/** What the room hears of this user: the microphone and, if it is mixed in, a song. */
export class Voice {
  readonly #device = soundDevice();
  readonly #volume = this.#device.createGain();
  readonly #meter = this.#device.createAnalyser();
  readonly #output = this.#device.createMediaStreamDestination();
  #microphone?: { track: MediaStreamTrack; source: AudioNode };

  constructor() {
    this.#volume.connect(this.#meter).connect(this.#output);
  }

  get track(): MediaStreamTrack | null {
    return this.#output.stream.getAudioTracks()[0] ?? null;
  }

  get isOpen() {
    return !!this.#microphone;
  }

  async open(userId: string, autoGainControl: boolean) {
    const track = (await realTrack({ audio: { autoGainControl } })) ?? (await drawnVoice(userId));
    if (!track) return;
    const source = this.#device.createMediaStreamSource(new MediaStream([track]));
    source.connect(this.#volume);
    this.#microphone = { track, source };
  }

  close() {
    this.#microphone?.source.disconnect();
    this.#microphone?.track.stop();
    this.#microphone = undefined;
  }

  mute(muted: boolean) {
    if (this.#microphone) this.#microphone.track.enabled = !muted;
  }

  /** 1 as it is, 2 twice as loud. */
  setVolume(volume: number) {
    this.#volume.gain.value = volume;
  }

  mixIn(song: AudioNode) {
    song.connect(this.#output);
  }

  mixOut(song: AudioNode) {
    song.disconnect(this.#output);
  }

  /** From 0 to 1. */
  async loudness(_sender?: RTCRtpSender): Promise<number> {
    return peak(this.#meter);
  }
}
