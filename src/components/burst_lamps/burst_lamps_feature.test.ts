import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { configAction } from '#/api/config_action';
import { RoomAgent } from '#/control/room/room_agent';
import { enteredRoom, testServices } from '#/control/room/test_room';
import * as conn from '#/control/sdk/conn_sdk';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';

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
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('a push brings all pendants that there are; what can’t be read and empty answers take nothing away', async () => {
  const ask = vi.spyOn(configAction, 'doGetBurstLampWidgets');
  ask.mockResolvedValue(new ApiResponse(0, '', [{ title: 'asked' }] as never));
  const { burstLamps } = await enteredRoom();
  const titles = () => burstLamps.burstLamps.map(({ title, multiple }) => `${title} ${multiple}`);
  await vi.advanceTimersByTimeAsync(1100);
  expect(titles()).toEqual(['asked 1']);
  const tell = (extra: unknown) => push(JSON.stringify({ body: { extra: JSON.stringify(extra) } }));
  tell([{ title: 'a', multiple: 1.5 }, { title: 'b', count_down: 'soon' }, { title: 'c' }]);
  for (const text of ['', '{', '{"body":{}}', '{"body":{"extra":"{"}}']) push(text);
  tell({ title: 'no list' });
  ask.mockResolvedValue(new ApiResponse(0, '', [] as never));
  await burstLamps.loadRoomBurstLampWidgetsData();
  expect(titles()).toEqual(['a 1.5', 'c 1']);
  tell([]);
  expect(titles()).toEqual([]);
});
