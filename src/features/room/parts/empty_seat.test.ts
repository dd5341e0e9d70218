import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { type LiveRoomMsgBase, LiveRoomMsgNotice } from '#/model/live_room_msg';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testServices } from '../test_room';

const [ME, WOMAN] = [7, 2];

beforeEach(() => {
  vi.useFakeTimers();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['nobody comes', {}, [], 1],
  ['she comes in time', {}, ['comes'], 0],
  ['she comes and leaves', {}, ['comes', 'leaves'], 1],
  ['it is somebody else’s room', { owner: 1 }, [], 0],
  ['the room has no matchmaker', { roomType: 'PRIVATE' }, [], 0],
])('whether a host hears of the empty seat when %s', async (_what, about, events, hints) => {
  const room = await enteredRoom({ owner: ME, ...about });
  const rows: LiveRoomMsgBase[] = [];
  vi.spyOn(room.messageController, 'onLiveRoomMsgReceived').mockImplementation((row) => void rows.push(row));
  await vi.advanceTimersByTimeAsync(1000);
  rows.length = 0;
  const woman = new UserInfo({ id: WOMAN, gender: Gender.female });
  const seated = new LiveRoomOnLiveUser(JSON.stringify({ pos: Gender.female }), woman, room.roomInfo, 's');
  for (const event of events)
    await (event === 'comes' ? room.stage.handleUserJoinLive(seated) : room.stage.handleUserOffLive(seated));
  await vi.advanceTimersByTimeAsync(180_000);
  expect(rows.filter((row) => row instanceof LiveRoomMsgNotice)).toHaveLength(hints);
});
