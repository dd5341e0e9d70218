import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { payAction } from '#/api/pay_action';
import { cardRequests } from '#/api/room/cards';
import { roomAction } from '#/api/room_action';
import { emiter } from '#/base/events';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { Balance } from '#/model/wallet';
import { RoomAgent } from '../room_agent';
import { roomViews } from '../shown_later';
import { enteredRoom, testServices } from '../test_room';

beforeEach(() => {
  vi.useFakeTimers();
  testServices();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  userCharge.reset();
  Dadavav.instance.currentLogonUser = undefined;
});

interface Viewer {
  /** Null where the server doesn't tell. */
  diamonds?: number | null;
  gender?: Gender;
  isFirstCharge?: boolean;
  room?: Partial<RoomInfo>;
}

test.each<[string, Viewer, number]>([
  ['a man who can’t pay for the mic', {}, 1],
  ['whoever can', { diamonds: 20 }, 0],
  ['who may have diamonds', { diamonds: null }, 0],
  ['a woman', { gender: Gender.female }, 0],
  ['who has paid before', { isFirstCharge: false }, 0],
  ['who has a card', { room: { linkCard: 1 } }, 0],
  ['a guest of another kind of room', { room: { roomType: 'PRIVATE' } }, 0],
])('whether a card for the mic is sold to %s', async (_who, viewer, orders) => {
  const { diamonds = 19, gender = Gender.male, isFirstCharge = true, room: about } = viewer;
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender });
  userCharge.isFirstCharge = isFirstCharge;
  const balance = diamonds === null ? undefined : new Balance([{ kind: 'diamond', num: diamonds }]);
  vi.spyOn(payAdapter, 'getMyBalance').mockResolvedValue(balance);
  const order = vi.spyOn(AndroidPayManager, 'buyLinkCard').mockResolvedValue(true);
  const room = await enteredRoom(about);
  await room.micCard.buyLinkCard();
  expect(order).toHaveBeenCalledTimes(orders);
});

test('a user who has paid for a card hears of it once the server has it', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  const room = await enteredRoom();
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(1);
  const upload = vi.spyOn(maidianApi, 'upload');
  emiter.emit('live_card_pay_callback');
  await vi.advanceTimersByTimeAsync(1000);
  expect(room.roomInfo.linkCard).toBe(1);
  const told = upload.mock.calls.map(([event]) => event);
  expect(told).toEqual(['livecard_receive_successful', 'livecard_receive_show']);
});

test('a card that a man gets as he comes in counts there, before the page has settled', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  const room = await enteredRoom();
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(1);
  emiter.emit('refresh_link_card');
  await vi.advanceTimersByTimeAsync(0);
  expect(room.roomInfo.linkCard).toBe(1);
});

test('who is invited and can’t pay for the mic gets the card first', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, session: 's' });
  const notPaid = new ApiResponse(0, '', { is_first_charge: 1 }); // nobody has asked for it before
  vi.spyOn(payAction, 'doGetFirstChargeInfo').mockResolvedValue(notPaid);
  const balance = vi.spyOn(payAdapter, 'getMyBalance').mockResolvedValue(new Balance([{ kind: 'diamond', num: 0 }]));
  const offer = vi.spyOn(roomViews, 'showReward').mockResolvedValue();
  const room = await enteredRoom();
  const request = vi.spyOn(room.applying, 'requestJoinLive').mockResolvedValue(true);
  await room.micCard.acceptInvitation();
  expect([offer.mock.calls.length, request.mock.calls.length]).toEqual([1, 0]);
  balance.mockResolvedValue(new Balance([{ kind: 'diamond', num: 20 }]));
  await room.micCard.acceptInvitation();
  expect([offer.mock.calls.length, request.mock.calls.length]).toEqual([1, 1]);
});

test('a yes to an invitation that told no price is none to what the mic costs', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, session: 's' });
  vi.spyOn(payAdapter, 'getMyBalance').mockResolvedValue(new Balance([{ kind: 'diamond', num: 500 }]));
  const room = await enteredRoom({ creator: new UserInfo({ id: 1 }), linkMoney: 20 });
  const request = vi.spyOn(room.applying, 'requestJoinLive').mockResolvedValue(true);
  const card = vi.spyOn(room.invitations, 'showInviteJoinLiveAlertDialog').mockReturnValue();
  await room.micCard.acceptInvitation();
  expect([card.mock.calls.length, request.mock.calls.length]).toEqual([1, 0]);
  room.roomInfo.linkMoney = 0;
  await room.micCard.acceptInvitation();
  expect([card.mock.calls.length, request.mock.calls.length]).toEqual([1, 1]);
});

test('nobody loses a card because the server doesn’t answer', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, session: 's' });
  const room = await enteredRoom({ linkCard: 1 });
  const told = vi.spyOn(cardRequests, 'doGetLinkCard').mockResolvedValue(new ApiResponse(-1));
  void room.micCard.count();
  await vi.advanceTimersByTimeAsync(0);
  expect(room.roomInfo.linkCard).toBe(1);
  told.mockResolvedValue(new ApiResponse(0, '', { card_list: [] }));
  await vi.advanceTimersByTimeAsync(2000);
  expect(room.roomInfo.linkCard).toBe(0);
});

test('a card that was used up is gone, whatever the room’s record says', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, session: 's' });
  const room = await enteredRoom({ linkCard: 1 });
  vi.spyOn(cardRequests, 'doGetLinkCard').mockResolvedValue(new ApiResponse(0, '', { card_list: [] }));
  const record = { ...room.roomInfo.toJson(), link_card: 1 };
  vi.spyOn(roomAction, 'doGetRoomInfo').mockResolvedValue(new ApiResponse(0, '', record));
  await room.record.handleRoomInfoUpdate();
  expect(room.roomInfo.linkCard).toBe(0);
});
