import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { pushBare } from '#/base/test_pages';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Gender } from '#/model/gender';
import { CompanyUser } from '#/model/listed_users';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import '#/platform/channels/network';
import { Dadavav } from '#/model/dadavav';
import * as host from '#/platform/host';
import { streamEngine } from '#/platform/stream/engine';
import * as toasts from '#/utils/toast/toast_util';
import { startServices } from '../../../sandbox/services';
import type { RoomKind } from '../../../sandbox/world/rooms';
import { type JumpOptions, jumpToRoom } from './jump_to_room';
import { RoomAgent } from './room_agent';
import { testRoom } from './test_room';

const ME = 100021;
const HOST = 100001;
const PAGES = [
  '/',
  '/index',
  '/live_dating',
  '/live_room',
  '/seven_kingdom_room',
  '/angel_room',
  '/play_room',
  '/chat_room',
];

let services: Awaited<ReturnType<typeof startServices>>;
let told: unknown[];
const { server } = settings;

beforeAll(async () => {
  services = await startServices({ port: 0 });
  services.world.recall({ people: [], sessions: [['my-session', ME]], tokens: [], phones: [] });
  settings.server = services.address.slice(0, -1);
});
afterAll(async () => {
  settings.server = server;
  await services.server.close();
});

beforeEach(() => {
  vi.spyOn(streamEngine.room, 'prepare').mockReturnValue();
  told = [];
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((message) => void told.push(message));
  openApp(Object.fromEntries([...PAGES, '/company_room'].map((name) => [name, { view: () => null }])), '/index');
  void nav.push('/live_dating');
  logIn();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

function logIn(about: Partial<UserInfo> = {}) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, session: 'my-session', gender: Gender.male, ...about });
}

/** A room of the sample world, as its card tells of it. */
function card(kind: RoomKind, owner = HOST) {
  const { id, liveId } = services.world.rooms.open(owner, kind, { name: '晚风' });
  return new RoomInfo({ roomId: id, liveId, roomType: kind });
}

/** The user is in a room already. */
async function enterOther(about: Partial<RoomInfo> = {}) {
  const room = testRoom({ roomId: 'other', ...about });
  await RoomAgent.registerRoomController(room);
  void pushBare('/live_room');
  return room;
}

const stack = () => nav.stack.map(({ name }) => name);
const args = () => nav.current.args as Json & { room_info: RoomInfo; room_user: { role: string } };

test.each<[RoomKind, page: string, more: Json]>([
  ['LIVE', '/live_room', { be_invited_by_host: true, open_gift_wrap_delayed: 5000 }],
  ['SEVENROOM', '/seven_kingdom_room', {}],
  ['SEVENFRIEND', '/seven_kingdom_room', {}],
  ['ANGEL', '/angel_room', {}],
  ['ROOMPLAY', '/play_room', {}],
  ['ROOMCHAT', '/chat_room', {}],
])('opens the page of a room of the kind %s', async (kind, page, more) => {
  const room = card(kind);
  const left = vi.spyOn(RoomAgent, 'leaveAllRoom');
  expect(
    await jumpToRoom(room, 'hall', { actionToken: 'lg', token: 'abc', beInvitedByHost: true, acceptInvite: true }),
  ).toBe(true);
  expect([stack(), left.mock.calls.length, told]).toEqual([['/index', '/live_dating', page], 1, []]);
  expect(args()).toMatchObject({
    jump_source: 'hall',
    action_token: expect.stringMatching(/^lg\*\d{13}$/),
    accept_invite: true,
    ...more,
  });
  expect(args().room_user).toMatchObject({ user: { id: ME }, role: 'audience' });
  expect(args().room_info).toBe(room);
  expect(room).toMatchObject({
    roomName: '晚风',
    owner: HOST,
    creator: { id: HOST },
    token: expect.stringMatching(/^abc_\d{13}$/),
  });
  if (kind === 'ROOMCHAT') expect(room.showId).not.toBe('');
});

test('leaves the room where the user is, and takes its page away', async () => {
  const other = await enterOther();
  expect(await jumpToRoom(card('SEVENFRIEND', ME), 'hall')).toBe(true);
  expect(other.leaveRoom).toHaveBeenCalled();
  expect(stack()).toEqual(['/index', '/seven_kingdom_room']);
  expect(args().room_user.role).toBe('host');
  expect(args()).not.toHaveProperty('action_token');
});

const gone = () => new RoomInfo({ roomId: 'gone', liveId: 'gone01', roomType: 'LIVE' });

test.each<[string, () => RoomInfo | Promise<RoomInfo>, toast: string | undefined, JumpOptions?]>([
  ['without a kind', () => new RoomInfo({ roomId: 'r', roomType: ' ' }), '房间数据异常'],
  ['without an id', () => new RoomInfo({ roomType: 'LIVE' }), '房间数据异常'],
  [
    'of a newer kind',
    () => new RoomInfo({ roomId: 'r', roomType: 'constructor' }),
    '暂不支持该直播间类型，请升级到最新版本',
  ],
  [
    'for games where these are off',
    () => {
      vi.spyOn(DorvZTConfigManager.instance, 'playRoomOnOff', 'get').mockReturnValue(false);
      return card('ROOMPLAY');
    },
    '内测功能暂未开放',
  ],
  [
    'for two, without the other',
    () => card('ROOM_COMPANY'),
    undefined,
    { companyUser: new CompanyUser(), publishStreamId: 's' },
  ],
  ['that is closed', gone, '直播已结束，去看看别的房间吧'],
  [
    'while the server is away',
    () => {
      settings.server = 'http://localhost:1';
      return gone();
    },
    '读取直播间信息失败，请稍后重试',
  ],
])('refuses a room %s, and the user stays where he is', async (_which, make, toast, options) => {
  const other = await enterOther();
  const before = stack();
  expect(await jumpToRoom(await make(), 'hall', options)).toBe(false);
  settings.server = services.address.slice(0, -1);
  expect(told).toEqual(toast ? [toast] : []);
  expect([other.leaveRoom.mock.calls.length, stack()]).toEqual([0, before]);
});

test.each([
  ['host', ME, '你当前正在开播，请关播后再前往围观'],
  ['guest', HOST, '你当前正在上麦，请下麦后再前往围观'],
])('nobody leaves a mic by accident: %s', async (_role, owner, toast) => {
  const other = await enterOther({ owner });
  other.sit(ME);
  expect(await jumpToRoom(card('LIVE'), 'hall')).toBe(false);
  expect([told, other.leaveRoom.mock.calls.length]).toEqual([[toast], 0]);
});

test('leads back to the room where the user is', async () => {
  const room = card('ANGEL');
  await enterOther({ roomId: room.roomId });
  void nav.push('/live_dating');
  expect(await jumpToRoom(room, 'hall')).toBe(false);
  expect([told, stack()]).toEqual([['你已在此直播间'], ['/index', '/live_dating', '/live_room']]);
});

test('lets one entry run at a time, and the next after whatever became of it', async () => {
  const [first, second] = [card('LIVE'), card('ANGEL', 100002)];
  expect(await Promise.all([jumpToRoom(first, 'hall'), jumpToRoom(second, 'hall')])).toEqual([true, false]);
  expect([stack().at(-1), told]).toEqual(['/live_room', []]);
  vi.spyOn(RoomAgent, 'leaveAllRoom').mockRejectedValueOnce(new Error('broken'));
  expect([await jumpToRoom(second, 'hall'), await jumpToRoom(second, 'hall')]).toEqual([false, true]);
});

test('goes by the kind that the room is of by now', async () => {
  const room = card('ANGEL');
  room.roomType = 'LIVE';
  expect([await jumpToRoom(room, 'hall'), stack().at(-1)]).toEqual([true, '/angel_room']);
});

test('opens nothing for somebody who has logged out meanwhile', async () => {
  const entry = jumpToRoom(card('LIVE'), 'hall');
  Dadavav.instance.currentLogonUser = undefined;
  expect([await entry, stack()]).toEqual([false, ['/index', '/live_dating']]);
});

test.each([
  ['a man', { gender: Gender.male }, 'guest'],
  ['a woman', { gender: Gender.female }, 'host'],
  ['an administrator', { gender: Gender.female, userFlag: 8 }, 'audience'],
])('in a room for two, %s has a place of his own', async (_who, about, role) => {
  logIn(about);
  const companyUser = new CompanyUser({ id: 100030 });
  expect(await jumpToRoom(card('ROOM_COMPANY'), 'hall', { companyUser, publishStreamId: 's' })).toBe(true);
  expect(args()).toMatchObject({ room_user: { role }, company_user: companyUser, publish_stream_id: 's' });
});

test('iPhones may show the host instead of a live room', async () => {
  vi.spyOn(host, 'hostPlatform').mockReturnValue('ios');
  const hidden = vi.spyOn(UserConfigManager.instance, 'profitHidden', 'get').mockReturnValue(true);
  const shown = vi.spyOn(jumpUtil, 'jumpToUserDataPage').mockResolvedValue(undefined);
  const room = Object.assign(card('LIVE'), { owner: HOST });
  expect(await jumpToRoom(room, 'feed')).toBe(true);
  expect(await jumpToRoom(card('LIVE'), 'push')).toBe(true); // a link doesn't say whose it is
  const hosts = [
    [HOST, { fromPage: 'feed' }],
    [HOST, { fromPage: 'push' }],
  ];
  expect([shown.mock.calls, stack()]).toEqual([hosts, ['/index', '/live_dating']]);
  hidden.mockReturnValue(false);
  await jumpToRoom(room, 'feed');
  expect(stack().at(-1)).toBe('/live_room');
});
