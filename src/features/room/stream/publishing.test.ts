import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { enteredRoom, type PublishStep, testPhone } from '../test_room';

const publish = { streamId: 'mine', livePosition: 2, withVideo: true };
let phone: ReturnType<typeof testPhone>;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '江一舟', gender: 2 });
  phone = testPhone();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

const seat = (room: RoomController) => room.onLiveUsersController.onLiveItems[2];

test('publishes what the others need to know, and lets go of everything afterwards', async () => {
  const room = await enteredRoom();
  const user = await room.streamAgent.publishing.startSelfPublish({ ...publish, useFreeTicket: true });
  expect(streamEngine.publisher.start).toHaveBeenCalledWith('mine', 'r1_g_mine', user?.getStreamExtraJson());
  expect(user).toMatchObject({ pos: 2, cameraStatus: 0, useFreeTicket: true, republish: false });
  expect(seat(room)).toMatchObject({ onLiveUser: user, textureId: 5, streamTextureCanPaint: true });

  expect(room.streamAgent.publishing.stopSelfPublish()).toBe(true);
  expect([...phone.inUse]).toEqual([]);
  expect(seat(room)?.textureId).toBe(-1);
  expect(room.streamAgent.publishing.stopSelfPublish()).toBe(false);
});

test.each<PublishStep>(['enableCamera', 'createPreview', 'startPreview', 'enableMic', 'start'])(
  'whoever is taken off, or leaves, during %s is not on the mic',
  async (step) => {
    const room = await enteredRoom();
    for (const leave of [() => room.streamAgent.publishing.stopSelfPublish(), () => void room.leaveRoom()]) {
      phone.meanwhile[step] = leave;
      expect(await room.streamAgent.publishing.startSelfPublish(publish)).toBeUndefined();
      expect([...phone.inUse]).toEqual([]);
      expect(seat(room)?.onLiveUser).toBeUndefined();
    }
  },
);

test.each<[what: string, answers: (typeof phone)['answers'], published: boolean]>([
  ['a preview that comes at the second try', { createPreview: [-1] }, true],
  ['no preview at all', { createPreview: [-1, -1] }, false],
  ['streams that take nothing', { start: [false] }, false],
])('%s', async (_what, told, published) => {
  Object.assign(phone.answers, told);
  const room = await enteredRoom();
  expect(!!(await room.streamAgent.publishing.startSelfPublish(publish))).toBe(published);
  expect(phone.inUse.size > 0).toBe(published);
});

test.each(['ROOMCHAT', 'ROOMPLAY'])('in %s two who come to the mic at once are both heard', async (roomType) => {
  const { onLiveUsersController: seats, streamAgent, roomInfo } = await enteredRoom({ roomType, owner: 1 });
  const other = new LiveRoomOnLiveUser(JSON.stringify({ pos: 1 }), new UserInfo({ id: 8 }), roomInfo, 'his');
  phone.meanwhile.start = () => seats.handleUserJoinLive(other);
  await streamAgent.publishing.startSelfPublish(publish);
  expect(seats.getOnLiveUsers().map(({ streamId }) => streamId)).toEqual(['mine', 'his']);
});

test('of somebody who looks at something else the others see the portrait, until he is back', async () => {
  const room = await enteredRoom();
  const tell = vi.mocked(streamEngine.publisher.updateExtraInfo);
  const turnTo = async (state: 'paused' | 'resumed') => {
    Dadavav.instance.appLifecycleState = state;
    emiter.emit(`app_lifecycle_${state}`);
    await new Promise((done) => setTimeout(done, 10));
    return JSON.parse(tell.mock.lastCall?.[0] ?? '{}').camera_status;
  };
  const user = await room.streamAgent.publishing.startSelfPublish(publish);
  expect([await turnTo('paused'), user?.cameraStatus, await turnTo('resumed')]).toEqual([1, 0, 0]);
  tell.mockClear();
  await room.streamAgent.publishing.enableCamera(false);
  expect([await turnTo('paused'), await turnTo('resumed')]).toEqual([1, 1]);
});

test('a microphone that stays on is not shown as muted', async () => {
  const room = await enteredRoom();
  const user = await room.streamAgent.publishing.startSelfPublish(publish);
  phone.answers.enableMic = [false];
  expect(await room.streamAgent.publishing.mutePublish(true)).toBe(false);
  expect(user?.muted).toBe(false);
  expect(await room.streamAgent.publishing.mutePublish(true)).toBe(true);
  expect(user?.muted).toBe(true);
});

test('what the user closes while his stream begins anew stays closed', async () => {
  const room = await enteredRoom();
  const { publishing } = room.streamAgent;
  await publishing.startSelfPublish(publish);
  let closing: Promise<unknown> | undefined;
  phone.meanwhile.createPreview = () => {
    closing = Promise.all([publishing.mutePublish(true), publishing.enableCamera(false)]);
  };
  await publishing.startSelfPublish({ ...publish, republish: true });
  await closing;
  const isOn = ['stream', 'microphone', 'camera'].map((part) => phone.inUse.has(part));
  expect([isOn, seat(room)?.onLiveUser]).toMatchObject([[true, false, false], { muted: true, cameraStatus: 1 }]);
});

test('a room that is left late takes nothing from the next one', async () => {
  const last = await enteredRoom();
  await last.streamAgent.publishing.startSelfPublish(publish);
  const next = await enteredRoom({ roomId: 'r2', liveId: 'l2' });
  await next.streamAgent.publishing.startSelfPublish(publish);
  await last.leaveRoom();
  expect(phone.inUse.has('stream')).toBe(true);
  await next.leaveRoom();
  expect([...phone.inUse]).toEqual([]);
});

test('a seat in a room that was left for another opens no camera', async () => {
  const last = await enteredRoom();
  await enteredRoom({ roomId: 'r2', liveId: 'l2' });
  expect(await last.streamAgent.publishing.startSelfPublish(publish)).toBeUndefined();
  expect([...phone.inUse]).toEqual([]);
});
