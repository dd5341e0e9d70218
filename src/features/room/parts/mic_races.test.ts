import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { openApp } from '#/base/navigation';
import { permissionUtil } from '#/components/permission_util';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { RoomAgent } from '../room_agent';
import { RoomController } from '../room_controller';
import { enteredRoom, testPhone, testServices } from '../test_room';

/**
 * Events while a guest comes to the mic: a guest who doesn't get there is neither seen nor heard, and keeps no seat.
 */

const ME = 7;
const HOST = new UserInfo({ id: 1, nick: '红娘晓月' });
let phone: ReturnType<typeof testPhone>;
let services: ReturnType<typeof testServices>;

beforeEach(() => {
  vi.useFakeTimers();
  for (const level of ['info', 'warning'] as const) vi.spyOn(Logger, level).mockReturnValue(); // a line that waits is a timer
  openApp({ '/index': { view: () => null }, '/live_stop': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, nick: '江一舟', gender: 2, session: 's' });
  phone = testPhone();
  services = testServices();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/** Where something can happen, in the order of the way. */
const steps: Record<string, (happen: () => unknown) => unknown> = {
  'while he is asked for his camera': (happen) =>
    vi.mocked(permissionUtil.checkPublishPermission).mockImplementationOnce(async () => {
      happen();
      return true;
    }),
  'while the server gives him the seat': (happen) => {
    const confirm = vi.mocked(roomAction.doConfirmJoinLive).getMockImplementation();
    vi.mocked(roomAction.doConfirmJoinLive).mockImplementationOnce(async (...about) => {
      happen();
      return confirm?.(...about) as never;
    });
  },
  'while another step holds up the queue': (happen) =>
    vi.mocked(activityAction.doCuteNewSign).mockImplementationOnce(async () => {
      void room.stepQueue.add(async () => {
        await new Promise((done) => setTimeout(done, 50));
        happen();
      });
      return null;
    }),
  'while the camera opens': (happen) => Object.assign(phone.meanwhile, { enableCamera: happen }),
  'while the stream starts': (happen) => Object.assign(phone.meanwhile, { start: happen }),
  'once he is there': () => {},
};

const events: Record<string, () => unknown> = {
  'the host takes him off': () => room.moderation.handleHostKickUserOffLive(ME),
  'the server takes him off': () =>
    room.commands.onLiveRoomReceiveCustomCommand(
      '0',
      '',
      JSON.stringify({ command: 'kick_off_live', user_id: ME, stream_id: 'mine' }),
    ),
  'he is thrown out': () => room.moderation.onKickOutRoom(),
  'the host closes the room': () => room.closing.onCloseLiveRoom(HOST),
  'he leaves the room': () => room.leaveRoom(),
  'he logs out': async () => {
    await RoomAgent.leaveAllRoom({ deleteRoomController: true });
    Dadavav.instance.currentLogonUser = undefined;
  },
};

let room: RoomController;

test.each(Object.keys(events).flatMap((event) => Object.keys(steps).map((step) => [event, step])))(
  '%s %s',
  { retry: 2 }, // a module that loads for the first time may begin timers of its own: the room's come again
  async (event, step) => {
    const timers = vi.getTimerCount();
    room = await enteredRoom({ owner: HOST.id });
    registry.put(room, 'r1');
    room.actionAgent.enter({});
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(30_000); // the greeting and the requests about others are over
    const idle = vi.getTimerCount();
    const happen = vi.fn(() => void events[event]?.());
    steps[step]?.(happen);
    room.requestJoinLiveUsersController.onUserRequestJoinLiveInRoom(new UserInfo({ id: ME }), false);
    const coming = room.mic.handleAudienceReceivedJoinLiveResponse(HOST, 0);
    await vi.advanceTimersByTimeAsync(100);
    await coming;
    if (!happen.mock.calls.length) {
      expect([...phone.inUse]).toContain('stream');
      happen();
    }
    for (let loaded = 0; loaded < 2; loaded++) {
      await vi.dynamicImportSettled(); // on a busy machine what comes of it loads late, too
      await vi.advanceTimersByTimeAsync(6000);
    }

    expect(happen).toHaveBeenCalledOnce();
    expect([...phone.inUse]).toEqual([]);
    expect(services.server.isLinked).toBe(false);
    expect(room.onLiveUsersController.onLiveItems.filter(({ onLiveUser }) => onLiveUser)).toEqual([]);
    if (room.isRegistered) expect([room.role, vi.getTimerCount()]).toEqual(['audience', idle]);
    registry.delete(RoomController, 'r1');
    expect(vi.getTimerCount()).toBe(timers);
  },
);

test.each(Object.keys(steps))('whose host comes back %s has his seat', async (step) => {
  const told = { room_id: 'r1', live_id: 'l1', room_type: 'SEVENFRIEND', owner: HOST.id };
  for (const ask of ['doGetRoomInfo', 'doJoin'] as const)
    vi.spyOn(roomAction, ask).mockResolvedValue(new ApiResponse(0, undefined, told));
  room = await enteredRoom({ owner: HOST.id, roomType: 'SEVENFRIEND' });
  room.actionAgent.enter({});
  const happen = vi.fn(() => void room.hostBreak.handleHostRePublish());
  await room.applying.requestJoinLive();
  steps[step]?.(happen);
  void room.mic.handleAudienceReceivedJoinLiveResponse(HOST, 0);
  await vi.advanceTimersByTimeAsync(100);
  if (!happen.mock.calls.length) happen();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(roomAction.doJoin).toHaveBeenCalledOnce();
  expect([room.role, services.server.isLinked]).toEqual(['guest', true]);
});

test.each([
  ['a woman’s seat is asked for again where the answer is lost', Gender.female, 'LIVE', true],
  ['a man’s isn’t: he would pay twice', Gender.male, 'LIVE', false],
  ['nor is a woman’s among seven, where she may pay as well', Gender.female, 'SEVENROOM', false],
])('%s', async (_what, gender, roomType, isFree) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender, session: 's' });
  room = await enteredRoom({ owner: HOST.id, roomType });
  await room.applying.requestJoinLive();
  await room.mic.handleAudienceReceivedJoinLiveResponse(HOST, 0);
  expect(roomAction.doConfirmJoinLive).toHaveBeenCalledWith('r1', 'l1', { isFree });
});

test('who taps for the mic while he is led back to it doesn’t wait for it any more', async () => {
  room = await enteredRoom({ owner: HOST.id });
  await room.applying.requestJoinLive();
  await room.publishing.startSelfPublish('mine', 2, 'guest', true);
  expect(room.requestJoinLiveUsersController.requestUsers).toEqual([]);
});
