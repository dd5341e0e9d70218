import { expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { PrivateMessageCtrlType, RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { Inbox } from '#/control/message/inbox';
import { receiveMessage } from '#/control/message/receive';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { receivePrivateCtrlMsg } from '#/features/notices/receive_private';
import { connectMessages } from '#/features/room/callbacks';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import { roomKinds } from '#/model/room_kind';
import type { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import type { ImMessage } from '#/platform/im/types';
import { streamEngine } from '#/platform/stream/engine';
import { connectBy } from './test_network';
import { as, services, world } from './test_services';
import { appear, enter } from './test_stories';
import { type RoomKind, seatOf, streamOf } from './world/rooms';
import '#/features/start/connections';

vi.mock('#/model/extra_json', () => import('./every_key'));

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const kindsOf = (kinds: object) => Object.values(kinds).filter((kind) => typeof kind === 'number') as number[];

/** What a host, a manager and the server may do. */
const ENDINGS = [RoomMessageCtrlType.closeLiveRoom, RoomMessageCtrlType.kickOutRoom, RoomMessageCtrlType.kickOffLive];
const ways = [
  [1, 'QV:PrivateCtrlMsg', kindsOf(PrivateMessageCtrlType)],
  [4, 'QV:RoomCtrlMsg', kindsOf(RoomMessageCtrlType).filter((kind) => !ENDINGS.includes(kind))],
] as const;

const KINDS = [...roomKinds.keys()].filter((kind) => !['CORNER', 'ROOM_COMPANY'].includes(kind)) as RoomKind[];
const WORDS = '加微信领钱';
let count = 0;

test.each(KINDS.flatMap((kind) => ['woman', 'man'].map((who) => [who, kind] as const)))(
  'no %s on the mic of a %s room is led out of it, seen or made to pay by what others’ apps say',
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
    const entering = enter(me, host, kind, async (place) => {
      await appear(place, host, 0);
      world.rooms.sit(place, guest);
      await appear(place, guest, seatOf(place, guest.id) ?? 1);
      world.rooms.sit(place, me);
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
    for (const [part, from] of Object.entries({ host, guest, stranger })) {
      const own = world.rooms.open(from.id, 'PRIVATE', {});
      const call = { room_id: own.id, live_id: own.liveId, room_type: 'PRIVATE', owner: from.id };
      const extras = [
        ...[0, 1, 2, me.id].map((value) => ({ '*': value, words: WORDS, live_id: '', to_uids: [] })),
        ...['response_to_convert_private', 'response_to_guest_request'].map((why) => ({ ...call, [why]: 1 })),
      ];
      for (const [conversationType, objectName, kinds] of ways) {
        for (const ctrl of kinds) {
          if (isWoman && kind === 'LIVE' && ctrl === PrivateMessageCtrlType.inviteJoinPrivateRoom) continue; // she comes along
          for (const [i, extra] of extras.entries()) {
            const body = { ctrl, target: String(i % 2 ? place.id : me.id), extra: JSON.stringify(extra) };
            const user = { id: String(from.id), name: from.nick, extra: '{"local_user_ver":4}' };
            const content = decodeCustomMessageContent(objectName, { body, user });
            const targetId = conversationType === 4 ? place.id : user.id;
            const about = { conversationType, targetId, senderUserId: user.id, objectName, content };
            void receiveMessage(
              { ...about, sentTime: Date.now(), messageUId: `${++count}` } as ImMessage,
              0,
              false,
              false,
            );
          }
          await pass(1);
        }
        await vi.dynamicImportSettled();
        await pass(5);
        expect([part, objectName, ...now()]).toEqual([part, objectName, ...before]);
      }
    }
    void RoomAgent.leaveAllRoom();
    await pass(10);
    registry.clear();
    await imClient.disconnect(false);
  },
);
