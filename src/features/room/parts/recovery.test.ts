import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ROOM_IS_GONE, roomAction } from '#/api/room_action';
import { registry, wakeUp } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { JoinLiveUser } from '#/model/join_live_user';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomUserRole } from '#/model/room_user';
import { UserInfo } from '#/model/user';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import { streamEngine } from '#/platform/stream/engine';
import { Failure } from '#/platform/stream/protocol';
import { type Stream, Update } from '#/platform/stream/types';
import { getLastMuteTimes } from '#/utils/prefs/live_room';
import { isUserOnLive } from '../pre_check';
import { RoomAgent } from '../room_agent';
import { RoomController } from '../room_controller';
import { enteredRoom, stream, testPhone, testServices } from '../test_room';
import { LONGEST_MUTE } from './muting';

const [ME, HOST] = [7, 1];
const LOST = 1;
let phone: ReturnType<typeof testPhone>;
let services: ReturnType<typeof testServices>;

beforeEach(() => {
  vi.useFakeTimers();
  openApp(Object.fromEntries(['/index', '/live_stop'].map((name) => [name, { view: () => null }])), '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, nick: '江一舟', gender: 2, session: 's' });
  phone = testPhone();
  services = testServices();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  registry.delete(RoomController, 'r1');
  Dadavav.instance.currentLogonUser = undefined;
});

async function onMic(role: RoomUserRole = 'guest', roomType = 'LIVE') {
  const about = role === 'host' ? { owner: ME, hostStreamId: 'mine' } : { owner: HOST };
  const room = registry.put(await enteredRoom({ ...about, roomType }, [stream(HOST, 0)], role), 'r1');
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  if (role !== 'audience') await room.publishing.startSelfPublish('mine', role === 'host' ? 0 : 2, role, true);
  return room;
}

/** What the streaming service answers from now on, after so many failures. */
function serviceIsBack(failures: number, streams: Stream[]) {
  const login = vi.mocked(streamEngine.room.login).mockClear();
  for (let i = 0; i < failures; i++) login.mockResolvedValueOnce({ code: LOST, streams: [] });
  login.mockResolvedValue({ code: 0, streams });
  return login;
}

/** The engine has tried for long and lets go of everything. */
function lose(room: RoomController) {
  phone.inUse.delete('stream');
  room.streamAgent.onZegoLiveRoomDisconnect(LOST);
}

const seats = (room: RoomController) =>
  room.onLiveUsersController.onLiveItems.map(({ onLiveUser }) => onLiveUser?.streamId ?? '').join();

test.each<[who: string, role: RoomUserRole, streams: Stream[], seated: string, role: RoomUserRole]>([
  ['a viewer', 'audience', [stream(HOST, 0)], 'stream of 1,,', 'audience'],
  ['the host', 'host', [], 'mine,,', 'host'],
  ['a guest', 'guest', [stream(HOST, 0)], 'stream of 1,,mine', 'guest'],
  ['a guest whose seat is taken', 'guest', [stream(9, 2)], ',,stream of 9', 'audience'],
])('%s comes back after a lost connection', async (_who, role, streams, seated, then) => {
  const room = await onMic(role);
  const login = serviceIsBack(2, streams);
  lose(room);
  await vi.advanceTimersByTimeAsync(15_000);
  expect([...phone.inUse]).toEqual([]);
  expect(login).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(10_000);
  expect([seats(room), room.role]).toEqual([seated, then]);
  expect(phone.inUse.has('stream')).toBe(then !== 'audience');
  if (then !== role) expect(roomAction.doEndLink).toHaveBeenCalledWith('r1', 'l1', 'mine');
});

test('a host who comes back sees a guest who has noticed nothing, though his app could begin anew', async () => {
  const room = await onMic('host');
  serviceIsBack(0, [{ ...stream(9, 1), extraInfo: JSON.stringify({ pos: 1, feature_flag: 1 }) }]);
  const play = vi.spyOn(streamEngine.player, 'start');
  lose(room);
  await vi.advanceTimersByTimeAsync(1000);
  expect(play).toHaveBeenCalledWith('stream of 9');
});

test.each([['ROOMCHAT'], ['ROOMPLAY']])('in %s whoever comes meanwhile takes nobody’s seat', async (kind) => {
  const room = await onMic('guest', kind);
  serviceIsBack(1, [stream(HOST, 0), stream(9, 1)]);
  lose(room);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(seats(room)).toMatch(/^stream of 1,stream of 9,mine,/);
  expect(room.role).toBe('guest');
});

test.each<[what: string, streams: Stream[], told: string[]]>([
  ['goes on when he is back', [stream(HOST, 0)], ['onJoinLive', 'onBackOnMic']],
  ['is over where another has his seat', [stream(9, 2)], ['onJoinLive', 'onOffLive']],
])('the turn of a guest whose connection is lost %s', async (_what, streams, told) => {
  const tell = vi.spyOn(RoomController.prototype, 'tell');
  const room = await onMic();
  serviceIsBack(1, streams);
  lose(room);
  expect(isUserOnLive()).toBe(true);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(tell.mock.calls.flatMap(([hook]) => (/Live|OnMic/.test(hook) ? hook : []))).toEqual(told);
});

test('what a guest has paid with lasts no longer than it did, though his connection is lost', async () => {
  const room = await onMic('audience');
  const freeTicketEndTime = Math.trunc(Date.now() / 1000) + 60;
  const ticket = { useFreeTicket: true, freeTicketEndTime, isNewbie: true };
  await room.publishing.startSelfPublish('mine', 2, 'guest', true, ticket);
  serviceIsBack(1, [stream(HOST, 0)]);
  lose(room);
  await vi.advanceTimersByTimeAsync(20_000);
  const own = { useFreeTicket: true, freeTicketEndTime, isNewBie: true, republish: true };
  expect(room.onLiveUsersController.getSelfOnLiveUser()).toMatchObject(own);
  expect(room.publishing.getSelfJoinLiveDuration()).toBe(20);
  await vi.advanceTimersByTimeAsync(41_000);
  expect(room.role).toBe('audience');
});

test('a microphone opens in time, though the connection is lost at that moment', async () => {
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  const room = await onMic('guest', 'SEVENROOM');
  await room.muting.mutePublish(true);
  await vi.advanceTimersByTimeAsync(LONGEST_MUTE - 5000);
  serviceIsBack(1, [stream(HOST, 0)]);
  lose(room);
  await vi.advanceTimersByTimeAsync(20_000);
  expect([room.onLiveUsersController.getSelfOnLiveUser()?.muted, room.muting.isCountingDown]).toEqual([false, false]);
});

test('a host whose connection is lost promises nobody a seat that may be taken', async () => {
  const room = await onMic('host');
  const man = new UserInfo({ id: 8, gender: 2 });
  const isFree = () => room.applying.checkUserCanJoinLiveDirectly(man);
  const before = isFree();
  serviceIsBack(1, [stream(9, 2)]);
  lose(room);
  const meanwhile = isFree();
  await vi.advanceTimersByTimeAsync(20_000);
  expect([before, meanwhile, isFree()]).toEqual([true, false, false]);
});

test('whoever leaves the mic or comes there while the connection is lost has done so afterwards', async () => {
  const room = await onMic('audience');
  const tell = vi.spyOn(room, 'tell');
  serviceIsBack(0, [stream(9, 2)]);
  lose(room);
  await vi.advanceTimersByTimeAsync(1000);
  const news = tell.mock.calls.filter(([hook]) => hook.startsWith('onSeat'));
  expect(news.map(([hook, user]) => [hook, (user as LiveRoomOnLiveUser).publisher?.id])).toEqual([
    ['onSeatLeft', HOST],
    ['onSeatTaken', 9],
  ]);
  await vi.advanceTimersByTimeAsync(30_000);
  expect([room.isRegistered, nav.current.name]).toEqual([false, '/live_stop']);
});

test('nobody is seen or heard again who had closed his camera and his microphone', async () => {
  const room = await onMic();
  await room.publishing.enableCameraStatus(false);
  await room.muting.mutePublish(true);
  await room.recovery.onLiveRoomPublishStateUpdate(5, 'mine', {});
  const dark = () => [phone.inUse.has('stream'), phone.inUse.has('camera'), phone.inUse.has('microphone')];
  expect(dark()).toEqual([true, false, false]);
  serviceIsBack(0, [stream(HOST, 0)]);
  lose(room);
  const times = getLastMuteTimes();
  await room.muting.mutePublish(true); // without a seat it looks open
  expect(getLastMuteTimes()).toBe(times);
  await vi.advanceTimersByTimeAsync(1000);
  expect(dark()).toEqual([true, false, false]);
  expect(room.onLiveUsersController.getSelfOnLiveUser()).toMatchObject({ muted: true, cameraStatus: 1 });
  await room.muting.onCurrentUserMute(new UserInfo({ id: HOST }), false);
  expect(dark()).toEqual([true, false, false]);
});

test.each<[what: string, act: (room: RoomController) => unknown, logins: number]>([
  ['leaves the room', (room) => room.leaveRoom(), 1],
  ['steps down', (room) => room.mic.handleGuestOffLive(), 4],
])('whoever %s while the connection is lost stays off the mic', async (_what, act, logins) => {
  const room = await onMic();
  const login = serviceIsBack(3, [stream(HOST, 0)]);
  lose(room);
  await vi.advanceTimersByTimeAsync(5000);
  await act(room);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(login).toHaveBeenCalledTimes(logins);
  expect([...phone.inUse]).toEqual([]);
  expect(services.server.isLinked).toBe(false);
});

test('whoever was thrown out while his connection was lost learns it at once', async () => {
  const room = await onMic('audience');
  vi.mocked(streamEngine.room.login).mockResolvedValue({ code: Failure.Refused, streams: [] });
  lose(room);
  await vi.advanceTimersByTimeAsync(3000);
  expect([room.isRegistered, services.toast.at(-1)]).toEqual([false, '抱歉，你已被踢出直播间']);
});

test('after thirty logins the user is told to leave', async () => {
  const room = await onMic('audience');
  const login = serviceIsBack(99, []);
  lose(room);
  lose(room); // one loop is enough
  await vi.advanceTimersByTimeAsync(600_000);
  expect(login).toHaveBeenCalledTimes(30);
  expect(nav.current.isPage).toBe(false);
});

test('whoever was without a network for long is back in the room as soon as there is one', async () => {
  const listeners = new Set<(now: Connection) => void>();
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  });
  const room = await onMic('audience');
  serviceIsBack(30, [stream(HOST, 0)]);
  lose(room);
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect([nav.current.isPage, seats(room)]).toEqual([false, ',,']);
  for (const tell of [...listeners]) tell('wifi');
  await vi.advanceTimersByTimeAsync(1000);
  expect([nav.current.isPage, seats(room)]).toEqual([true, 'stream of 1,,']);
});

test('whoever loses the connection again while he still learns who is on the mic comes back all the same', async () => {
  const room = await onMic();
  const login = serviceIsBack(0, [stream(HOST, 0)]);
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementationOnce(
    () => new Promise((done) => setTimeout(done, 5000)),
  );
  lose(room);
  await vi.advanceTimersByTimeAsync(1000);
  lose(room);
  await vi.advanceTimersByTimeAsync(20_000);
  expect([login.mock.calls.length, seats(room), room.role]).toEqual([2, 'stream of 1,,mine', 'guest']);
});

test('whoever comes to the mic at the moment when his connection is back stays there', async () => {
  const room = await onMic('audience');
  serviceIsBack(0, [stream(HOST, 0)]);
  vi.spyOn(room.stage, 'startPlayAllOnLiveUserStreams').mockImplementation(async () => {
    await room.publishing.startSelfPublish('mine', 2, 'guest', true);
  });
  lose(room);
  await vi.advanceTimersByTimeAsync(1000);
  expect([seats(room), room.role]).toEqual([',,mine', 'guest']);
});

test('a stream that fails is published three times more, then the room is entered anew', async () => {
  const room = await onMic();
  const login = serviceIsBack(0, [stream(HOST, 0)]);
  const publish = vi.mocked(streamEngine.publisher.start).mockClear();
  for (let i = 1; i <= 3; i++) {
    await room.recovery.onLiveRoomPublishStateUpdate(5, 'mine', {});
    expect(publish).toHaveBeenCalledTimes(i);
  }
  expect(login).not.toHaveBeenCalled();
  await room.recovery.onLiveRoomPublishStateUpdate(5, 'mine', {});
  expect(login).toHaveBeenCalledOnce();
  expect([seats(room), room.role]).toEqual(['stream of 1,,mine', 'guest']);
  await room.leaveRoom();
  await room.recovery.onLiveRoomPublishStateUpdate(5, 'mine', {});
  expect([...phone.inUse]).toEqual([]);
});

const hostGoes = (room: RoomController) =>
  room.streamAgent.watching.onZegoLiveRoomStreamUpdated(Update.Deleted, [stream(HOST, 0)]);
const hostComes = (room: RoomController) =>
  room.streamAgent.watching.onZegoLiveRoomStreamUpdated(Update.Added, [stream(HOST, 0)]);

test('a host who stays away for half a minute has closed the room', async () => {
  const room = await onMic();
  await hostGoes(room);
  await vi.advanceTimersByTimeAsync(29_000);
  expect(services.toast).toEqual(['红娘暂时离开了，请稍等一会呦']);
  expect([seats(room), room.isRegistered]).toEqual([',,mine', true]);
  await vi.advanceTimersByTimeAsync(2000);
  expect([room.isRegistered, nav.current.name, [...phone.inUse]]).toEqual([false, '/live_stop', []]);
});

test('a phone that slept while the host was away for a moment stays in the room', async () => {
  knowsRoom();
  const room = await onMic('audience');
  await hostGoes(room);
  vi.setSystemTime(Date.now() + 3_600_000);
  wakeUp();
  await vi.advanceTimersByTimeAsync(1000); // until the streams are told anew
  await hostComes(room);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([seats(room), room.isRegistered]).toEqual(['stream of 1,,', true]);
});

const answer = (data?: object, code = 0, message?: string) => new ApiResponse(code, message, data as Json);

test('a guest waits for a host who is back for a moment, and goes ahead into a private room', async () => {
  vi.spyOn(roomAction, 'doGetRoomInfo').mockResolvedValue(new ApiResponse(ROOM_IS_GONE, '直播已结束'));
  const room = await onMic();
  await hostGoes(room);
  vi.spyOn(room.convertPrivateController, 'awaitsHost', 'get').mockReturnValue(true);
  await hostComes(room);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(room.isRegistered).toBe(true);
  await vi.advanceTimersByTimeAsync(6000);
  expect([room.isRegistered, nav.current.name]).toEqual([false, '/live_stop']); // the host has invited nobody
});

function knowsRoom(room_type = 'LIVE') {
  const told = { room_id: 'r1', live_id: 'l1', room_type, owner: HOST };
  vi.spyOn(roomAction, 'doGetRoomInfo').mockResolvedValue(answer(told));
  vi.spyOn(roomAction, 'doJoin').mockResolvedValue(answer(told));
}

test('when the host is back he hears again who waits for the mic', async () => {
  knowsRoom();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 1, session: 's' });
  const room = await onMic('audience');
  await room.applying.requestJoinLive({ manual: true, positive: true });
  await hostGoes(room);
  await hostComes(room);
  await vi.advanceTimersByTimeAsync(1000);
  expect(services.said.filter(([kind]) => kind === 'joinLiveRequest')).toHaveLength(2);
  expect(room.applying.checkUserHasRequestToJoinLive(ME)).toBeDefined();
});

test.each<[what: string, refuse: () => unknown, seated: string, role: RoomUserRole]>([
  ['joins anew by himself', () => {}, 'stream of 1,,again', 'guest'],
  [
    'is told why he may not',
    () => vi.mocked(roomAction.doRequestJoinLive).mockResolvedValue({ errorCode: 815, errorMsg: '麦位已满' }),
    'stream of 1,,',
    'audience',
  ],
  [
    'leaves the mic where his stream fails',
    () => Object.assign(phone.answers, { start: [false] }),
    'stream of 1,,',
    'audience',
  ],
])('when the host is back a guest %s', async (_what, refuse, seated, role) => {
  knowsRoom();
  const room = await onMic();
  services.server.link = { streamId: 'again', position: 2 };
  await hostGoes(room);
  refuse();
  await hostComes(room);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([seats(room), room.role, room.isRegistered]).toEqual([seated, role, true]);
  expect([phone.inUse.has('stream'), services.server.isLinked]).toEqual([role === 'guest', role === 'guest']);
});

test('when the host is back nobody is put out of the room because an answer got lost', async () => {
  knowsRoom();
  for (const ask of [roomAction.doGetRoomInfo, roomAction.doJoin])
    vi.mocked(ask).mockResolvedValueOnce(answer(undefined, -1));
  const room = await onMic('audience');
  await hostGoes(room);
  await hostComes(room);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([seats(room), room.isRegistered]).toEqual(['stream of 1,,', true]);
  expect(room.actionAgent.joinTimestamp).toBeGreaterThan(0); // the server has the user in the room, too
});

test.each([0, 1])(
  'when the host is back, guests who need not join anew still have their seats: %i answers lost',
  async (lost) => {
    knowsRoom('ANGEL');
    const room = await onMic('guest', 'ANGEL');
    room.actionAgent.enter({});
    services.server.isLinked = true;
    if (lost) vi.mocked(roomAction.doJoin).mockResolvedValueOnce(answer(undefined, -1));
    await hostGoes(room);
    await hostComes(room);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(roomAction.doJoin).toHaveBeenCalledTimes(1 + lost);
    expect([room.role, services.server.isLinked]).toEqual(['guest', true]);
  },
);

test.each<[what: string, link: object, streamId: string | undefined, told?: RegExp]>([
  ['finds his seat again', { streamId: 'again', position: 1 }, 'again'],
  ['has lost it to another', { errorCode: 1006 }, undefined, /已有其他嘉宾/],
  ['has used up his card', { streamId: 'again', position: 1, endTime: 5 }, undefined, /体验已结束/],
  ['hears nothing of it', { errorCode: -1, isUnknown: true }, undefined, /网络/],
])('a guest who enters anew %s', async (_what, link, streamId, told) => {
  const linkUser = { 1: new JoinLiveUser({ id: ME, streamId: 'mine' }) };
  const room = await enteredRoom({ owner: HOST, linkUser });
  services.server.link = link;
  expect((await room.recovery.checkUserShouldRepublish(ME))?.streamId).toBe(streamId);
  expect(services.toast).toEqual(told ? [expect.stringMatching(told)] : []);
  const isGivenBack = vi.mocked(roomAction.doEndLink).mock.calls.length > 0;
  expect(isGivenBack).toBe('endTime' in link);
});
