import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { Inbox } from '#/control/message/inbox';
import { receiveMessage } from '#/control/message/receive';
import { enteredCall } from '#/features/calls/room/test_call';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, stream, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { streamEngine } from '#/platform/stream/engine';
import { receivePrivateCtrlMsg } from './receive_private';

vi.mock('#/model/extra_json', () => import('../../../sandbox/every_key'));

const [ME, OTHER] = [7, 1];
const HERE = { room_id: 'r1', live_id: 'l1' };
const THERE = { room_id: '880001', live_id: '1', room_type: 'PRIVATE' };

/** Contents that the other user's app could send. */
const told: readonly Json[] = [
  ...[0, 1, 2, 5, ME].map((number) => ({ '*': number, words: '880001' })),
  ...[1, 2, 3, 4, 6, 7].map((action_type) => ({ action_type, company_record_id: '3' })),
  ...[HERE, THERE].flatMap((place) => [
    { action_type: 5, stream_id: 'anew', room_info: { ...place, room_type: 'ROOM_COMPANY', owner: OTHER } },
    { ...place, response_code: 1 },
    { ...place, response_to_guest_request: 1 },
    { ...place, response_to_convert_private: 1 },
  ]),
];

/** With these the app only looks how things stand, or counts what it was told. */
const LOOKS = /info|ismember|affinity\/get|calling|call\/check|relation_level|query|pop_sync/;

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: Gender.male, session: 's' });
  Object.assign(Inbox.slots, { onPrivateCtrlMsgReceived: receivePrivateCtrlMsg });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  registry.clear();
  Inbox.slots = {};
  Dadavav.instance.currentLogonUser = undefined;
});

async function sit(roomType: string) {
  testPhone();
  testServices();
  const room = await enteredRoom({ owner: OTHER, roomType }, [stream(OTHER, 0)], 'guest');
  await room.publishing.startSelfPublish('mine', Gender.male, 'guest', true);
}

test.each<[where: string, () => Promise<unknown>]>([
  ['on the mic of her room', () => sit('LIVE')],
  ['alone with her, by the minute', () => sit('PRIVATE')],
  ['in a call with her', () => enteredCall('guest')],
])('whoever is %s pays, follows and begins nothing by what her app writes to him', async (_, begin) => {
  await begin();
  const asked = new Set<string>();
  for (const way of ['doGet', 'doPost', 'doPut'] as const)
    vi.spyOn(Fetcher.apiBase, way).mockImplementation((async (path: string) => {
      asked.add(path);
      return new ApiResponse(0, '', { checkres: 1 });
    }) as never);
  await vi.advanceTimersByTimeAsync(1000);
  const now = () => [
    vi.mocked(streamEngine.publisher.start).mock.calls.length,
    nav.stack.flatMap(({ isPage, name }) => (isPage ? name : [])),
    RoomAgent.getLatestJoinRoom()?.getOnLiveUsers().length,
  ];
  const before = now();
  asked.clear();
  const [id, objectName] = [String(OTHER), 'QV:PrivateCtrlMsg'];
  for (const extra of told)
    for (const ctrl of Object.values(Kind).filter((kind) => typeof kind === 'number')) {
      const user = { id, name: '晓月', extra: '{"local_user_ver":4}' };
      const content = decodeCustomMessageContent(objectName, { body: { ctrl, extra }, user });
      const about = { conversationType: 1, targetId: id, senderUserId: id, objectName, messageUId: 'u' };
      await receiveMessage({ ...about, content, sentTime: Date.now() } as ImMessage, 0, false, false);
      await vi.advanceTimersByTimeAsync(100);
    }
  expect(now()).toEqual(before);
  expect([...asked].filter((path) => !LOOKS.test(path))).toEqual([]);
});
