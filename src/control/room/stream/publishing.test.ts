import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import type { StreamPublisher } from '#/platform/stream/types';
import { Dadavav } from '#/utils/dadavav';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { enteredRoom } from '../test_room';

type Step = 'enableCamera' | 'createPreview' | 'startPreview' | 'enableMic' | 'start';

const publish = { streamId: 'mine', livePosition: 2, withVideo: true };
/** What of the phone is in use. */
let inUse: Set<string>;
/** Happens while the step is under way. */
let meanwhile: Partial<Record<Step, () => unknown>>;
let answers: Partial<Record<Step, unknown[]>>;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '江一舟', gender: 2 });
  inUse = new Set();
  meanwhile = {};
  answers = {};
  const { publisher, room } = streamEngine;
  const step = (name: Step, uses: string, answer: unknown) =>
    vi.spyOn(publisher, name).mockImplementation(async () => {
      await meanwhile[name]?.();
      const told = answers[name]?.shift() ?? answer;
      if (told !== false && told !== -1) inUse.add(uses);
      return told as never;
    });
  const end = (name: keyof StreamPublisher, ...uses: string[]) =>
    vi.spyOn(publisher, name as 'stop').mockImplementation(() => {
      for (const use of uses) inUse.delete(use);
      if (!inUse.has('preview') && !inUse.has('stream')) inUse.clear();
    });
  step('enableCamera', 'camera', true);
  step('createPreview', 'texture', 5);
  step('startPreview', 'preview', true);
  step('enableMic', 'microphone', true);
  step('start', 'stream', true);
  end('stop', 'stream');
  end('stopPreview', 'preview');
  end('destroyPreview', 'preview', 'texture');
  vi.spyOn(publisher, 'updateExtraInfo').mockResolvedValue(true);
  vi.spyOn(room, 'logout').mockResolvedValue(true);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

const seat = (room: RoomController) => room.onLiveUsersController.onLiveItems[2];

test('publishes what the others need to know, and lets go of everything afterwards', async () => {
  const room = await enteredRoom();
  const user = await room.streamAgent.startSelfPublish({ ...publish, useFreeTicket: true });
  expect(streamEngine.publisher.start).toHaveBeenCalledWith('mine', 'r1_g_mine', user?.getStreamExtraJson());
  expect(user).toMatchObject({ pos: 2, cameraStatus: 0, useFreeTicket: true, republish: false });
  expect(seat(room)).toMatchObject({ onLiveUser: user, textureId: 5, streamTextureCanPaint: true });

  expect(room.streamAgent.stopSelfPublish()).toBe(true);
  expect([...inUse]).toEqual([]);
  expect(seat(room)?.textureId).toBe(-1);
  expect(room.streamAgent.stopSelfPublish()).toBe(false);
});

test.each<Step>(['enableCamera', 'createPreview', 'startPreview', 'enableMic', 'start'])(
  'whoever is taken off, or leaves, during %s is not on the mic',
  async (step) => {
    const room = await enteredRoom();
    for (const leave of [() => room.streamAgent.stopSelfPublish(), () => void room.leaveRoom()]) {
      meanwhile[step] = leave;
      expect(await room.streamAgent.startSelfPublish(publish)).toBeUndefined();
      expect([...inUse]).toEqual([]);
      expect(seat(room)?.onLiveUser).toBeUndefined();
    }
  },
);

test.each<[what: string, answers: typeof answers, published: boolean]>([
  ['a preview that comes at the second try', { createPreview: [-1] }, true],
  ['no preview at all', { createPreview: [-1, -1] }, false],
  ['streams that take nothing', { start: [false] }, false],
])('%s', async (_what, told, published) => {
  answers = told;
  const room = await enteredRoom();
  expect(!!(await room.streamAgent.startSelfPublish(publish))).toBe(published);
  expect(inUse.size > 0).toBe(published);
});

test('a microphone that stays on is not shown as muted', async () => {
  const room = await enteredRoom();
  const user = await room.streamAgent.startSelfPublish(publish);
  answers = { enableMic: [false] };
  expect(await room.streamAgent.mutePublish(true)).toBe(false);
  expect(user?.muted).toBe(false);
  expect(await room.streamAgent.mutePublish(true)).toBe(true);
  expect(user?.muted).toBe(true);
});
