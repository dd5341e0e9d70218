import type { WebSocket } from 'ws';
import { addressed } from '../address';

const HEARTBEAT = 15_000;

/** One app's socket, as JSON objects. It is never silent for long, so that the app notices a dead one. */
export class Line {
  constructor(
    readonly socket: WebSocket,
    /** The address by which the app knows this server. */
    readonly host: string | undefined,
    take: (frame: Record<string, unknown>) => unknown,
    ended: () => void,
  ) {
    const beat = setInterval(() => this.send({}), HEARTBEAT);
    socket.on('close', () => {
      clearInterval(beat);
      ended();
    });
    socket.on('error', () => {}); // its end follows
    socket.on('message', async (data) => {
      try {
        await take(JSON.parse(String(data)));
      } catch (error) {
        console.error('A frame was left out:', error);
      }
    });
  }

  get isOpen() {
    return this.socket.readyState === 1;
  }

  send(frame: object) {
    if (this.isOpen) this.socket.send(addressed(JSON.stringify(frame), this.host));
  }

  /** At once, as a bad network does. */
  cut() {
    this.socket.terminate();
  }
}
