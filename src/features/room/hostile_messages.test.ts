import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { RoomAgent } from './room_agent';
import { enteredRoom, stream, testPhone, testServices } from './test_room';

vi.mock('#/model/extra_json', () => import('../../../sandbox/every_key'));

const [ME, HOST, STRANGER] = [7, 1, 66];

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: Gender.male, session: 's' });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
  vi.useRealTimers();
});

/** Under every key, or `words` where texts belong. */
const everywhere = (value: unknown, words?: unknown): Json => ({ '*': value, words, live_id: '', to_uids: [] });

/** Whatever he names, he is only somebody who listens. */
const told: readonly Json[] = [
  {},
  ...[0, 1, 2, 3, 5, 1e9, STRANGER, ME].map((number) => everywhere(number, String(number))),
  ...[ME, HOST, STRANGER].map((id) => everywhere(id, { '*': id, words: '陌生人' })),
  { ...everywhere(0), kick_user: { id: HOST }, response_code: 0 },
  { ...everywhere(ME), users: [{ id: ME }], to_uids: [ME] },
  everywhere([[null]]),
  everywhere(-1e308),
  everywhere('\u202e<b>牵'.repeat(1000)),
  everywhere('quelvar://com.tesmar.morva/wallet'),
];

test.each([
  ['LIVE', 'guest'],
  ['ROOMCHAT', 'audience'],
  ['PRIVATE', 'guest'],
  ['ROOM_COMPANY', 'guest'],
  ['LIVE', 'host'],
  ['PRIVATE', 'host'],
] as const)('whoever listens in a %s room moves nobody there, who is its %s', async (roomType, role) => {
  const phone = testPhone();
  const { said } = testServices();
  const owner = role === 'host' ? ME : HOST;
  const room = await enteredRoom({ owner, roomType }, [stream(HOST, owner === HOST ? 0 : 1)], role);
  if (role === 'guest') await room.publishing.startSelfPublish('mine', Gender.male, role, true);
  await vi.advanceTimersByTimeAsync(1000);
  const now = () => [
    room.isRegistered,
    room.role,
    room.getOnLiveUsers().map(({ publisher, muted }) => [publisher?.id, muted]),
    [...phone.inUse].sort(),
    nav.stack.filter(({ isPage }) => isPage).map(({ name }) => name),
    room.roomInfo.notice,
  ];
  const before = now();
  said.length = 0;
  let uid = 0;
  for (const ctrl of Object.values(Kind).filter((kind) => typeof kind === 'number'))
    for (const extra of told)
      for (const target of ['r1', String(ME)]) {
        const rcMsg = { targetId: 'r1', senderUserId: String(STRANGER), messageUId: `u${++uid}`, sentTime: Date.now() };
        const sender = new UserInfo({ id: STRANGER, gender: Gender.female });
        const message = new RoomMessageCtrl(rcMsg as ImMessage, sender, ctrl, target, JSON.stringify(extra));
        room.messageAgent.handleRoomMessageReceived(message, 0, false, false);
      }
  await vi.advanceTimersByTimeAsync(2000);
  expect(now()).toEqual(before);
  // He may invite the user to a date, and learns once that it isn't the time.
  expect(said.map(([kind]) => kind).filter((kind) => kind !== 'responseToCarryToRoomCompany')).toEqual([]);
  expect(said.length).toBeLessThan(2);
});
