/*
 * Carries JSON messages between WebSockets and the world's streaming rooms, and lets tests disturb
 * that traffic. A socket becomes a line of the rooms, and its end is reported to them as a lost
 * client. The `stream` fault cuts lines or peer connections, or sets one delay that holds for
 * messages of all sockets in both directions.
 */
import type { WebSocket } from 'ws';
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
    socket.on('message', (data) =>
      later(() => {
        // Caught in here because the work may run from a timer, where an outer try would no longer
        // catch it.
        try {
          receive(JSON.parse(String(data)));
        } catch (error) {
          console.error('The streaming service could not use a message', error);
        }
      }),
    );
    socket.on('close', () => {
      clearInterval(heartbeat);
      lost();
    });
  });

  serveStandIns(server, world);
  faults.serve('stream', (fault) => {
    // Undefined stays undefined, which means everybody to both cuts.
    const user = fault.user === undefined ? undefined : String(fault.user);
    if (fault.action === 'cut') streaming.cut(user);
    else if (fault.action === 'cutPeers') streaming.cutPeers(user);
    else delay = fault.delay ?? 0;
  });
}
