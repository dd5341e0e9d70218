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
])('what may be done twice is said once more only where the answer is lost: %s', async (_, answers, told, times) => {
  const ask = vi.fn(async () => answers.shift() ?? LOST);
  expect([await repeated(ask), ask.mock.calls.length]).toEqual([told, times]);
});

test.each([
  ['a moment', 2, DONE],
  ['longer', 60, LOST],
])(
  'a phone that has no network for %s says it once more when there is one, and keeps nobody waiting',
  async (_, seconds, told) => {
    vi.useFakeTimers();
    const network = new TestNetwork();
    network.beKnownTo(connectivity);
    void network.cut(seconds);
    const coming = repeated(async () => (network.isUp ? DONE : LOST));
    const late = wait(4);
    await vi.advanceTimersByTimeAsync(4000);
    expect(await Promise.race([coming, late])).toBe(told);
    vi.useRealTimers();
  },
);

test.each<[what: string, choose: () => Promise<Pick<ApiResponse, 'errorCode'> | null | undefined>]>([
  ['to be friends with who has asked', () => friendAction.agreeHandApply(7)],
  ['to be so no more', () => friendAction.doUnFriend(7)],
  ['to take what the day brings', () => TaskSignRequestAction.signAction()],
  ['what he tells of himself', () => userAction.doUpdate(7, { height: 181 })],
  ['who he is, as he registers', () => userAction.doSelectSex(7, Gender.male, '晓', '1990-01-01', '未婚', '')],
  ['to join a club', () => blindBarAction.join(5)],
  ['to come into one where he is invited', () => cornerAction.doInviteJoinCorner(5, 9, 8)],
  ['that a member of it is silent', () => cornerAction.doForbidInCorner(9, 'add', 10, 5, '10分钟')],
  ['to get no invitations for a while', () => roomAction.doRejectInvitePopupData(30)],
  [
    'who may see a relation',
    () => auctionAction.doPostSetAuctionFollowRelation(new AuctionSetFollowRelationParamModel()),
  ],
  ['what close friends have to give', () => userAction.submitFriendGiftData(5)],
  ['to see what diamonds cost', () => payAction.doGetInfo()],
  ['to go where he has to pay', () => payAction.doQueryUserBill()],
  ['to see whom he could meet', () => blindAction.getBlindDateCornerList(0, 0)],
  ['to see what he can give', async () => ({ errorCode: (await giftLists.getGiftListV2(0, 1)) ? 0 : -1 })],
  ['to enter a room', () => roomAction.doGetRoomBasicInfo('r1', 'l1')],
  ['the picture of a room', () => roomAction.doUploadRoomPic('https://a.cn/1.png', 'ROOMPLAY')],
  ['the name of a room', () => roomAction.doEditRoomInfo('r1', 'l1', { roomName: '周末' })],
  ['what an auction says of itself', () => auctionAction.doSetNotice('auction', '心愿', '八点开始', 'l1')],
  ['that nobody takes the seat of its host', () => auctionAction.doLockRole('l1', 'add')],
  ['to leave the mic among friends', () => auctionAction.doUpdateRole('chat', 'del', 7, 'l1', null, { slot: '3' })],
  ['to follow a room', () => auctionAction.doPostAttentionRoom('l1', 9, 'add')],
  ['to follow somebody', async () => new ApiResponse((await friendAction.doPostFollowWithUserId(9)) ? 0 : -1)],
  [
    'to like a moment',
    () => dynamicAction.doPostFeedLike({ type: 1, status: 1, id: 3, owner_uid: 9, associate_id: 3 }),
  ],
])('a choice outlives a lost answer: %s', async (_, choose) => {
  for (const way of ['doGet', 'doPost', 'doPut'] as const)
    vi.spyOn(Fetcher.apiBase, way).mockResolvedValueOnce(LOST).mockResolvedValue(DONE);
  expect((await choose())?.errorCode).toBe(0);
});
