import { StepQueue } from '#/base/observable';
import { newPeer } from './media';
import type { Signal, ToService } from './protocol';

/** One peer connection, between a viewer and the one who sends. Its signals are handled in the order they came in. */
export class PeerLink {
  readonly peer = newPeer();
  readonly #steps = new StepQueue();
  #introduced = false;
  #end = () => {};
  readonly #closed = new Promise<void>((done) => {
    this.#end = done;
  });
  onLost = () => {};
  /** Nothing arrives for now; the connection may recover. */
  onSilence = () => {};
  /** Set while the viewer only listens. It ends that. */
  unseen?: ReturnType<typeof setTimeout>;

  constructor(
    readonly id: string,
    readonly send: (message: ToService) => void,
  ) {
    this.peer.addEventListener('icecandidate', ({ candidate }) => {
      if (!candidate?.candidate || !this.#introduced) return;
      const { sdpMid, sdpMLineIndex } = candidate;
      send({ type: 'candidate', link: id, candidate: candidate.candidate, sdpMid, sdpMLineIndex });
    });
    this.peer.addEventListener('connectionstatechange', () => {
      if (this.peer.connectionState === 'disconnected') this.onSilence();
      if (this.peer.connectionState === 'failed') this.onLost();
    });
  }

  get connected() {
    return this.peer.connectionState === 'connected';
  }

  get mayRecover() {
    return ['connected', 'disconnected'].includes(this.peer.connectionState);
  }

  /** Sends the own description with the addresses found so far. Later ones follow by themselves. */
  introduce(message: (sdp: string) => ToService) {
    this.#introduced = true;
    this.send(message(this.peer.localDescription?.sdp ?? ''));
  }

  /** Ends with the work or with the connection, which leaves its calls unanswered when it is closed. */
  async step(work: () => Promise<unknown>) {
    await Promise.race([this.#steps.add(work).catch(() => this.onLost()), this.#closed]);
  }

  take(signal: Signal) {
    switch (signal.type) {
      case 'answer':
        return void this.step(() => this.peer.setRemoteDescription({ type: 'answer', sdp: signal.sdp }));
      case 'candidate':
        // One address that can't be used is no loss: there are others.
        return void this.step(() => this.peer.addIceCandidate(signal).catch(() => {}));
      case 'hangUp':
        return this.onLost();
    }
  }

  close() {
    this.peer.close();
    this.#end();
  }
}
