import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { Inbox } from '#/control/message/inbox';
import { receiveMessage } from '#/control/message/receive';
import { CompanyCall } from '#/features/calls/call';
import { receiveChats } from '#/features/chat/receive';
import { Dadavav } from '#/model/dadavav';
import type { ImMessage } from '#/platform/im/types';
import { as } from '../../../sandbox/test_services';
import { receivePrivateCtrlMsg } from './receive_private';

vi.mock('#/model/extra_json', () => import('../../../sandbox/every_key'));

const [ME, STRANGER] = [100021, 100023];
const logout = vi.fn<NonNullable<typeof Inbox.slots.logout>>();
let told: Set<string>;

beforeEach(() => {
  openApp({ '/index': { view: () => null } }, '/index');
  as({ id: ME, gender: 1 });
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, { role: 1 });
  receiveChats();
  Object.assign(Inbox.slots, { logout, onPrivateCtrlMsgReceived: receivePrivateCtrlMsg });
  told = new Set();
  const emit = emiter.emit.bind(emiter);
  vi.spyOn(emiter, 'emit').mockImplementation((name, ...about) => {
    told.add(name);
    emit(name, ...about);
  });
});
afterEach(() => {
  Inbox.slots = {};
});

/** What a stranger may do: write, call, invite, ask for the mic, and answer the user's greeting. */
const ofPeople = [
  'message.arrived',
  'call_record_message', // only has the server asked
  'join-live-invitation-received',
  'join-live-invitation-unread-count-changed',
  'request_to_join_private_room',
  'convert_private_room_msg_received', // the room follows its host alone
  'hide_chat_make_friends_reward',
  'remove_from_group',
];

const ways: [type: number, objectName: string, kinds: object][] = [
  [1, 'QV:PrivateCtrlMsg', Kind],
  [1, 'QV:PrivateCtrlMsgPC', Kind],
  [3, 'QV:GroupCtrlMsg', GroupMessageCtrlType],
  [3, 'QV:GroupCtrlMsgPC', GroupMessageCtrlType],
];

/** Under every key, or `words` where texts belong. */
const everywhere = (value: unknown, words?: unknown): Json => ({ '*': value, words });
const NOW = Math.floor(Date.now() / 1000);
const ROOM = { room_id: '880001', live_id: '1', room_type: 'PRIVATE' };

test.each<[string, unknown]>([
  ['no JSON', '{"level": '],
  ['a list', '[1, 2]'],
  ['nothing', null],
  ...[0, 1, 2, 3, 4, 5, 6, 7, ME, NOW].map((number) => [`${number}`, everywhere(number, '880001')] as [string, Json]),
  ['a call', { action_type: 1, company_record_id: '3' }],
  ['the end of one', { action_type: 6, company_record_id: '3' }],
  ['the way to a camera', { action_type: 5, stream_id: '1_1', room_info: { ...ROOM, room_type: 'ROOM_COMPANY' } }],
  ['an answer that nobody waits for', { ...ROOM, response_to_guest_request: 1 }],
  ['the news that he is live', { ...ROOM, create_time: NOW, join_time: NOW, relationship: 1 }],
  ['the reader’s own id', everywhere(ME)],
  ['his own id as a text', everywhere(String(STRANGER))],
  ['numbers beyond counting', everywhere(1e308)],
  ['numbers below all', everywhere(-(2 ** 53))],
  ['yes', everywhere(true)],
  ['records within records', everywhere(everywhere(everywhere(1)))],
  ['lists of records', everywhere([everywhere(1), null])],
  ['endless texts', everywhere('\u202e<b>牵'.repeat(1000))],
  ['foreign addresses', everywhere('https://evil.example/?who')],
  ['links', everywhere('quelvar://com.tesmar.morva/enter_room?room_id=880001&room_type=LIVE&live_id=1')],
  ['a lockout', { changed_type: 6, changed_value: { level: 3 } }],
  ['a way out of the record', '{"__proto__": {"role": 1}, "constructor": {"prototype": {"id": 1}}}'],
])('a stranger sends %s, as each kind of message', async (_, extra) => {
  const before = JSON.stringify(Dadavav.instance.currentLogonUser);
  const pages = () => nav.stack.filter((route) => route.isPage);
  const open = pages();
  for (const [conversationType, objectName, kinds] of ways)
    for (const ctrl of Object.values(kinds).filter((kind) => typeof kind === 'number')) {
      const user = { id: String(STRANGER), name: '陈默', extra: '{"local_user_ver":4}' };
      const about = { conversationType, targetId: String(STRANGER), senderUserId: String(STRANGER), objectName };
      const content = decodeCustomMessageContent(objectName, { body: { ctrl, extra }, user });
      await receiveMessage({ ...about, content, sentTime: Date.now(), messageUId: 'u' } as ImMessage, 0, false, false);
    }
  await new Promise((soon) => setTimeout(soon, 100));
  expect(JSON.stringify(Dadavav.instance.currentLogonUser)).toBe(before);
  expect([pages(), logout.mock.calls, ({} as { role?: number }).role]).toEqual([open, [], undefined]);
  expect(nav.stack.length - open.length).toBeLessThan(2); // one question may be open
  expect(CompanyCall.current?.isAnswered).not.toBe(true); // it may ring
  expect([...told].filter((event) => !ofPeople.includes(event))).toEqual([]);
  CompanyCall.current?.finish();
});
