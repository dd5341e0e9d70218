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
import type { RoomController } from './room_controller';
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

/** Contents that a listener's app could send. */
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

const KINDS = Object.values(Kind).filter((kind) => typeof kind === 'number') as Kind[];
let uid = 0;

/** Each kind of message with all of this, to the room and to the user. */
async function say({ messageAgent }: RoomController, from: number, kinds: readonly Kind[], after = async () => {}) {
  for (const ctrl of kinds)
    for (const extra of told)
      for (const target of ['r1', String(ME)]) {
        const rcMsg = { targetId: 'r1', senderUserId: String(from), messageUId: `u${++uid}`, sentTime: Date.now() };
        const sender = new UserInfo({ id: from, gender: Gender.female });
        const message = new RoomMessageCtrl(rcMsg as ImMessage, sender, ctrl, target, JSON.stringify(extra));
        messageAgent.handleRoomMessageReceived(message, 0, false, false);
        await after();
      }
}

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
  await say(room, STRANGER, KINDS);
  await vi.advanceTimersByTimeAsync(2000);
  expect(now()).toEqual(before);
  // An invitation to a date is answered with a refusal.
  expect(said.map(([kind]) => kind).filter((kind) => kind !== 'responseToCarryToRoomCompany')).toEqual([]);
});

const ENDINGS = [Kind.closeLiveRoom, Kind.kickOutRoom, Kind.kickOffLive];

test.each([
  ['LIVE', 'guest', Gender.female],
  ['LIVE', 'guest', Gender.male],
  ['LIVE', 'audience', Gender.male],
  ['PRIVATE', 'guest', Gender.male],
  ['ROOMPLAY', 'audience', Gender.female],
] as const)(
  'whatever the host of a %s room says, her %s (%i) can still use it, and opens his devices himself',
  async (roomType, role, gender) => {
    const phone = testPhone();
    testServices();
    Object.assign(Dadavav.instance.currentLogonUser ?? {}, { gender });
    const room = await enteredRoom({ owner: HOST, roomType }, [stream(HOST, 0)], role);
    if (role === 'guest') await room.publishing.startSelfPublish('mine', gender, role, true);
    room.publishing.isWilling = false;
    const devices = () => [...phone.inUse].sort();
    const before = devices();
    const wrong = new Set<string>();
    for (const kind of KINDS.filter((one) => !ENDINGS.includes(one)))
      await say(room, HOST, [kind], async () => {
        await vi.advanceTimersByTimeAsync(20);
        if (nav.stack.length > 3) wrong.add(`${Kind[kind]} covers the room`);
        if (devices().some((device) => !before.includes(device))) wrong.add(`${Kind[kind]} opens a device`);
      });
    await vi.advanceTimersByTimeAsync(40_000);
    expect([[...wrong], nav.stack.length, room.isRegistered]).toEqual([[], 1, true]);
  },
);
