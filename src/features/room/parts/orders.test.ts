/*
 * Checks which orders a user obeys in a live room, and from whom. Orders come by two ways: as
 * control messages, which `say` hands to the room's `messageAgent`, and as JSON text of the stream
 * service, which `order` builds and `room.commands` reads. Most tests put the user on the mic with
 * `onMic`, send an order and compare `state` with what is expected. The tests share the logged-on
 * user, the recorded `services` and the counter of message ids; the rooms are left after a test
 * while that user is still set.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import type { RoomUserRole } from '#/model/room_user';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { texts } from '#/platform/storage/key_value.node';
import { setLastMuteTimes } from '#/utils/prefs/live_room';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { enteredRoom, stream, testPhone, testServices } from '../test_room';
import { LONGEST_MUTE } from './muting';

const [ME, HOST, GUEST, WATCHER, HOUSE] = [7, 1, 3, 66, settings.officialAccount];
let services: ReturnType<typeof testServices>;
let messages = 0;

beforeEach(() => {
  const pages = ['/index', '/live_stop', '/host_live_stop'].map((name) => [name, { view: () => null }]);
  openApp(Object.fromEntries(pages), '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, nick: '江一舟', gender: 2, session: 's' });
  testPhone();
  services = testServices();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/** The user on the mic of a room, as its guest, or as its host. */
async function onMic(role: RoomUserRole = 'guest', about: Partial<RoomInfo> = {}) {
  // A host owns the room himself and publishes at index 0. Anyone else comes into the room of HOST
  // and takes index 2, because the streams of HOST and GUEST already have 0 and 1.
  const owner = role === 'host' ? ME : HOST;
  const room = await enteredRoom({ owner, ...about }, [stream(HOST, 0), stream(GUEST, 1)], role);
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  await room.publishing.startSelfPublish('mine', role === 'host' ? 0 : 2, role, true);
  return room;
}

/**
 * `target` is whom the message is for: the room `r1` by default, or a user's id. The tests rely on
 * the difference, since an order to the room may be ignored where the same order to ME is obeyed.
 */
async function say(room: RoomController, uid: number, kind: Kind, extra: Json = {}, target: string | number = 'r1') {
  // The counter gives each message an id of its own (`o1`, `o2` and so on), and the time lies a
  // second ahead, so it is later than the entry into the room.
  const sent = { senderUserId: String(uid), messageUId: `o${++messages}`, sentTime: Date.now() + 1000 };
  const rcMsg = { targetId: 'r1', ...sent } as ImMessage;
  const sender = new UserInfo({ id: uid, nick: `N${uid}` });
  const message = new RoomMessageCtrl(rcMsg, sender, kind, String(target), JSON.stringify(extra));
  room.messageAgent.handleRoomMessageReceived(message, 0, false, false);
  // The handler isn't awaited, so five milliseconds of real time let the reactions finish. Under
  // fake timers this wait would hang, which is why the tests that fake them call `room.muting`
  // directly instead of `say`.
  await new Promise((done) => setTimeout(done, 5));
}

/**
 * `isMuted` is undefined as soon as the user has no seat, so a case that takes him off the mic
 * compares the role alone.
 */
const state = (room: RoomController) => ({
  isIn: room.isRegistered,
  role: room.role,
  isMuted: room.onLiveUsersController.getSelfOnLiveUser()?.muted,
});
const unchanged = { isIn: true, role: 'guest', isMuted: false };

// `after` holds just the fields that the order changes, and `who` the senders who are obeyed.
// Anybody else has to leave the room as `unchanged` describes it.
test.each<[what: string, kind: Kind, extra: Json, target: string | number, after: object, who: number[]]>([
  ['takes him off the mic', Kind.kickOffLive, { stream_id: 'mine' }, ME, { role: 'audience' }, [HOST, HOUSE]],
  ['mutes him', Kind.muteLive, { mute: 1 }, ME, { isMuted: true }, [HOST, HOUSE]],
  [
    'throws him out',
    Kind.kickOutRoom,
    { kick_user: { id: ME }, kick_end_time: 9 },
    'r1',
    { isIn: false },
    [HOST, HOUSE],
  ],
  ['closes the room', Kind.closeLiveRoom, {}, 'r1', { isIn: false }, [HOST, HOUSE]],
])('who %s', async (_what, kind, extra, target, after, who) => {
  // A new room for each sender keeps one obeyed order from hiding the next. 99 is a stranger who
  // has no stream in the room.
  for (const uid of [HOST, HOUSE, GUEST, 99]) {
    const room = await onMic();
    await say(room, uid, kind, extra, target);
    // The sender's id is compared along with the state so that a failure tells whose order went
    // wrong. For GUEST and a kick-off the expected state is still in the room, a guest and not
    // muted.
    expect([uid, state(room)]).toEqual([uid, expect.objectContaining(who.includes(uid) ? after : unchanged)]);
    await room.leaveRoom();
  }
});

test('only the host lets somebody to the mic, and only whom he names', async () => {
  const room = await enteredRoom({ owner: HOST });
  // The user applies first, so what fails below fails because of the sender or the target. The
  // three refused answers carry the same code 0 that lets him in at the end.
  await room.applying.requestJoinLive({ manual: true, positive: true });
  for (const [uid, target, code] of [
    [GUEST, ME, 0],
    [HOST, 'r1', 0],
    [HOST, 99, 0],
  ] as const)
    await say(room, uid, Kind.responseJoinLive, { response_code: code }, target);
  expect(room.role).toBe('audience');
  await say(room, HOST, Kind.responseJoinLive, { response_code: 0 }, ME);
  expect(room.role).toBe('guest');
});

test('a host opens the microphone that he has closed, never one that the user has closed himself', async () => {
  const room = await onMic();
  const mute = (on: boolean) => say(room, HOST, Kind.muteLive, { mute: on ? 1 : 0 }, ME);
  await mute(true);
  await mute(false);
  expect(state(room).isMuted).toBe(false);
  // From here on the closing is the user's own. The host's `mute: 0`, which worked two steps
  // earlier, must now change nothing.
  await room.muting.mutePublish(true);
  await mute(false);
  expect(state(room).isMuted).toBe(true);
  await room.muting.mutePublish(false);
  // The user has opened his microphone again, so this closing is the host's alone and takes effect
  // at once.
  await mute(true);
  expect(state(room).isMuted).toBe(true);
});

test('whose app dies with his microphone closed opens it himself when he is back, or time does, never the host', async () => {
  await (await onMic()).muting.mutePublish(true);
  // Leaving in good order may change what is stored, but an app that dies gets no chance to do so.
  // The entries are therefore copied before the rooms are left and put back afterwards, as the
  // next start would find them.
  const kept = [...texts];
  await RoomAgent.leaveAllRoom();
  for (const [key, value] of kept) texts.set(key, value);
  const room = await onMic();
  await say(room, HOST, Kind.muteLive, { mute: 0 }, ME);
  // The microphone is still closed after the host's order, and the countdown that will open it is
  // running again in the new room.
  expect([state(room).isMuted, room.muting.isCountingDown]).toEqual([true, true]);
});

test('whom the host has muted stays so when the time is over for which he has closed his microphone himself', async () => {
  const room = await onMic();
  vi.useFakeTimers();
  await room.muting.mutePublish(true);
  // Now two closings lie on top of each other, the user's and the host's. Time ends the first, and
  // only the host's own `false` below ends the second.
  await room.muting.onCurrentUserMute(new UserInfo({ id: HOST }), true);
  await vi.advanceTimersByTimeAsync(LONGEST_MUTE);
  expect(state(room).isMuted).toBe(true);
  await room.muting.onCurrentUserMute(new UserInfo({ id: HOST }), false);
  expect(state(room).isMuted).toBe(false);
});

test.each([
  ['by itself', false],
  ['by the host, who had closed it as well,', true],
])('a microphone that its user has closed isn’t opened %s while he has left the app', async (_, isHosts) => {
  setLastMuteTimes(0);
  const room = await onMic();
  vi.useFakeTimers();
  await room.muting.mutePublish(true);
  const host = new UserInfo({ id: HOST });
  if (isHosts) await room.muting.onCurrentUserMute(host, true);
  Dadavav.instance.appLifecycleState = 'paused';
  // Twice the longest time passes while the app is paused, so the countdown would have ended long
  // ago. Neither that nor the host's opening may switch on the microphone of somebody who isn't
  // looking.
  await vi.advanceTimersByTimeAsync(2 * LONGEST_MUTE);
  if (isHosts) await room.muting.onCurrentUserMute(host, false);
  expect(state(room).isMuted).toBe(true);
  // The state is set before the event goes out, so that a listener which reads it finds the app
  // resumed. The second after it leaves time for the microphone to open, which both cases expect.
  Dadavav.instance.appLifecycleState = 'resumed';
  emiter.emit('app_lifecycle_resumed');
  await vi.advanceTimersByTimeAsync(1000);
  expect(state(room).isMuted).toBe(false);
});

/**
 * `more` comes last and so replaces the defaults. A field given as undefined vanishes from the
 * JSON text altogether, which is how the case without a stream is made.
 */
const order = (command: string, more: Json = {}) =>
  JSON.stringify({ command, room_id: 'r1', live_id: 'l1', user_id: ME, stream_id: 'mine', ...more });

// Sender 0 is the server. A kick-off counts when it names the stream `mine`, which `onMic` has
// published, or no stream at all; `old` is ignored, as is an end that names the broadcast `l0`
// instead of `l1`.
test.each<[what: string, sender: number | string, content: string, after: object]>([
  ['a kick-off', 0, order('kick_off_live', { alert: 2 }), { role: 'audience' }],
  ['a kick-off that names no stream', 0, order('kick_off_live', { stream_id: undefined }), { role: 'audience' }],
  ['a kick-off of a former stream', 0, order('kick_off_live', { stream_id: 'old' }), unchanged],
  ['a kick-off by a member', GUEST, order('kick_off_live'), unchanged],
  ['a kick-off by somebody who only watches', WATCHER, order('kick_off_live'), unchanged],
  ['a kick-off by one who watches as nobody', 'x', order('kick_off_live'), unchanged],
  ['the end of the room', 0, order('close_live_room'), { isIn: false }],
  ['the end of another broadcast', 0, order('close_live_room', { live_id: 'l0' }), unchanged],
  ['an order that cannot be read', 0, '{', unchanged],
  ['one of a wrong type', 0, order('kick_off_live', { reason_msg: 5 }), unchanged],
])('the streams bring %s', async (_what, sender, content, after) => {
  const room = await onMic();
  const watchers = [String(WATCHER), 'x'].map((userId) => ({ userId, userName: '', flag: 1, role: 2 }) as const);
  // The watchers have to be known before the order arrives, because they have no stream by which
  // the room could tell them from the server.
  room.streamAgent.watching.onZegoLiveRoomUserUpdate(watchers, 1);
  await room.commands.onLiveRoomReceiveCustomCommand(String(sender), '', content);
  expect(state(room)).toMatchObject(after);
});

test('whoever comes in, gives an order and leaves again isn’t taken for the server', async () => {
  const room = await onMic();
  vi.useFakeTimers();
  // The promise is kept rather than awaited, since the sender's coming and going must reach the
  // room while the order is still pending. It is awaited once five seconds have been run through.
  const obeying = room.commands.onLiveRoomReceiveCustomCommand(String(WATCHER), '', order('close_live_room'));
  for (const flag of [1, 2] as const)
    room.streamAgent.watching.onZegoLiveRoomUserUpdate([{ userId: String(WATCHER), userName: '', flag, role: 2 }], 2);
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  await obeying;
  expect(state(room)).toMatchObject(unchanged);
});

// In a PRIVATEVOICE room 10 diamonds are enough and 9 are not. An unknown balance tells nothing,
// and neither does a room of the kind LIVE, even with 0 diamonds.
test.each([
  ['PRIVATEVOICE', 10, [false]],
  ['PRIVATEVOICE', 9, [true]],
  ['PRIVATE', 19, [true]],
  ['PRIVATE', undefined, []],
  ['LIVE', 0, []],
])('in a room of the kind %s with %s diamonds another minute is paid', async (roomType, num, heard) => {
  const told: boolean[] = [];
  const listener = (isInsufficient: boolean) => void told.push(isInsufficient);
  emiter.on('set_balance_insufficient', listener);
  vi.spyOn(payAdapter, 'getMyBalance').mockResolvedValue(
    num === undefined ? undefined : ({ diamond: { num } } as never),
  );
  const room = await onMic('guest', { roomType });
  await room.commands.onLiveRoomReceiveCustomCommand(
    '0',
    '',
    order('update_private_room_billing', { room_type: 'PRIVATE' }),
  );
  // The emitter is shared by the whole module, so a listener left behind would go on hearing the
  // later cases.
  emiter.off('set_balance_insufficient', listener);
  expect(told).toEqual(heard);
});

test('a host who is taken off by the server closes his room', async () => {
  const room = await onMic('host');
  vi.spyOn(roomAction, 'doCloseRoom').mockResolvedValue(new ApiResponse(0));
  room.actionAgent.enter({});
  // The order isn't awaited; the test waits for the page that it leads to. Title and address must
  // arrive there under other names, and the room must be told of its closing too.
  void room.commands.onLiveRoomReceiveCustomCommand(
    '0',
    '',
    order('kick_off_live', { title: '违规', jump_url: 'https://a' }),
  );
  await vi.waitUntil(() => nav.current.name === '/host_live_stop');
  expect(nav.current.args).toMatchObject({ kick_off_title: '违规', kick_off_jump_uri: 'https://a' });
  expect(services.said.map(([kind]) => kind)).toContain('closeLiveRoom');
});
