import { expect, test, vi } from 'vitest';
import { giftAction } from '#/api/gift_action';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import { LiveEvents } from './live_events';

test('a paid gift bag brings its card and gifts', async () => {
  vi.useFakeTimers();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  const room = await enteredRoom();
  const events = new LiveEvents(room).begin();
  emiter.emit('morva_pay_callback');
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(1); // WeChat has told the server by now
  vi.spyOn(giftAction, 'getPackList').mockResolvedValue([new GiftModel({ id: 4 })]);
  await vi.advanceTimersByTimeAsync(1000);
  expect([room.roomInfo.linkCard, room.gifts.wall.pack.gifts.length]).toEqual([1, 1]);
  events.end();
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});
