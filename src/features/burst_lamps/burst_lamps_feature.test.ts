/*
 * Feeds pendants to an entered room in both ways they can arrive, by a push on the long connection
 * and by a request to the server, and checks which list remains. `push` is the listener that the
 * room itself subscribed, so a test can speak as the server. Fake timers drive the delayed first
 * load and the countdown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { configAction } from '#/api/config_action';
import * as conn from '#/control/sdk/conn_sdk';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';

/**
 * Set once a room is entered, so it can't be called before `enteredRoom`.
 */
let push: (text: string) => void;

beforeEach(() => {
  vi.useFakeTimers();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  vi.spyOn(conn, 'subscribeZTMessage').mockImplementation((scene, listener) => {
    if (scene === '1000001') push = listener;
    return () => {};
  });
});
// Leaving closes the room's timers and subscriptions before the next test enters one.
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('a push brings all pendants that there are; what can’t be read and empty answers take nothing away', async () => {
  const ask = vi.spyOn(configAction, 'doGetBurstLampWidgets');
  ask.mockResolvedValue(new ApiResponse(0, '', [{ title: 'asked' }] as never));
  const { burstLamps } = await enteredRoom();
  const titles = () => burstLamps.burstLamps.map(({ title, multiple }) => `${title} ${multiple}`);
  await vi.advanceTimersByTimeAsync(4000);
  expect(titles()).toEqual(['asked 1']);
  // `extra` is JSON text inside JSON, so it is encoded twice.
  const tell = (extra: unknown) => push(JSON.stringify({ body: { extra: JSON.stringify(extra) } }));
  // Only 'b' is dropped, as its `count_down` is no number; its neighbours are kept. A missing
  // `multiple` counts as 1.
  tell([{ title: 'a', multiple: 1.5 }, { title: 'b', count_down: 'soon' }, { title: 'c' }]);
  for (const text of ['', '{', '{"body":{}}', '{"body":{"extra":"{"}}']) push(text);
  tell({ title: 'no list' });
  ask.mockResolvedValue(new ApiResponse(0, '', [] as never));
  // An empty answer to a request is ignored, whereas the empty push further down clears the list.
  await burstLamps.loadRoomBurstLampWidgetsData();
  expect(titles()).toEqual(['a 1.5', 'c 1']);
  tell([]);
  expect(titles()).toEqual([]);
});

test('after a lost connection the pendants are loaded again', async () => {
  const room = await enteredRoom();
  const { burstLamps } = room;
  await vi.advanceTimersByTimeAsync(1100);
  const titles = () => burstLamps.burstLamps.map(({ title }) => title);
  const tell = (title: string) => push(JSON.stringify({ body: { extra: JSON.stringify([{ title }]) } }));
  vi.spyOn(configAction, 'doGetBurstLampWidgets').mockResolvedValue(new ApiResponse(0, '', [{ title: 'b' }] as never));
  tell('a');
  await vi.advanceTimersByTimeAsync(1000);
  // The server's list now holds only 'b', which replaces the pushed 'a' instead of joining it.
  room.tell('onMessagesMissed');
  await vi.advanceTimersByTimeAsync(1000);
  expect(titles()).toEqual(['b']);
});

test('a pendant goes when its time is up, also while the app was away', async () => {
  const { burstLamps } = await enteredRoom();
  await vi.advanceTimersByTimeAsync(1100);
  const lamps = [
    { title: 'a', count_down: 3 },
    { title: 'b', count_down: 60 },
    { title: 'c' },
    { title: 'd', count_down: 0 },
  ];
  push(JSON.stringify({ body: { extra: JSON.stringify(lamps) } }));
  const left = () => burstLamps.burstLamps.map((lamp) => `${lamp.title} ${burstLamps.secondsLeft(lamp)}`);
  // One tick later 3 becomes 2 and 60 becomes 59. 'd' had no time left and goes with this first
  // tick.
  await vi.advanceTimersByTimeAsync(1000);
  expect(left()).toEqual(['a 2', 'b 59', 'c undefined']);
  // Moves the clock without firing timers, as when the app rests. The next tick comes 32 seconds
  // after the push: 60 - 32 leaves 28 for 'b', and 'a' is long over.
  vi.setSystemTime(Date.now() + 30_000);
  await vi.advanceTimersByTimeAsync(1000);
  expect(left()).toEqual(['b 28', 'c undefined']);
});
