import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import type { Json } from '#/base/record';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { Inbox } from '#/control/message/inbox';
import { receiveMessage } from '#/control/message/receive';
import { receiveChats } from '#/features/chat/receive';
import { Dadavav } from '#/model/dadavav';
import type { ImMessage } from '#/platform/im/types';
import { as } from '../../../sandbox/test_services';
import { receivePrivateCtrlMsg } from './receive_private';

const STRANGER = 100023;
const logout = vi.fn<NonNullable<typeof Inbox.slots.logout>>();
let told: Set<string>;

beforeEach(() => {
  as({ id: 100021, gender: 1 });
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

/** He can write, call and invite, ask for the mic, and answer the user's greeting. */
const ofPeople = [
  'message.arrived',
  'call_record_message', // only has the server asked
  'join-live-invitation-received',
  'join-live-invitation-unread-count-changed',
  'request_to_join_private_room',
  'hide_chat_make_friends_reward',
];

const KEYS =
  'changed_type changed_value level status uid id target_uid group_id gid is_apply type msg_type popup_title feed_img ' +
  'link jump_uri activity_img_url toast_content tips content sendData receivedData gift gift_model room_id live_id ' +
  'room_type user data md_token full_content taste_question_card_model task_name income_today ' +
  'response_to_guest_request action_type';
const everywhere = (value: unknown): Json => Object.fromEntries(KEYS.split(' ').map((key) => [key, value]));

test.each<[string, unknown]>([
  ['no JSON', '{"level": '],
  ['a list', '[1, 2]'],
  ['nothing', null],
  ['objects for all', everywhere({ a: { b: [] } })],
  ['lists for all', everywhere([[null]])],
  ['endless texts', everywhere('\u202e<b>牵'.repeat(1000))],
  ['numbers beyond counting', everywhere(1e308)],
  ['a lockout', { ...everywhere(6), changed_value: { level: 3 } }],
  ['foreign addresses', everywhere('https://evil.example/?who')],
  ['a way out of the record', '{"__proto__": {"role": 1}, "constructor": {"prototype": {"id": 1}}}'],
])('a stranger sends %s, as each kind of message', async (_, extra) => {
  const before = JSON.stringify(Dadavav.instance.currentLogonUser);
  const pages = () => nav.stack.filter((route) => route.isPage);
  const open = pages();
  const kinds = Object.values(Kind).filter((kind) => typeof kind === 'number');
  for (const objectName of ['QV:PrivateCtrlMsg', 'QV:PrivateCtrlMsgPC'])
    for (const ctrl of kinds) {
      const user = { id: String(STRANGER), name: '陈默', extra: '{"local_user_ver":4}' };
      const about = { conversationType: 1, targetId: String(STRANGER), senderUserId: String(STRANGER), objectName };
      const content = decodeCustomMessageContent(objectName, { body: { ctrl, extra }, user });
      await receiveMessage({ ...about, content, sentTime: Date.now(), messageUId: 'u' } as ImMessage, 0, false, false);
    }
  expect(JSON.stringify(Dadavav.instance.currentLogonUser)).toBe(before);
  expect([pages(), logout.mock.calls, ({} as { role?: number }).role]).toEqual([open, [], undefined]);
  expect([...told].filter((event) => !ofPeople.includes(event))).toEqual([]);
});
