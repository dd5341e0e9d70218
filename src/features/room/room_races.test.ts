import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { settings } from '#/config/settings';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import '#/platform/channels/network';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { streamEngine } from '#/platform/stream/engine';
import { Failure } from '#/platform/stream/protocol';
import { startServices } from '../../../sandbox/services';
import { connectMessages } from './callbacks';
import { RoomAgent } from './room_agent';
import { RoomController } from './room_controller';

/**
 * Entering and leaving rooms in quick succession: in the end the user is in the room that is shown, and in no other.
 */

const [ME, LAKE, TALK] = [100057, '880001', '880002'];
const { server } = settings;
let services: Awaited<ReturnType<typeof startServices>>;
let chatRooms: Set<string>;

beforeAll(async () => {
  services = await startServices({ port: 0 });
  settings.server = settings.hosts.zt = services.address.slice(0, -1);
});
afterAll(async () => {
  settings.server = settings.hosts.zt = server;
  await services.server.close();
});

beforeEach(async () => {
  const { world, port } = services;
  const here = (address: string) => address.replace(/:\d+/, `:${port}`);
  vi.stubGlobal(
    'WebSocket',
    class extends WebSocket {
      constructor(address: string) {
        super(here(address));
      }
    },
  );
  vi.stubGlobal('RTCPeerConnection', SilentPeer);
  vi.stubGlobal('MediaStream', class {});
  const { join, quit } = world.messages;
  chatRooms = new Set();
  vi.spyOn(world.messages, 'join').mockImplementation((device, room, count) => {
    chatRooms.add(room);
    return join.call(world.messages, device, room, count);
  });
  vi.spyOn(world.messages, 'quit').mockImplementation((device, room) => {
    chatRooms.delete(room);
    return quit.call(world.messages, device, room);
  });

  const session = world.logIn(ME);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, nick: '江一舟', gender: 2, session });
  connectMessages();
  await imClient.connect(world.issueToken(ME));
  await streamEngine.setUser(String(ME), '江一舟');
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom({ deleteRoomController: true });
  await imClient.disconnect(false);
  Dadavav.instance.currentLogonUser = undefined;
});

/** Nothing is seen here. */
class SilentPeer extends EventTarget {
  addTransceiver = () => ({ receiver: { track: {}, getStats: async () => [] } });
  setLocalDescription = async () => {};
  close() {}
}

function open(roomId: string, role: 'host' | 'audience' = 'audience') {
  const { liveId = '', kind = 'LIVE', owner = 0 } = services.world.rooms.get(roomId) ?? {};
  registry.delete(RoomController, roomId);
  return registry.put(new RoomController(new RoomInfo({ roomId, liveId, roomType: kind, owner }), role), roomId);
}

/** Where each of the services sees the user, and the app itself. */
function whereabouts() {
  const { rooms, streaming } = services.world;
  const isHere = ({ userId }: { userId: string }) => userId === String(ME);
  return {
    server: rooms.with(ME)?.id ?? '',
    streams: [LAKE, TALK].filter((room) => streaming.usersOf(room).some(isHere)).join(),
    messages: [...chatRooms].join(),
    app: [...RoomAgent.registeredRoomControllerMap.keys()].join(),
  };
}
const isOnlyIn = (room: string) =>
  expect.poll(whereabouts, { timeout: 15_000 }).toEqual({ server: room, streams: room, messages: room, app: room });

const reached: [stage: string, isThere: (room: RoomController) => boolean][] = [
  ['at once', () => true],
  ['when the server has let him in', (room) => room.actionAgent.joinTimestamp > 0],
  ['when the streams have', (room) => room.streamAgent.hasLogonZegoLiveRoom],
  ['when he is in', (room) => RoomAgent.checkUserInRoom(LAKE) === room],
];

test.each(reached)('whoever leaves %s is nowhere', async (_stage, isThere) => {
  const room = open(LAKE);
  const joining = RoomAgent.registerRoomController(room);
  await vi.waitUntil(() => isThere(room), { interval: 0 });
  await room.leaveRoom();
  await joining;
  await isOnlyIn('');
});

test.each(reached)('whoever leaves %s and comes back is in', async (_stage, isThere) => {
  const room = open(LAKE);
  const joining = RoomAgent.registerRoomController(room);
  await vi.waitUntil(() => isThere(room), { interval: 0 });
  const leaving = room.leaveRoom();
  const again = open(LAKE);
  expect(await RoomAgent.registerRoomController(again)).toMatchObject({ errorCode: 0 });
  await Promise.all([joining, leaving]);
  await isOnlyIn(LAKE);
  expect(again.streamAgent.hasLogonZegoLiveRoom).toBe(true);
});

test.each(reached)('whoever swipes on %s is in the next room', async (_stage, isThere) => {
  const room = open(LAKE);
  const joining = RoomAgent.registerRoomController(room);
  await vi.waitUntil(() => isThere(room), { interval: 0 });
  const next = RoomAgent.registerRoomController(open(TALK));
  const leaving = room.leaveRoom();
  await Promise.all([joining, next, leaving]);
  await isOnlyIn(TALK);
});

test.each([
  ['before the server has let him in', () => vi.spyOn(roomAction, 'doJoin').mockResolvedValueOnce(new ApiResponse(-1))],
  [
    'before the streams have',
    () => vi.spyOn(streamEngine.room, 'login').mockResolvedValueOnce({ code: Failure.Unreachable, streams: [] }),
  ],
])('whoever loses his line for a moment %s is in', async (_stage, lose) => {
  lose();
  expect(await RoomAgent.registerRoomController(open(LAKE))).toMatchObject({ errorCode: 0 });
  await isOnlyIn(LAKE);
});

test('a host is let in also after a longer break: her guests may be waiting', async () => {
  const { now } = Date;
  vi.spyOn(streamEngine.room, 'login').mockImplementationOnce(async () => {
    vi.spyOn(Date, 'now').mockImplementation(() => now() + 10_000);
    return { code: Failure.Unreachable, streams: [] };
  });
  expect(await RoomAgent.registerRoomController(open(LAKE, 'host'))).toMatchObject({ errorCode: 0 });
});

test('whoever joins twice is in once, and out with one leaving', async () => {
  const room = open(LAKE);
  const joining = RoomAgent.registerRoomController(room);
  expect(await RoomAgent.registerRoomController(room)).toMatchObject({ errorCode: -1 });
  await joining;
  await isOnlyIn(LAKE);
  await Promise.all([room.leaveRoom(), room.leaveRoom()]);
  await isOnlyIn('');
});

test('whoever is thrown out of the streams is out of the room', async () => {
  await RoomAgent.registerRoomController(open(LAKE));
  services.world.streaming.kick(LAKE, String(ME));
  await isOnlyIn('');
});
