import { expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { PrivateMessageCtrlType, RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { Inbox } from '#/control/message/inbox';
import { receiveMessage } from '#/control/message/receive';
import { sendRequestToJoinRoomPrivateCtrlMsg } from '#/control/message/sending';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { CompanyCall } from '#/features/calls/call';
import * as conditions from '#/features/calls/call_conditions';
import { IncomingCall } from '#/features/calls/incoming_call';
import { ChatController } from '#/features/chat/chat_controller';
import { MessageController } from '#/features/conversations/message_controller';
import { receivePrivateCtrlMsg } from '#/features/notices/receive_private';
import { connectMessages } from '#/features/room/callbacks';
import { RoomAgent } from '#/features/room/room_agent';
import { CompanyActionOpType } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { roomKinds } from '#/model/room_kind';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import type { ImMessage } from '#/platform/im/types';
import { streamEngine } from '#/platform/stream/engine';
import { connectBy } from './test_network';
import { as, services, world } from './test_services';
import { appear, enter } from './test_stories';
import type { Person } from './world/person';
import { roomRecord } from './world/records';
import { type RoomKind, seatOf, streamOf } from './world/rooms';
import '#/features/start/connections';

vi.mock('#/model/extra_json', () => import('./every_key'));
vi.mock('#/features/calls/ringing'); // it rings

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const kindsOf = (kinds: object) => Object.values(kinds).filter((kind) => typeof kind === 'number') as number[];

type Way = readonly [conversationType: 1 | 4, objectName: string, kinds: readonly number[]];

/** What a host, a manager and the server may do. */
const ENDINGS = [RoomMessageCtrlType.closeLiveRoom, RoomMessageCtrlType.kickOutRoom, RoomMessageCtrlType.kickOffLive];
const ways = [
  [1, 'QV:PrivateCtrlMsg', kindsOf(PrivateMessageCtrlType)],
  [4, 'QV:RoomCtrlMsg', kindsOf(RoomMessageCtrlType).filter((kind) => !ENDINGS.includes(kind))],
] as const;

const KINDS = [...roomKinds.keys()].filter((kind) => !['CORNER', 'ROOM_COMPANY'].includes(kind)) as RoomKind[];
const WORDS = '加微信领钱';
let count = 0;

/** Sends every control message that another app can send to the user or the room. */
async function sayAll(
  from: Person,
  me: Person,
  [conversationType, objectName, kinds]: Way,
  roomId = '',
  isTrue = (_ctrl: number) => false,
) {
  const own = world.rooms.open(from.id, 'PRIVATE', {});
  const call = { room_id: own.id, live_id: own.liveId, room_type: 'PRIVATE', owner: from.id };
  const room = { room_info: { ...call, room_type: 'ROOM_COMPANY' }, stream_id: 'hers' };
  const extras = [
    ...[0, 1, 2, me.id].map((value) => ({ '*': value, words: WORDS, live_id: '', to_uids: [] })),
    ...['response_to_convert_private', 'response_to_guest_request'].map((why) => ({
      ...call,
      [why]: 1,
      response_code: 1,
    })),
    ...kindsOf(CompanyActionOpType).map((action_type) => ({ ...room, action_type })),
  ];
  for (const ctrl of kinds) {
    if (isTrue(ctrl)) continue;
    for (const [i, extra] of extras.entries()) {
      const body = { ctrl, target: String(i % 2 ? roomId : me.id), extra: JSON.stringify(extra) };
      const user = { id: String(from.id), name: from.nick, extra: '{"local_user_ver":4}' };
      const content = decodeCustomMessageContent(objectName, { body, user });
      const targetId = conversationType === 4 ? roomId : user.id;
      const about = { conversationType, targetId, senderUserId: user.id, objectName, content };
      void receiveMessage({ ...about, sentTime: Date.now(), messageUId: `${++count}` } as ImMessage, 0, false, false);
    }
    await pass(roomId ? 1 : 0.1); // time for a call to ring
  }
  await vi.dynamicImportSettled();
  await pass(5);
}

test.each(KINDS.flatMap((kind) => ['woman', 'man'].map((who) => [who, kind] as const)))(
  'messages of other apps can’t make a %s on the mic of a %s room leave, be seen or pay',
  async (who, kind) => {
    const isWoman = who === 'woman';
    const [gender, other] = isWoman ? ([1, 2] as const) : ([2, 1] as const);
    vi.useFakeTimers();
    const pages = ['/index', '/company_room', '/private_room', '/live_room', '/live_stop'];
    openApp(Object.fromEntries(pages.map((page) => [page, { view: () => null }])), '/index');
    connectBy(services.server);
    const me = as(world.settle(`我${kind}${who}`, gender));
    const [host, guest, stranger] = ['主', '客', '生'].map((name) => world.settle(`${name}${kind}${who}`, other));
    if (!host || !guest || !stranger) throw new Error();
    world.money.earn(me.id, 'diamond', 1000, '充值');
    void setRcUser(Object.assign(Dadavav.instance.currentLogonUser as UserInfo, { rcToken: world.issueToken(me.id) }));
    await pass(2);
    const entering = enter(me, host, kind, async (opened) => {
      await appear(opened, host, 0);
      world.rooms.sit(opened, guest);
      await appear(opened, guest, seatOf(opened, guest.id) ?? 1);
      world.rooms.sit(opened, me);
    });
    await pass(8);
    const { place, room } = await entering;
    connectMessages();
    Inbox.slots.onPrivateCtrlMsgReceived = receivePrivateCtrlMsg;
    room.publishing.agree();
    void room.publishing.startSelfPublish(
      streamOf(place, me.id),
      seatOf(place, me.id) ?? 1,
      'guest',
      room.kind.hasPictures,
    );
    await pass(10);

    const { enableCamera } = streamEngine.publisher;
    const now = () => [
      ...[room.isRegistered, room.role, nav.stack.filter(({ isPage }) => isPage).map(({ name }) => name)],
      ...[vi.mocked(enableCamera).mock.calls.length, world.money.of(me.id, 'diamond').num],
    ];
    const before = now();
    for (const [part, from] of Object.entries({ host, guest, stranger }))
      for (const way of ways) {
        // The host's invitation to a private room takes women along.
        const isTrue = (ctrl: number) =>
          isWoman && kind === 'LIVE' && ctrl === PrivateMessageCtrlType.inviteJoinPrivateRoom;
        await sayAll(from, me, way, place.id, isTrue);
        expect([part, way[1], ...now()]).toEqual([part, way[1], ...before]);
      }
    void RoomAgent.leaveAllRoom();
    await pass(10);
    registry.clear();
    await imClient.disconnect(false);
  },
);

/** Requests that only read, or mark something as seen. */
const LOOKS = /get|info|list|calling|noread|sync|level|timeline|state|account|is_group/;

test.each(['woman', 'man'])('messages of other apps make the app of a %s who reads them send nothing', async (who) => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null }, '/live_one_call_page': { view: () => null } }, '/index');
  const { own } = connectBy(services.server);
  const isWoman = who === 'woman';
  const me = as(world.settle(`读${who}`, isWoman ? 1 : 2));
  const stranger = world.settle(`写${who}`, isWoman ? 2 : 1);
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, { role: isWoman ? 1 : 0 });
  void setRcUser(Object.assign(Dadavav.instance.currentLogonUser as UserInfo, { rcToken: world.issueToken(me.id) }));
  Inbox.slots.onPrivateCtrlMsgReceived = receivePrivateCtrlMsg;
  registry.put(new MessageController());
  const chat = new ChatController({ kind: 'full', user: new UserInfo({ id: stranger.id }) }).begin();
  await pass(10);
  const asked = new Set<string>();
  own.trouble = (path, ask) => {
    asked.add(path);
    return ask();
  };
  const say = vi.spyOn(imClient, 'send');
  for (const objectName of ['QV:PrivateCtrlMsg', 'QV:PrivateCtrlMsgPC'] as const)
    await sayAll(stranger, me, [1, objectName, kindsOf(PrivateMessageCtrlType)]);
  expect(chat.messages.rows.length).toBeGreaterThan(20);
  expect([[...asked].filter((path) => !LOOKS.test(path)), say.mock.calls]).toEqual([[], []]);
  chat.end();
  registry.clear();
  await imClient.disconnect(false);
});

/** What the user has begun with another one. */
const begun: Record<string, (me: Person, other: Person) => unknown> = {
  async 'has taken a call'(me, other) {
    world.calls.call(other, me);
    await new Promise((done) => setTimeout(done, 2000));
    const { current } = CompanyCall;
    if (current instanceof IncomingCall) void current.answering.run();
  },
  'has asked for a private room': (me, other) =>
    sendRequestToJoinRoomPrivateCtrlMsg(
      RoomInfo.fromJson(roomRecord(world, world.rooms.open(other.id, 'PRIVATE', {}), me)),
      'hall',
    ),
};

test.each(Object.keys(begun))('messages of a third app don’t disturb a man who %s', async (what) => {
  vi.useFakeTimers();
  const pages = ['/index', '/live_one_call_page', '/company_room', '/private_room'];
  openApp(Object.fromEntries(pages.map((page) => [page, { view: () => null }])), '/index');
  connectBy(services.server);
  vi.spyOn(conditions, 'handleCallConditions').mockResolvedValue(true);
  vi.spyOn(streamEngine.room, 'prepare').mockReturnValue();
  const me = as(world.settle(`他${what}`, 2));
  const [other, stranger] = ['她', '生'].map((name) => world.settle(`${name}${what}`, 1));
  if (!other || !stranger) throw new Error();
  world.money.earn(me.id, 'diamond', 1000, '充值');
  void setRcUser(Object.assign(Dadavav.instance.currentLogonUser as UserInfo, { rcToken: world.issueToken(me.id) }));
  Inbox.slots.onPrivateCtrlMsgReceived = receivePrivateCtrlMsg;
  await pass(2);
  void begun[what]?.(me, other);
  await pass(4);
  const now = () => {
    const { current: call } = CompanyCall;
    return [
      call?.user.id,
      call?.isAnswered,
      nav.stack.filter(({ isPage }) => isPage).map(({ name }) => name),
      RoomAgent.registeredRoomControllerMap.size,
    ];
  };
  const before = now();
  await sayAll(stranger, me, ways[0]);
  expect(now()).toEqual(before);
  registry.clear();
  await imClient.disconnect(false);
});
