import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testServices } from '../test_room';

beforeEach(() => {
  vi.useFakeTimers();
  testServices();
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('a microphone that somebody has closed himself opens after three minutes, unless he has closed it anew', async () => {
  const room = await enteredRoom();
  const closed: boolean[] = [];
  vi.spyOn(room.streamAgent.publishing, 'mutePublish').mockImplementation(async (mute) => {
    closed.push(mute);
    return true;
  });
  await room.muting.mutePublish(true);
  await vi.advanceTimersByTimeAsync(100_000);
  await room.muting.mutePublish(false);
  await room.muting.mutePublish(true);
  await vi.advanceTimersByTimeAsync(179_999);
  expect([closed, room.muting.isCountingDown]).toEqual([[true, false, true], true]);
  await vi.advanceTimersByTimeAsync(1);
  expect([closed.at(-1), room.muting.isCountingDown]).toEqual([false, false]);
});
