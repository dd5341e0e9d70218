import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { pushBare } from '#/base/test_pages';
import * as alert from '#/components/dialog/confirm_dialog';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { Dadavav } from '#/model/dadavav';
import type { RoomUserRole } from '#/model/room_user';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { enteredRoom, stream, testPhone, testServices } from '../test_room';

/** The page and the message that each user gets when a room ends. */

const [ME, HOST] = [7, 1];
const PAGES = [
  '/index',
  '/live_room',
  '/company_room',
  '/profile',
  '/chat',
  '/live_stop',
  '/host_live_stop',
  '/private_audience_stop',
  '/private_audience_quit',
  '/private_host_stop',
  '/private_join_live_timeup',
  '/company_room_stop',
];
let phone: ReturnType<typeof testPhone>;
let services: ReturnType<typeof testServices>;

beforeEach(() => {
  openApp(Object.fromEntries(PAGES.map((name) => [name, { view: () => null }])), '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, nick: '江一舟', gender: 2, session: 's', role: 0 });
  phone = testPhone();
  services = testServices();
  vi.spyOn(duvArurConfig, 'isShowMatchmakerEvaluation', 'get').mockReturnValue(true);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/** In a room whose page is open, since a minute. */
async function inRoom(roomType: string, role: RoomUserRole) {
  const owner = role === 'host' ? ME : HOST;
  const others = role === 'host' ? [] : [stream(HOST, 0)];
  const room = await enteredRoom({ owner, roomType }, others, role);
  void pushBare('/chat');
  void pushBare(roomType === 'ROOM_COMPANY' ? '/company_room' : '/live_room');
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  if (role !== 'audience') await room.publishing.startSelfPublish('mine', role === 'host' ? 0 : 1, role, true);
  const own = room.onLiveUsersController.getSelfOnLiveUser();
  if (own) own.publishStartTime = Date.now() - 60_500;
  services.toast.length = 0;
  return room;
}

const stack = () => nav.stack.map(({ name }) => name).join(' ');
const args = () => nav.current.args as Json | undefined;
const closed = (room: RoomController) => room.closing.onCloseLiveRoom(new UserInfo({ id: HOST }), {});

type Ending = (room: RoomController) => unknown;
test.each<[kind: string, role: RoomUserRole, how: string, end: Ending, pages: string, told: string[]]>([
  ['LIVE', 'audience', 'leaves', (room) => room.closing.handleUserCloseRoom(), '/index', []],
  [
    'LIVE',
    'audience',
    'is thrown out',
    (room) => room.moderation.onKickOutRoom(),
    '/index',
    ['抱歉，你已被踢出直播间'],
  ],
  ['LIVE', 'audience', 'sees it end', closed, '/index /live_stop', []],
  ['LIVE', 'guest', 'sees it end', closed, '/index /live_stop', []],
  ['LIVE', 'host', 'closes it', (room) => room.closing.handleHostCloseRoom(), '/index /host_live_stop', []],
  ['PRIVATE', 'guest', 'leaves the mic', (room) => room.mic.handleGuestOffLive(), '/index /private_audience_quit', []],
  [
    'PRIVATE',
    'guest',
    'is out of time',
    (room) => room.mic.handleGuestOffLive({ kickOffLiveByAdmin: true, kickOffReasonCode: 817 }),
    '/index /private_join_live_timeup',
    [],
  ],
  [
    'PRIVATE',
    'guest',
    'is thrown out',
    (room) => room.moderation.onKickOutRoom(),
    '/index /private_audience_quit',
    ['抱歉，你已被踢出直播间'],
  ],
  ['PRIVATE', 'guest', 'sees it end', closed, '/index /private_audience_stop', []],
  ['PRIVATE', 'audience', 'sees it end', closed, '/index', []],
  ['PRIVATE', 'host', 'closes it', (room) => room.closing.handleHostCloseRoom(), '/index /private_host_stop', []],
  ['ROOM_COMPANY', 'guest', 'sees it end', closed, '/index /chat', ['通话已结束']],
  [
    'ROOM_COMPANY',
    'host',
    'closes it',
    (room) => room.closing.handleHostCloseRoom(),
    '/index /chat /company_room_stop',
    [],
  ],
])('%s: the %s who %s', async (kind, role, _how, end, pages, told) => {
  const room = await inRoom(kind, role);
  void end(room);
  await vi.waitFor(() => expect(stack()).toBe(pages));
  expect(services.toast).toEqual(told);
  expect([...phone.inUse]).toEqual([]);
  expect(room.isRegistered).toBe(false);
});

test('a guest is asked about the host, with the time that he was there', async () => {
  void closed(await inRoom('LIVE', 'guest'));
  await vi.waitUntil(() => args());
  expect(args()).toMatchObject({ show_host_evaluation: true, onlive_time_in_seconds: 60 });
});

test.each([
  ['LIVE', '/live_stop'],
  ['PRIVATE', '/private_audience_stop'],
])('%s: a guest whose streams are lost when it ends still was there', async (kind, page) => {
  const room = await inRoom(kind, 'guest');
  vi.mocked(streamEngine.room.login).mockReturnValue(new Promise(() => {}));
  void room.recovery.onLiveRoomDisconnect(1);
  void closed(room);
  await vi.waitFor(() => expect(nav.current.name).toBe(page));
  expect(args()).toMatchObject({ show_host_evaluation: true, onlive_time_in_seconds: 60 });
});

test.each<[string, Ending, string]>([
  ['it ends', closed, '红娘关闭了直播间'],
  ['he is thrown out', (room) => room.moderation.onKickOutRoom(), '抱歉，你已被踢出直播间'],
])('whoever looks at another page when %s stays there', async (_, end, told) => {
  const room = await inRoom('LIVE', 'audience');
  void pushBare('/profile');
  await end(room);
  expect(stack()).toBe('/index /chat /profile');
  expect(services.toast).toEqual([told]);
});

test.each<[who: string, role: RoomUserRole, carried: number[], told: string]>([
  ['a guest who stays behind', 'guest', [8], '红娘进入了viva了，直播间关闭'],
  ['a guest who comes along', 'guest', [ME], '红娘关闭了直播间'],
  ['a viewer', 'audience', [8], '红娘关闭了直播间'],
])('the host goes on into a companion room without %s', async (_who, role, carried, told) => {
  const room = await inRoom('LIVE', role);
  await room.exits.handleHostCloseLiveRoom({ jump_to_room_type: 'ROOM_COMPANY', carried_user_id_list: carried });
  expect(services.toast).toEqual([told]);
});

test('a host whose room is pushed reads first that the card ends with it', async () => {
  const room = await inRoom('PRIVATE', 'host');
  const answers = [false, true];
  const ask = vi.spyOn(alert, 'showConfirmDialog').mockImplementation(async () => answers.shift());
  room.hotPush.handleHotPushStart(Date.now() + 60_000);
  await room.closing.showHostCloseRoomAlertDialog();
  expect(room.isRegistered).toBe(true);
  void room.closing.showHostCloseRoomAlertDialog();
  await vi.waitFor(() => expect(stack()).toBe('/index /private_host_stop'));
  expect(ask).toHaveBeenCalledTimes(2);
});
