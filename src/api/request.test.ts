import { expect, test, vi } from 'vitest';
import { AuctionSetFollowRelationParamModel } from '#/model/auction';
import { Gender } from '#/model/gender';
import { connectivity } from '#/platform/device/connectivity';
import { TestNetwork, wait } from '../../sandbox/test_network';
import { ApiResponse } from './api_common';
import { auctionAction } from './auction_action';
import { blindAction } from './blind_action';
import { blindBarAction } from './blind_bar_action';
import { cornerAction } from './corner_action';
import { dynamicAction } from './dynamic_action';
import { Fetcher } from './fetcher';
import { friendAction } from './friend_action';
import { giftLists } from './gift_lists';
import { payAction } from './pay_action';
import { repeated } from './request';
import { roomAction } from './room_action';
import { TaskSignRequestAction } from './task_center_action';
import { userAction } from './user_action';

const [LOST, DONE, REFUSED] = [-1, 0, 1054].map((code) => new ApiResponse(code, '', {})) as [
  ApiResponse,
  ApiResponse,
  ApiResponse,
];

test.each([
  ['lost', [LOST, DONE], DONE, 2],
  ['lost twice', [LOST, LOST], LOST, 2],
  ['a refusal', [REFUSED, DONE], REFUSED, 1],
  ['there', [DONE, LOST], DONE, 1],
])('a request that may be sent twice is repeated once, if its answer was lost: %s', async (_, answers, told, times) => {
  const ask = vi.fn(async () => answers.shift() ?? LOST);
  expect([await repeated(ask), ask.mock.calls.length]).toEqual([told, times]);
});

test.each([
  ['a moment', 2, DONE],
  ['longer', 60, LOST],
])('without a network for %s the second try waits for it, but not for long', async (_, seconds, told) => {
  vi.useFakeTimers();
  const network = new TestNetwork();
  network.beKnownTo(connectivity);
  void network.cut(seconds);
  const coming = repeated(async () => (network.isUp ? DONE : LOST));
  const late = wait(4);
  await vi.advanceTimersByTimeAsync(4000);
  expect(await Promise.race([coming, late])).toBe(told);
  vi.useRealTimers();
});

test.each<[what: string, choose: () => Promise<Pick<ApiResponse, 'errorCode'> | null | undefined>]>([
  ['accept a friend', () => friendAction.agreeHandApply(7)],
  ['end a friendship', () => friendAction.doUnFriend(7)],
  ['sign in for the day', () => TaskSignRequestAction.signAction()],
  ['edit the profile', () => userAction.doUpdate(7, { height: 181 })],
  ['register', () => userAction.doSelectSex(7, Gender.male, '晓', '1990-01-01', '未婚', '')],
  ['join a club', () => blindBarAction.join(5)],
  ['accept the invitation to a club', () => cornerAction.doInviteJoinCorner(5, 9, 8)],
  ['mute a member of a club', () => cornerAction.doForbidInCorner(9, 'add', 10, 5, '10分钟')],
  ['pause invitations', () => roomAction.doRejectInvitePopupData(30)],
  [
    'choose who sees a relation',
    () => auctionAction.doPostSetAuctionFollowRelation(new AuctionSetFollowRelationParamModel()),
  ],
  ['set the gift for close friends', () => userAction.submitFriendGiftData(5)],
  ['load the prices of diamonds', () => payAction.doGetInfo()],
  ['load the bills', () => payAction.doQueryUserBill()],
  ['load marriage cards', () => blindAction.getBlindDateCornerList(0, 0)],
  ['load the gifts', async () => ({ errorCode: (await giftLists.getGiftListV2(0, 1)) ? 0 : -1 })],
  ['load a room', () => roomAction.doGetRoomBasicInfo('r1', 'l1')],
  ['change the picture of a room', () => roomAction.doUploadRoomPic('https://a.cn/1.png', 'ROOMPLAY')],
  ['change the name of a room', () => roomAction.doEditRoomInfo('r1', 'l1', { roomName: '周末' })],
  ['change the notice of an auction', () => auctionAction.doSetNotice('auction', '心愿', '八点开始', 'l1')],
  ['lock the seat of its host', () => auctionAction.doLockRole('l1', 'add')],
  ['leave the mic of a friends’ room', () => auctionAction.doUpdateRole('chat', 'del', 7, 'l1', null, { slot: '3' })],
  ['follow a room', () => auctionAction.doPostAttentionRoom('l1', 9, 'add')],
  ['follow a user', async () => new ApiResponse((await friendAction.doPostFollowWithUserId(9)) ? 0 : -1)],
  ['like a moment', () => dynamicAction.doPostFeedLike({ type: 1, status: 1, id: 3, owner_uid: 9, associate_id: 3 })],
])('works although the first answer is lost: %s', async (_, choose) => {
  for (const way of ['doGet', 'doPost', 'doPut'] as const)
    vi.spyOn(Fetcher.apiBase, way).mockResolvedValueOnce(LOST).mockResolvedValue(DONE);
  expect((await choose())?.errorCode).toBe(0);
});
