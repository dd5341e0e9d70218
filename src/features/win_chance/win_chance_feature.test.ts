import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as conn from '#/control/sdk/conn_sdk';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';

let say: (chance: object, ctrl?: number) => void;

beforeEach(() => {
  vi.useFakeTimers();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  vi.spyOn(conn, 'subscribeZTMessage').mockImplementation((scene, listener) => {
    if (scene === 'r1')
      say = (chance, ctrl = 102) => listener(JSON.stringify({ body: { ctrl, extra: JSON.stringify(chance) } }));
    return () => {};
  });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

test('chances of this room are announced one after the other, each for its time', async () => {
  const { winChance } = await enteredRoom();
  await vi.advanceTimersByTimeAsync(10);
  const seen = () => [winChance.shown?.title, winChance.isIn];
  say({ policy_id: 1, title: 'first', duration: 3 });
  say({ policy_id: 2, title: 'for another banner' });
  say({ policy_id: 1, title: 'of something else' }, 105);
  say({ policy_id: 1, title: 'second' });
  expect(seen()).toEqual(['first', true]);
  await vi.advanceTimersByTimeAsync(3240);
  expect(seen()).toEqual(['first', false]);
  await vi.advanceTimersByTimeAsync(240);
  expect(seen()).toEqual(['second', true]);
  await vi.advanceTimersByTimeAsync(1480);
  expect(seen()).toEqual([undefined, false]);
});
