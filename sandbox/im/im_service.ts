/*
 * Answers the calls of message clients and keeps their uploaded pictures in memory. Each socket
 * has its own `device`, unset until a login succeeds, and other calls before that get `SignedOut`.
 * A frame goes through `take`, where an ordered fault can delay or replace the answer, and then to
 * `logIn` or `answerCall`, which hands the work to `world.messages`. Reports of seen messages skip
 * all this and get no reply.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { type Calls, Code, type Question, type Seen } from '#/platform/im/wire';
import { Answer, type Server } from '../server';
import type { World } from '../world/world';
import { Line } from './line';
import type { Device } from './messages';

/** The message service: the sockets of apps, and uploaded pictures. */
export function attachMessages(server: Server, world: World) {
  server.socket('/im', (socket, _query, { host }) => {
    let device: Device | undefined;
    const line = new Line(
      socket,
      host,
      (frame) => take(frame as unknown as Question | Seen),
      () => {
        if (device) world.messages.leave(device);
      },
    );

    async function take(frame: Question | Seen) {
      if ('seen' in frame) return device && world.messages.seen(device, frame.seen, frame.isUnstored);
      const fault = world.faults.next(`im/${frame.call}`);
      if (fault?.delay) await wait(fault.delay);
      // The app may have hung up during the delay. A login handled now would enter a device whose
      // `leave` has already had its turn, and it would stay behind.
      if (!line.isOpen) return;
      // `answer` isn't run when the fault has a code, so the refused call also has no effect on
      // the world.
      line.send({ id: frame.id, ...(fault?.code ? { code: fault.code } : answer(frame)) });
    }

    function answer(question: Question): object {
      if (question.call === 'login') return logIn(question);
      return device ? answerCall(world, device, question) : { code: Code.SignedOut };
    }

    function logIn(ask: Calls['login']['ask']) {
      const person = world.personOfToken(ask.token);
      if (!person) return { code: Code.BadToken };
      // `send` needs its line as `this`, hence the binding.
      const newcomer = { user: person.id, id: ask.device, send: line.send.bind(line), close: () => line.cut() };
      const code = world.messages.enter(newcomer, ask);
      if (code) return { code };
      // Set only once the world has let the newcomer in, so a refused login leaves the socket as
      // it was.
      device = newcomer;
      return { code, user: String(person.id), time: Date.now(), muted: world.messages.mutedOf(person.id) };
    }
  });

  world.faults.serve('im', ({ user }) => world.messages.cut(Number(user ?? 0)));
  keepPictures(server, world);
}

function answerCall(world: World, device: Device, question: Question): object {
  const { messages } = world;
  switch (question.call) {
    case 'send':
      return messages.take(device, question);
    case 'join': {
      const last = messages.join(device, question.room, question.count);
      return last ? { code: Code.Ok, messages: last } : { code: Code.NotInRoom };
    }
    case 'quit':
      messages.quit(device, question.room);
      break;
    case 'read':
      messages.receipt(device, question.target, question.time);
      break;
    case 'history': {
      const found = messages.history(device, question.target, question.before, question.count);
      return found ? { code: Code.Ok, messages: found } : { code: Code.NotInGroup };
    }
    case 'mute':
      messages.mute(device.user, question.muted);
      break;
    case 'blackList':
      return {
        code: Code.Ok,
        users: [...world.blocks.by(device.user), ...world.oldBlocks.by(device.user)].map(String),
      };
    default:
      return { code: Code.Invalid };
  }
  return { code: Code.Ok };
}

function keepPictures(server: Server, world: World) {
  // A picture's place in this list is its address, so entries may not be removed or moved.
  const pictures: Buffer[] = [];
  server.handle('/im/picture', ({ headers, body }) => {
    if (!world.personOfToken(headers.authorization ?? '')) return new Answer('', undefined, 401);
    pictures.push(body);
    return { address: `http://${headers.host}/im/picture/${pictures.length - 1}` };
  });
  server.handle('/im/picture/', ({ path }) => {
    // A last part that isn't a number gives `NaN`, which finds nothing and ends in a 404.
    const picture = pictures[Number(path.split('/').pop())];
    return picture ? new Answer(picture, 'image/jpeg') : new Answer('', undefined, 404);
  });
}
