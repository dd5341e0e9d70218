import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AuctionRole } from '#/api/auction_action';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { waysWith } from './management_ways';
import type { StagePlace } from './seat_taps';

const [OWNER, HOST, STAR, VIP, FAN] = [1, 2, 3, 4, 5];
const one = (id: number) => new UserInfo({ id, nick: `${id}` });
let toast: ReturnType<typeof vi.fn>;

beforeEach(() => {
  toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

function auctionRoom({ me = OWNER, hasWish = false } = {}) {
  Dadavav.instance.currentLogonUser = one(me);
  const room = testRoom({ roomId: 'r1', roomType: 'ROOMPLAY', owner: OWNER });
  const { auction, auctionInvitations: invitations, auctionMic: mic } = room;
  if (!auction || !invitations || !mic) throw new Error('no auction');
  auction.guestController.host = one(HOST);
  auction.infoController.auctioneer = one(STAR);
  auction.infoController.gift = hasWish ? new GiftModel({ id: 9 }) : undefined;
  auction.vipController.v1 = one(VIP);
  const seat = vi.spyOn(mic, 'handleUserJoinLive').mockResolvedValue(true);
  const free = vi.spyOn(mic, 'handleUserOffLive').mockResolvedValue();
  const tell = vi.spyOn(room.sending, 'tellUser').mockResolvedValue({} as never);
  const remove = vi.spyOn(room.applying, 'removeUserByJoinLiveList').mockResolvedValue();
  return { room, auction, invitations, seat, free, tell, remove };
}

const ORDER = '送礼 查看资料 禁言 踢出房间 拉黑';
test.each<[number, number, StagePlace, boolean, string]>([
  [OWNER, STAR, 'auctioneer', false, `${ORDER} 下麦 开麦`],
  [OWNER, STAR, 'auctioneer', true, `${ORDER} 开麦`],
  [OWNER, FAN, 'rank', true, `${ORDER} 开麦`],
  [OWNER, OWNER, 'owner', false, '开麦'],
  [HOST, OWNER, 'owner', false, '送礼 查看资料'],
  [HOST, VIP, 'v1', false, `${ORDER} 下麦 开麦`],
  [HOST, HOST, 'host', false, '下麦 开麦'],
  [STAR, STAR, 'auctioneer', false, '开麦 下麦'],
  [STAR, STAR, 'auctioneer', true, '开麦'],
  [FAN, VIP, 'v1', false, '送礼 查看资料 顶替'],
  [FAN, HOST, 'host', false, '送礼 查看资料'],
])('%i can do about %i as %s, with a wish on offer: %s', (me, uid, place, hasWish, ways) => {
  const { room, auction } = auctionRoom({ me, hasWish });
  expect(Object.keys(waysWith({ room, auction, place, user: one(uid) }, {})).join(' ')).toBe(ways);
});

test.each<[number, AuctionRole, string]>([
  [STAR, 'host', '已在心愿位'],
  [VIP, 'host', '已在贵宾席'],
  [HOST, 'v2', '已在主持位'],
  [HOST, 'auctioneer', '已在主持位'],
])('%i is not invited to be %s', async (uid, role, why) => {
  const { invitations, tell } = auctionRoom();
  expect(await invitations.sendInviteLiveRequest(one(uid), role)).toBe(false);
  expect([tell.mock.calls.length, toast.mock.lastCall?.[0]]).toEqual([0, why]);
});

test('an applicant who is invited to the wish seat gets it at once if it is free', async () => {
  const { room, auction, invitations, seat, tell, remove } = auctionRoom();
  room.newRequestJoinLiveUsersController.requestUsers = [one(FAN)];
  expect(await invitations.sendInviteLiveRequest(one(FAN), 'auctioneer')).toBe(false);
  expect(toast).toHaveBeenLastCalledWith('许愿位已有人');
  auction.infoController.auctioneer = undefined;
  seat.mockResolvedValueOnce(false); // the server refuses: the applicant stays in the list
  expect(await invitations.sendInviteLiveRequest(one(FAN), 'auctioneer')).toBe(false);
  expect(remove).not.toHaveBeenCalled();
  expect(await invitations.sendInviteLiveRequest(one(FAN), 'auctioneer')).toBe(true);
  expect([remove.mock.calls, tell.mock.calls]).toEqual([[[FAN]], []]);
});

test('an applicant who has left the room is taken out of the queue', async () => {
  const { invitations, seat, remove } = auctionRoom();
  expect(await invitations.handleAcceptUserJoinLive(one(FAN))).toBe(true);
  expect(toast).toHaveBeenLastCalledWith('用户已经离开直播间');
  expect([remove.mock.calls, seat.mock.calls]).toEqual([[[FAN]], []]);
});

test.each<[number, StagePlace, boolean, boolean]>([
  [VIP, 'v1', false, true],
  [STAR, 'auctioneer', false, true],
  [STAR, 'auctioneer', true, false],
  [FAN, 'rank', true, false],
])('%i as %s is thrown out, with a wish on offer: %s, and loses a seat: %s', (uid, place, hasWish, losesSeat) => {
  const { room, auction, free } = auctionRoom({ hasWish });
  const kick = vi.spyOn(room.moderation, 'kickUserOut').mockResolvedValue(true);
  waysWith({ room, auction, place, user: one(uid) }, {}).踢出房间?.();
  expect([kick.mock.calls.length, free.mock.calls.length]).toEqual([1, losesSeat ? 1 : 0]);
});
