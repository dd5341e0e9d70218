import type { WebSocket } from 'ws';
import type { ToService } from '#/platform/stream/protocol';
import { serveStandIns } from '../cast/stand_in';
import type { Server } from '../server';
import type { World } from '../world/world';

/** An app takes a line that stays silent for long as dead. */
const HEARTBEAT = 15_000;

/** Lets apps into the world's streaming rooms. */
export function attachStreaming(server: Server, world: World) {
  const { streaming, faults } = world;
  let delay = 0;
  const later = (work: () => void) => (delay ? void setTimeout(work, delay) : work());

  server.socket('/stream', (socket: WebSocket) => {
    const { receive, lost } = streaming.connect({
      send: (message) => later(() => socket.send(JSON.stringify(message))),
      close: () => socket.terminate(),
    });
    const heartbeat = setInterval(() => socket.send('{}'), HEARTBEAT);
    socket.on('message', (data) => {
      const message = parse(String(data));
      if (message) later(() => receive(message));
    });
    socket.on('close', () => {
      clearInterval(heartbeat);
      lost();
    });
  });

  serveStandIns(server, world);
  faults.serve('stream', ({ action, user, delay: ms = 0 }) => {
    if (action === 'cut') streaming.cut(user);
    else if (action === 'cutPeers') streaming.cutPeers(user);
    else delay = ms;
  });
}

function parse(text: string): ToService | undefined {
  try {
    return JSON.parse(text);
  } catch {
    console.warn('The streaming service got something that is no JSON');
  }
}
