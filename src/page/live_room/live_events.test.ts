import { expect, test, vi } from 'vitest';
import { giftAction } from '#/api/gift_action';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { BalanceController } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import { LiveEvents } from './live_events';

test('whoever has paid for his first gift bag and leaves WeChat by the phone’s own keys has its card and gifts', async () => {
  vi.useFakeTimers();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  const wallet = new BalanceController().begin();
  const room = await enteredRoom();
  const events = new LiveEvents(room).begin();
  wallet.follow('firstPay');
  emiter.emit('back_from_elsewhere');
  await vi.advanceTimersByTimeAsync(2000);
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(1); // WeChat has told the server by now
  vi.spyOn(giftAction, 'getPackList').mockResolvedValue([new GiftModel({ id: 4 })]);
  await vi.advanceTimersByTimeAsync(3000);
  expect([room.roomInfo.linkCard, room.gifts.wall.pack.gifts.length]).toEqual([1, 1]);
  for (const one of [events, wallet]) one.end();
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});
