import { createServer } from 'node:net';

/** Whether no program listens at this port. */
export function isFree(port) {
  return new Promise((done) => {
    const server = createServer()
      .once('error', () => done(false))
      .listen(port, () => server.close(() => done(true)));
  });
}
