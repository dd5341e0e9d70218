import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { RoomMessageCtrlType as Kind, PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import { type PrivateMessageCtrl, RoomMessageCtrl } from '#/control/message/messages';
import { react } from '#/features/room/reactions';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { maySend } from '#/features/room/senders';
import { testRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import type { ImMessage } from '#/platform/im/types';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import * as toastOverlay from '#/utils/toast/toast_overlay';
import { showToastWidget } from '#/utils/toast/toast_util';
import * as price from '../private_price';
import { turnIntoPrivateRoom } from './move_to_private_room';
import { wayIntoPrivateRoom } from './way_in';

const host = new UserInfo({ id: 1, gender: Gender.female });
const she = new UserInfo({ id: 5, gender: Gender.female });
const he = new UserInfo({ id: 7, gender: Gender.male });
const watcher = new UserInfo({ id: 9, gender: Gender.male });

const enter = {
  turnIntoPrivateRoom: vi.fn(async () => true),
  followIntoPrivateRoom: vi.fn(async (_live: RoomController, _next: RoomInfo) => {}),
};
let current: ReturnType<typeof testRoom> | undefined;
let services: ReturnType<typeof testServices>;
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  openApp({ '/': { view: () => null } }, '/');
  services = testServices();
  wayIntoPrivateRoom.load = async () => enter as never;
  for (const way of Object.values(enter)) way.mockClear();
  vi.spyOn(roomAction, 'transformRoom').mockResolvedValue(new ApiResponse(0, '', {}));
  vi.spyOn(price, 'canPayPrivateMinute').mockResolvedValue(true);
});
afterEach(() => current?.end());

/** A live room with both guests on its mic, as one of those in it sees it. */
function roomOf(me: UserInfo, roomType = 'LIVE') {
  Dadavav.instance.currentLogonUser = me;
  const room = testRoom({ roomId: '1', owner: host.id, creator: host, roomType });
  current = room;
  room.role = me === host ? 'host' : me === watcher ? 'audience' : 'guest';
  for (const [pos, publisher] of [host, she, he].entries()) {
    const seat = room.onLiveUsersController.onLiveItems[pos];
    const { roomInfo } = room;
    if (seat) seat.onLiveUser = LiveRoomOnLiveUser.fromValues({ publisher, roomInfo, streamId: `${pos}`, pos });
  }
  const hear = async (from: UserInfo, kind: Kind, extra: object = {}) => {
    const rcMsg = { targetId: '1', senderUserId: String(from.id) } as ImMessage;
    const message = new RoomMessageCtrl(rcMsg, from, kind, '1', JSON.stringify(extra));
    if (maySend(room, message)) await react(room, message);
    await settle();
  };
  return { room, conversion: room.convertPrivateController, hear };
}

const [ASK, ANSWER, GO] = [Kind.newRequestToConvertPrivate, Kind.newResponseToConvertPrivate, Kind.newConvertToPrivate];
const YES = { response_code: 0 };
const NO = { response_code: -1 };

test('the host goes ahead once, when all agree who were asked', async () => {
  const { conversion, hear } = roomOf(host);
  await hear(she, ASK);
  await hear(he, ANSWER, YES);
  expect(enter.turnIntoPrivateRoom).not.toHaveBeenCalled();
  await Promise.all([conversion.agreeing.run(), conversion.agreeing.run()]);
  await hear(he, ANSWER, YES);
  expect(enter.turnIntoPrivateRoom).toHaveBeenCalledOnce();
  expect(enter.turnIntoPrivateRoom).toHaveBeenCalledWith(expect.anything(), { man: he, woman: she });
});

test('who has asked from the audience comes along', async () => {
  const other = new UserInfo({ id: 11, gender: Gender.female });
  const asHost = roomOf(host);
  await asHost.hear(other, ASK);
  await asHost.conversion.agreeing.run();
  await settle();
  expect(enter.turnIntoPrivateRoom).toHaveBeenCalledWith(expect.anything(), { man: undefined, woman: other });
});

test('a host who has nobody to ask sees that it is under way until the other room is open', async () => {
  const { room, conversion } = roomOf(host);
  for (const seat of room.onLiveUsersController.onLiveItems.slice(1)) seat.onLiveUser = undefined;
  let open = (_isOpen: boolean) => {};
  enter.turnIntoPrivateRoom.mockReturnValueOnce(new Promise((resolve) => (open = resolve)));
  const asking = conversion.asking.run(undefined);
  await settle();
  expect([enter.turnIntoPrivateRoom.mock.calls.length, ShowProgressHud.isAwaited]).toEqual([1, true]);
  open(true);
  await asking;
  expect(ShowProgressHud.isAwaited).toBe(false);
});

test('a host goes on in the room that is made for her, also if the server adds a notice', async () => {
  openApp({ '/': { view: () => null }, '/private_room': { view: () => null } }, '/');
  const { room } = roomOf(host);
  await RoomAgent.registerRoomController(room);
  const made = { room_id: '2', live_id: '201', room_type: 'PRIVATE', creator: { id: host.id } };
  vi.spyOn(roomAction, 'doCreate').mockResolvedValue(new ApiResponse(1205, '新规', { room: made }));
  vi.spyOn(roomAction, 'doLiveData').mockResolvedValue(new ApiResponse(-1));
  expect(await turnIntoPrivateRoom(room, { man: he })).toBe(true);
  await settle();
  expect([nav.current.name, services.toast]).toEqual(['/private_room', []]);
});

test('a host who closes her room while the server is slow isn’t brought into a private one', async () => {
  wayIntoPrivateRoom.load = async () => ({ ...enter, turnIntoPrivateRoom }) as never;
  const { room, conversion } = roomOf(host);
  for (const seat of room.onLiveUsersController.onLiveItems.slice(1)) seat.onLiveUser = undefined;
  await RoomAgent.registerRoomController(room);
  const create = vi.spyOn(roomAction, 'doCreate').mockResolvedValue(new ApiResponse(1));
  vi.mocked(roomAction.transformRoom).mockImplementationOnce(async () => {
    await room.leaveRoom();
    return new ApiResponse(0, '', {});
  });
  await conversion.asking.run(undefined);
  expect(create).not.toHaveBeenCalled();
});

test('only who was asked can refuse', async () => {
  const { conversion, hear } = roomOf(host);
  await hear(he, ASK);
  await hear(she, ANSWER, NO);
  expect(conversion.request).toBeDefined();
  await conversion.agreeing.run();
  await settle();
  expect(enter.turnIntoPrivateRoom).toHaveBeenCalledOnce();
});

test('a countdown ends with its request, and the next one has its own', async () => {
  const { conversion, hear } = roomOf(he);
  await hear(host, ASK);
  await vi.advanceTimersByTimeAsync(20_000);
  conversion.refuse();
  await hear(she, ASK);
  await vi.advanceTimersByTimeAsync(15_000);
  expect(conversion.request?.secondsLeft).toBe(15);
  await vi.advanceTimersByTimeAsync(16_000);
  expect(conversion.request).toBeUndefined();
});

test('who only watches says nothing when time is up', async () => {
  const { conversion, hear } = roomOf(she);
  await hear(watcher, ASK, { target_user: host.toJson() });
  expect(conversion.isStripShown).toBe(true);
  await vi.advanceTimersByTimeAsync(31_000);
  expect(conversion.isStripShown).toBe(false);
  expect(services.said).toEqual([]);
});

test('who asks while somebody else does is told so', async () => {
  const { conversion, hear } = roomOf(she);
  await hear(watcher, ASK);
  await conversion.asking.run(undefined);
  expect(conversion.request?.sendUser).toBe(watcher);
  expect([services.said, services.toast]).toEqual([[], ['当前其他用户正在申请，请稍后再试']]);
});

test.each([ASK, Kind.requestToConvertPrivate])('who is taken off the mic isn’t asked any more', async (kind) => {
  const { room, hear } = roomOf(he);
  await hear(host, kind);
  expect(nav.stack).toHaveLength(2);
  room.tell('onOffLive');
  expect([nav.stack.length, room.convertPrivateController.request]).toEqual([1, undefined]);
});

test('what the others haven’t got was never asked, for the server either', async () => {
  const { conversion } = roomOf(she);
  vi.mocked(imClient.send).mockResolvedValueOnce(null as never);
  await conversion.asking.run(undefined);
  expect([conversion.request, services.toast]).toEqual([undefined, ['邀请没有发出，请稍后重试']]);
  expect(vi.mocked(roomAction.transformRoom).mock.calls).toEqual([
    [1, '101'],
    [2, '101'],
  ]);
  await conversion.asking.run(undefined);
  expect(conversion.request?.sendUser).toBe(she);
});

const calls = (from: UserInfo) => {
  const message = { ctrlType: PrivateMessageCtrlType.inviteJoinPrivateRoom, extra: '{"room_id":"2","owner":9}' };
  const rcMsg = { senderUserId: String(from.id) };
  emiter.emit('convert_private_room_msg_received', { ...message, rcMsg } as PrivateMessageCtrl);
  return settle();
};

test.each<[who: string, me: UserInfo, agrees: boolean, follows: boolean]>([
  ['a man who has agreed', he, true, true],
  ['a man who hasn’t', he, false, false],
  ['the woman, whom it costs nothing', she, false, true],
  ['nobody who watches', watcher, false, false],
])('%s follows the host', async (_, me, agrees, follows) => {
  const { room, conversion, hear } = roomOf(me);
  await hear(host, ASK);
  if (agrees) await conversion.agreeing.run();
  await hear(host, GO);
  const leave = vi.spyOn(room.exits, 'handleHostCloseLiveRoom').mockResolvedValue();
  await hear(host, Kind.closeLiveRoom);
  expect(leave).toHaveBeenCalledTimes(follows ? 0 : 1);
  await calls(watcher);
  await calls(host);
  const owners = enter.followIntoPrivateRoom.mock.calls.map(([, next]) => next.creatorId);
  expect(owners).toEqual(follows ? [host.id] : []); // the next room is the host's own, whatever the message says
});

test('a woman who follows while she looks at something else doesn’t read later that she is about to', async () => {
  const { hear } = roomOf(she);
  vi.mocked(showToastWidget).mockRestore();
  const away = vi.spyOn(Dadavav.instance, 'appLifecycleState', 'get').mockReturnValue('paused');
  await hear(host, ASK);
  await hear(host, GO);
  await calls(host);
  expect(enter.followIntoPrivateRoom).toHaveBeenCalled();
  away.mockRestore();
  const read = vi.spyOn(toastOverlay, 'showToast').mockReturnValue();
  emiter.emit('app_lifecycle_resumed');
  expect(read).not.toHaveBeenCalled();
});

test.each(['VOICE', 'ROOMCHAT', 'ROOMPLAY', 'SEVENFRIEND', 'PRIVATEVOICE'])(
  'no host of a %s room leads a woman before a camera who is only heard there',
  async (roomType) => {
    const { conversion, hear } = roomOf(she, roomType);
    await calls(host);
    for (const kind of [ASK, GO, Kind.requestToConvertPrivate, Kind.convertToPrivate]) await hear(host, kind);
    await calls(host);
    expect([conversion.isConverting, nav.stack.length]).toEqual([false, 1]);
    expect(enter.followIntoPrivateRoom).not.toHaveBeenCalled();
  },
);

test('a man who has agreed follows the host also if her call is faster than her word that she goes ahead', async () => {
  const { conversion, hear } = roomOf(he);
  await hear(she, ASK);
  await calls(host);
  expect(enter.followIntoPrivateRoom).not.toHaveBeenCalled();
  await conversion.agreeing.run();
  await calls(host);
  expect(enter.followIntoPrivateRoom).toHaveBeenCalledOnce();
});

test('a man who has agreed follows the host also if she is off the mic before her message arrives', async () => {
  const { room, conversion, hear } = roomOf(he);
  await hear(host, ASK);
  await conversion.agreeing.run();
  room.tell('onSeatLeft', { publisher: host } as LiveRoomOnLiveUser);
  await hear(host, GO);
  const leave = vi.spyOn(room.exits, 'handleHostCloseLiveRoom').mockResolvedValue();
  await hear(host, Kind.closeLiveRoom);
  await calls(host);
  expect(leave).not.toHaveBeenCalled();
  expect(enter.followIntoPrivateRoom).toHaveBeenCalledOnce();
});

test('a host who doesn’t call her guests has closed the room for them', async () => {
  const { room, conversion, hear } = roomOf(he);
  await hear(host, ASK);
  await conversion.agreeing.run();
  await hear(host, GO);
  const leave = vi.spyOn(room.exits, 'handleHostCloseLiveRoom').mockResolvedValue();
  await hear(host, Kind.closeLiveRoom);
  await vi.advanceTimersByTimeAsync(20_000); // over a slow network it takes her long to open the other room
  expect(leave).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(5000);
  expect(leave).toHaveBeenCalledOnce();
});
