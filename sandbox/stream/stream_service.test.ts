/*
 * Runs real engines against the streaming service over local WebSockets and checks what apps in a
 * room are told. A test gets its own server and world, its apps log in and publish through their
 * engines, and an app writes the events it receives into `heard`, which `hears` compares with the
 * expected list. One test leaves out engines and sockets and speaks to the rooms directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { Engine } from '#/platform/stream/engine';
import type { StreamEvents } from '#/platform/stream/types';
import { Server } from '../server';
import { World } from '../world/world';
import { attachStreaming } from './stream_service';

let server: Server;
let world: World;
let port = 0;
const apps: App[] = [];

beforeEach(async () => {
  vi.stubGlobal('WebSocket', WebSocket);
  vi.stubGlobal('RTCPeerConnection', SilentPeer);
  vi.stubGlobal('MediaStream', class {});
  // Zero asks for a free port. start() stores the number it got, so a second start() within a test
  // listens where the existing apps reconnect.
  port = 0;
  await start();
});

afterEach(async () => {
  for (const { engine } of apps.splice(0)) await engine.uninit();
  await server.close();
});

async function start() {
  server = new Server();
  world = new World();
  attachStreaming(server, world);
  port = await server.listen({ port });
}

/** These tests need no pictures, only who is told what. */
class SilentPeer extends EventTarget {
  addTransceiver = () => ({ receiver: { track: {}, getStats: async () => [] } });
  setLocalDescription = async () => {};
  close() {}
}

/** One person's device, and what reached it. */
class App {
  readonly engine = new Engine(`ws://localhost:${port}/stream`);
  readonly heard: string[] = [];

  constructor(readonly id: string) {
    apps.push(this);
    void this.engine.setUser(id, `U${id}`);
    // Records an event as its name and what `words` picks, so code 0 for stream s1 becomes
    // "publishState 0 s1".
    const tell = <E extends keyof StreamEvents>(event: E, words: (...args: StreamEvents[E]) => unknown) =>
      this.engine.on(event, (...args) => void this.heard.push(`${event} ${words(...args)}`));
    tell('streamUpdate', (type, streams) => `${type} ${streams.map(({ streamId }) => streamId)}`);
    tell('extraInfoUpdate', (streams) => streams.map(({ extraInfo }) => extraInfo));
    tell('customCommand', (_id, _name, content) => content);
    tell('publishState', (code, streamId) => `${code} ${streamId}`);
    tell('kickOut', (_reason, roomId) => roomId);
    tell('tempBroken', (code) => code > 0);
    tell('reconnect', (code) => code);
    tell('disconnect', (code) => code > 0);
  }

  enter = (room = 'a') => this.engine.room.login(room, '', 2);
  publish = (extra = '') => this.engine.publisher.start(`s${this.id}`, '', extra);
  /**
   * Compares the whole history, so a later call repeats the earlier events. It passes at the first
   * match and misses an extra event that comes afterwards.
   */
  hears = (...events: string[]) => expect.poll(() => this.heard, { timeout: 3000 }).toEqual(events);
}

test('a user who enters a room gets its streams, and all users are told of changes', async () => {
  const [anna, ben] = [new App('1'), new App('2')];
  await anna.enter();
  await anna.publish('hello');
  expect(anna.heard).toEqual([]);
  await anna.hears('publishState 0 s1');

  // Ben gets s1 with the answer to his login, so his list below has no streamUpdate 2001.
  const { code, streams } = await ben.enter();
  expect([code, streams]).toEqual([0, [{ userId: '1', userName: 'U1', streamId: 's1', extraInfo: 'hello' }]]);
  await anna.engine.publisher.updateExtraInfo('bye');
  anna.engine.publisher.stop();
  await ben.hears('extraInfoUpdate bye', 'streamUpdate 2002 s1');
  await anna.hears('publishState 0 s1');
});

test('entering another room leaves the first, in the order of the calls', async () => {
  const [anna, ben] = [new App('1'), new App('2')];
  await ben.enter();
  // The calls start together without waiting for each other, so the engine itself has to keep them
  // in order.
  const answers = await Promise.all([anna.enter('b'), anna.engine.room.logout(), anna.enter('a')]);
  expect(answers).toEqual([{ code: 0, streams: [] }, true, { code: 0, streams: [] }]);
  await anna.publish();
  await anna.enter('b');
  await ben.hears('streamUpdate 2001 s1', 'streamUpdate 2002 s1');
  expect(world.streaming.usersOf('b')).toHaveLength(1);
});

test('a newer device takes the place of the older one, whose stream ends', async () => {
  const [old, ben] = [new App('1'), new App('2')];
  await ben.enter();
  await old.enter();
  await old.publish();
  // Same user, different client: the rooms dismiss the old member, and end its stream, before they
  // answer the new login.
  const { streams } = await new App('1').enter();
  expect(streams).toEqual([]);
  await old.hears('publishState 0 s1', 'kickOut a');
  await ben.hears('streamUpdate 2001 s1', 'streamUpdate 2002 s1');
});

test('a short break costs nothing: the room hears only what changed meanwhile', async () => {
  const [anna, ben] = [new App('1'), new App('2')];
  await Promise.all([anna.enter(), ben.enter()]);
  await anna.publish('before');
  await ben.hears('streamUpdate 2001 s1');
  world.streaming.cut('1');
  await anna.hears('publishState 0 s1', 'tempBroken true');
  // Anna has no line now, so the command waits in `missed` and is sent right after the answer to
  // her next login. Hence `reconnect` comes before `customCommand`.
  world.streaming.sendCommand('a', '1', 'while away');
  await anna.engine.publisher.updateExtraInfo('after');
  await anna.hears('publishState 0 s1', 'tempBroken true', 'reconnect 0', 'customCommand while away');
  await ben.hears('streamUpdate 2001 s1', 'extraInfoUpdate after');
});

test('a user who is offline for too long has left the room', async () => {
  const [anna, ben] = [new App('1'), new App('2')];
  await Promise.all([anna.enter(), ben.enter()]);
  await anna.publish();
  await ben.hears('streamUpdate 2001 s1');
  // Her place is given up as soon as the timer fires. The login with her old session then finds no
  // member and is refused as expired, which the app reports as `disconnect`.
  world.streaming.grace = 0;
  world.streaming.cut('1');
  await anna.hears('publishState 0 s1', 'tempBroken true', 'disconnect true');
  await ben.hears('streamUpdate 2001 s1', 'streamUpdate 2002 s1');
  expect(await anna.publish()).toBe(false);
  expect((await anna.enter()).code).toBe(0);
});

test('a viewer who asked for a stream over a dead line is told to ask again', () => {
  const heard: string[] = [];
  // The user id serves as client too, so a second login by '1' without a session counts as the
  // same device coming back. The link was never answered, so its viewer gets hangUp.
  const come = (userId: string) => {
    const line = world.streaming.connect({ send: ({ type }) => void heard.push(`${userId} ${type}`), close() {} });
    line.receive({ type: 'login', client: userId, roomId: 'a', userId, userName: '', role: 2 });
    return line;
  };
  come('1').receive({ type: 'publish', stream: { streamId: 's1', title: '', extraInfo: '' } });
  come('2').receive({ type: 'play', link: 'l', streamId: 's1', sdp: '' });
  expect(heard).not.toContain('2 hangUp');
  come('1');
  expect(heard).toContain('2 hangUp');
});

test('after a restart of the service the room is as it was', async () => {
  const [anna, ben] = [new App('1'), new App('2')];
  await Promise.all([anna.enter(), ben.enter()]);
  await anna.publish();
  await ben.hears('streamUpdate 2001 s1');
  // The new world has a new session and no members. The apps' logins count as first ones and bring
  // their stream along, which fills the room again.
  await server.close();
  await start();
  await expect.poll(() => world.streaming.streamsOf('a'), { timeout: 3000 }).toHaveLength(1);
  await ben.hears('streamUpdate 2001 s1', 'tempBroken true', 'reconnect 0');
});

test('a login during a break succeeds once the service is back', async () => {
  const anna = new App('1');
  await server.close();
  // Not awaited, so that the login is still pending while the service is away.
  const coming = anna.enter();
  await new Promise((done) => setTimeout(done, 500));
  await start();
  expect((await coming).code).toBe(0);
  expect(anna.heard).toEqual([]);
});

test('a service that is not there is a failure, not an exception', async () => {
  await server.close();
  expect((await new App('1').enter()).code).toBeGreaterThan(0);
});
