/*
 * Tests the room's two banner queues on a fake clock. Gifts enter through
 * `room.effects.onGiftSent`; the results are read from the queues and from `read`, where a spy
 * notes each row meant for the messages. All tests share `read`, so it is emptied before each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { GiftAnimateData } from '#/model/gift_animate_data';
import { UserInfo } from '#/model/user';

const host = new UserInfo({ id: 1, nick: '晓月' });
const read: string[] = [];

beforeEach(() => {
  // The clock is replaced before a room exists, so that the room's timers run on the fake one.
  vi.useFakeTimers();
  testServices();
  read.length = 0;
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

async function enter() {
  const room = await enteredRoom();
  await vi.advanceTimersByTimeAsync(100);
  vi.spyOn(room.messageAgent, 'compositeGiftMessage').mockImplementation(({ sendUserInfo, count }) => {
    read.push(`${sendUserInfo?.id} x${count}`);
  });
  const give = (from: number, tag: string, count: number, about: Partial<GiftModel> = {}) => {
    const gift = new GiftModel({ id: 4, giftTag: tag, giftContinue: 1, ...about });
    const event = { gift, send_user: new UserInfo({ id: from }), recipient_user: host };
    room.effects.onGiftSent(GiftAnimateData.fromGift(event, count));
  };
  const { combos, trays } = room.banners;
  // A function, because `current` and its count change as the clock moves on.
  return { give, combos, trays, shown: () => [combos.current?.sendUserInfo?.id, combos.current?.count] };
}

// Counted from the first gift: the second `a` at 3000 ms prolongs the stay to 8000. The third
// comes at 8100, during the 400 ms of leaving, and prolongs it to 13100. The banner is gone at
// 13500, and the check at 13600 finds `b` with its last count.
test('a combo shows its last number, and gets one row among the messages when its banner is gone; others wait', async () => {
  const { give, shown } = await enter();
  give(8, 'a', 1);
  give(9, 'b', 1);
  await vi.advanceTimersByTimeAsync(3000);
  give(8, 'a', 2);
  give(9, 'b', 5);
  await vi.advanceTimersByTimeAsync(4900);
  expect([shown(), read]).toEqual([[8, 2], []]);
  await vi.advanceTimersByTimeAsync(200); // on its way out
  give(8, 'a', 3);
  await vi.advanceTimersByTimeAsync(4900);
  expect([shown(), read]).toEqual([[8, 3], []]);
  await vi.advanceTimersByTimeAsync(600);
  expect([shown(), read]).toEqual([[9, 5], ['8 x3']]);
});

test('a gift with an effect is announced when that begins, below a row that is there', async () => {
  const { give, combos, trays } = await enter();
  give(8, 'c', 1);
  give(9, 'd', 1, { giftContinue: 0 });
  await vi.advanceTimersByTimeAsync(10);
  expect([trays.current?.sendUserInfo?.id, trays.isBelow, combos.isBelow, read]).toEqual([9, true, false, ['9 x1']]);
  // The tray stays for 3100 ms and leaves for 400, so it is gone after these 3500.
  await vi.advanceTimersByTimeAsync(3500);
  expect(trays.current).toBeUndefined();
});
