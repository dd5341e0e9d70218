import { AppState, DeviceEventEmitter } from 'react-native';
import { setSoundFor } from '#/platform/media/sound_session';
import { closeTrack, isInPhoneCall, openTrack, silenceRoom } from './media';
import { loudnessOf } from './sound_stats';

let speaks = false;

// With the headphones gone, a phone in a pocket would play the room aloud. iPhones: RoomSound.m
DeviceEventEmitter.addListener('headphonesOff', () =>
  silenceRoom('headphones', !speaks && AppState.currentState !== 'active'),
);
AppState.addEventListener('change', (state) => state === 'active' && silenceRoom('headphones', false));

/** What the room hears of this user: the microphone. Phones can neither amplify it nor mix a song in. */
export class Voice {
  #track?: MediaStreamTrack;
  #isMuted = false;

  constructor() {
    DeviceEventEmitter.addListener('roomIsHeard', () => this.#follow());
  }

  get track(): MediaStreamTrack | null {
    return this.#track ?? null;
  }

  get isOpen() {
    return !!this.#track;
  }

  async open(_userId: string, _autoGain: boolean) {
    this.#track = await openTrack({ audio: true });
    speaks = true;
    this.#follow();
    await setSoundFor('mic', true);
  }

  close() {
    if (!this.#track) return;
    closeTrack(this.#track);
    this.#track = undefined;
    speaks = false;
    void setSoundFor('mic', false);
  }

  mute(muted: boolean) {
    this.#isMuted = muted;
    this.#follow();
  }

  #follow() {
    if (this.#track) this.#track.enabled = !this.#isMuted && !isInPhoneCall();
  }

  setVolume(_volume: number) {}
  mixIn(_song: AudioNode) {}
  mixOut(_song: AudioNode) {}

  /** From 0 to 1, measured where it is sent, so 0 while nobody listens. */
  async loudness(sender?: RTCRtpSender): Promise<number> {
    return sender && this.#track?.enabled ? loudnessOf(sender) : 0;
  }
}
