import { expect, test, vi } from 'vitest';
import { playTrack, silenceRoom } from './media.ts';

vi.mock('react-native-webrtc', () => ({ RTCPeerConnection: null, MediaStream: null }));
vi.mock('#/platform/device/awake', () => ({}));
vi.mock('#/platform/media/sound_session', () => ({}));

/** As react-native-webrtc has it: what is said of a track before it arrives is forgotten. */
class Voice extends EventTarget {
  isHeard = false;
  #isOn = true;
  #hasArrived = false;

  set enabled(isOn: boolean) {
    if (isOn !== this.#isOn && this.#hasArrived) this.isHeard = isOn;
    this.#isOn = isOn;
  }

  arrive() {
    this.#hasArrived = this.isHeard = true;
    this.dispatchEvent(new Event('unmute'));
  }
}

test.each(['telephones', 'waits for her'])('whoever %s first hears her only after his telephone call', (first) => {
  const her = new Voice();
  const acts = [() => silenceRoom('telephone', true), () => void playTrack(her as unknown as MediaStreamTrack)];
  for (const act of first === 'telephones' ? acts : acts.reverse()) act();
  her.arrive();
  expect(her.isHeard).toBe(false);
  silenceRoom('telephone', false);
  expect(her.isHeard).toBe(true);
});
