/*
 * Keeps the scenes of each socket and passes their messages on through that socket's own `tell`
 * function. Scenes can be joined before a login, but `tell` drops messages while `isIn` is false,
 * and a logout leaves the subscriptions in place. The `conn` fault cuts the lines that are still
 * open.
 */
import type { ConnQuestion } from '#/platform/conn/wire';
import type { Server } from '../server';
import type { World } from '../world/world';
import { Line } from './line';

/** The long connection: apps that are logged in hear the scenes to which they listen. */
export function attachConnection(server: Server, world: World) {
  const lines = new Set<Line>();

  server.socket('/conn', (socket, _query, { host }) => {
    const scenes = new Set<string>();
    let isIn = false;
    const line = new Line(socket, host, (frame) => take(frame as ConnQuestion), end);
    const tell = (message: { scene: string; content: string }) => isIn && line.send(message);
    lines.add(line);

    function take(question: ConnQuestion) {
      if ('login' in question) {
        const { user, session } = question.login;
        // The session or token must belong to the very user named, so a failed login also signs
        // out a line that was in.
        isIn = (world.personOfSession(session) ?? world.personOfToken(session))?.id === user;
        line.send({ login: isIn });
      } else if ('logout' in question) {
        isIn = false;
      } else if ('listen' in question) {
        scenes.add(question.listen);
        world.scenes.listen(question.listen, tell);
      } else {
        scenes.delete(question.leave);
        world.scenes.leave(question.leave, tell);
      }
    }

    function end() {
      lines.delete(line);
      for (const scene of scenes) world.scenes.leave(scene, tell);
    }
  });

  world.faults.serve('conn', () => {
    for (const line of lines) line.cut();
  });
}
