import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { getLastMuteTimes, setLastMuteTimes } from '#/utils/prefs/live_room';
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

test('over a slow network a second tap costs nothing', async () => {
  const room = await enteredRoom({ roomType: 'SEVENROOM' });
  const own = new LiveRoomOnLiveUser(undefined, new UserInfo({ id: 7 }), room.roomInfo, 's7');
  own.pos = 1;
  room.onLiveUsersController.handleUserJoinLive(own);
  vi.spyOn(room.streamAgent.publishing, 'mutePublish').mockImplementation(async (mute) => {
    own.muted = mute;
    await new Promise((told) => setTimeout(told, 2000)); // until the others know
    return true;
  });
  setLastMuteTimes(0);
  void room.muting.mutePublish(true);
  await vi.advanceTimersByTimeAsync(1000);
  void room.muting.mutePublish(true);
  await vi.advanceTimersByTimeAsync(4000);
  expect([room.muting.isCountingDown, getLastMuteTimes()]).toEqual([true, 1]);
});
