import type { TestNetwork } from './test_network';

/** In milliseconds: how often a connection looks whether anything comes, and how long nothing may until it says so, or fails. */
const [PACE, PATIENCE, LONGEST_PATIENCE] = [250, 5000, 15_000];

/** By their descriptions. */
const peers = new Map<string, TestPeer>();
let made = 0;

/** A connection between two phones, without pictures and sound: it only knows whether they would come through. */
export class TestPeer extends EventTarget {
  connectionState: RTCPeerConnectionState = 'new';
  readonly localDescription = { sdp: `peer ${++made}` };
  #partner?: TestPeer;
  #isViewer = false;
  /** It knew the way over another network. */
  #isLost = false;
  #silence = 0;
  #packets = 0;
  #looking?: ReturnType<typeof setInterval>;
  readonly #forget: () => void;

  constructor(readonly network: TestNetwork) {
    super();
    peers.set(this.localDescription.sdp, this);
    this.#forget = network.onChange((connection) => {
      this.#isLost ||= connection === 'mobile';
    });
  }

  /** Whose phones are seen and heard on this one. */
  static shownOn(network: TestNetwork): TestNetwork[] {
    const own = [...peers.values()].filter((peer) => peer.#isViewer && peer.network === network && peer.#isFlowing);
    return own.flatMap((peer) => peer.#partner?.network ?? []);
  }

  get #isFlowing(): boolean {
    const partner = this.#partner;
    if (!partner || partner.#partner !== this) return false;
    return [this, partner].every((end) => end.network.hasStreams && !end.#isLost);
  }

  addTransceiver() {
    this.#isViewer = true;
    const getStats = async () => [{ type: 'inbound-rtp', packetsReceived: this.#packets }];
    return { receiver: { track: {}, getStats } };
  }
  getTransceivers = () => [];
  getSenders = () => [];
  async setLocalDescription() {}

  async setRemoteDescription({ sdp }: { sdp: string }) {
    if (this.connectionState === 'closed') return;
    this.#partner = peers.get(sdp);
    this.#looking = setInterval(() => this.#look(), PACE);
  }

  #look() {
    if (this.network.state === 'asleep') return; // its app hears nothing
    const isFlowing = this.#isFlowing;
    this.#silence = isFlowing ? 0 : this.#silence + PACE;
    if (isFlowing) this.#packets++;
    if (isFlowing) this.#become('connected');
    else if (this.#silence >= LONGEST_PATIENCE) this.#become('failed');
    else if (this.#silence >= PATIENCE && this.connectionState === 'connected') this.#become('disconnected');
  }

  #become(state: RTCPeerConnectionState) {
    if (this.connectionState === state) return;
    this.connectionState = state;
    this.dispatchEvent(new Event('connectionstatechange'));
  }

  close() {
    clearInterval(this.#looking);
    this.#forget();
    this.#partner = undefined;
    this.connectionState = 'closed';
    peers.delete(this.localDescription.sdp);
  }
}
