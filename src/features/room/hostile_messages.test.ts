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

const KEYS =
  'user_id updated_user_id type data users state target_user response_code carry_user_id action_type to_uids gift ' +
  'gift_count kick_user kick_end_time forbid_user forbid_end_time stream_id mute role auto_invite animation_item ' +
  'animation_index fromUser targetUser gifts coord price notice change_type scene text jump_uri visible_to_all';
const everywhere = (value: unknown): Json => Object.fromEntries(KEYS.split(' ').map((key) => [key, value]));

/** Whatever he names, he is only somebody who listens. */
const told: readonly Json[] = [
  {},
  everywhere(STRANGER),
  { ...everywhere(ME), kick_user: { id: ME }, target_user: { id: ME }, users: [{ id: ME }] },
  { ...everywhere(HOST), kick_user: { id: HOST }, response_code: 0, type: 0 },
  everywhere([[null]]),
  everywhere(-1e308),
  everywhere('\u202e<b>牵'.repeat(1000)),
];

test.each([
  ['LIVE', 'guest'],
  ['ROOMCHAT', 'audience'],
  ['PRIVATE', 'guest'],
  ['ROOM_COMPANY', 'guest'],
] as const)('whoever listens in a %s room moves nobody there, who is one of the %s', async (roomType, role) => {
  const phone = testPhone();
  const { said } = testServices();
  const room = await enteredRoom({ owner: HOST, roomType }, [stream(HOST, 0)], role);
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
