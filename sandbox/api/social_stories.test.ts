import { beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { blindAction } from '#/api/blind_action';
import { blindBarAction } from '#/api/blind_bar_action';
import { companyAction } from '#/api/company_action';
import { cornerAction } from '#/api/corner_action';
import { dynamicAction } from '#/api/dynamic_action';
import { groupAction } from '#/api/group_action';
import { matchAction } from '#/api/match_action';
import { privateVipAction } from '#/api/private_vip_action';
import type { Json } from '#/base/record';
import { CallHistoryModel, CompanyActionOpType, LiveCompanyRoomActionModel } from '#/model/call_room';
import { BlindDateCornerModel } from '#/model/dating_card';
import { Group } from '#/model/group';
import { momentsOf } from '#/model/moment';
import { NoticeMessageModel } from '#/model/moment_notice';
import { RewardCenterModel, RewardSkyDownModel } from '#/model/reward';
import { UserInfo } from '#/model/user';
import { CornerUser, MatchmakerUserVipModel, UserVipModel } from '#/model/user_base';
import { PrivateVipChargeModel } from '#/model/vip';
import { as, world } from '../test_services';
import { type Gift, gifts } from '../world/gifts';
import type { Person } from '../world/world';

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.spyOn(world.messages, 'sendPrivate');
});

const arrives = (name: string, gender: 1 | 2 = 2, role: 0 | 1 = 0) => as(world.settle(name, gender, role));

/** The messages that the server has sent to one person in this test. */
const toldTo = ({ id }: Person) =>
  vi
    .mocked(world.messages.sendPrivate)
    .mock.calls.flatMap(([from, to, , body]) =>
      to === id && 'ctrl' in body && 'extra' in body ? [{ from, ctrl: body.ctrl, ...(body.extra as Json) }] : [],
    );

const dataOf = async (request: Promise<{ errorCode: number; data?: unknown } | null>) => {
  const answer = await request;
  expect(answer?.errorCode).toBe(0);
  return answer?.data as { list: Json[] } & Json;
};
const codeOf = async (request: Promise<{ errorCode: number } | null>) => (await request)?.errorCode;

test('strangers are matched, and their profiles unlock when they have written enough', async () => {
  const me = arrives('寻觅者');
  await matchAction.doStartMatch(true);
  vi.advanceTimersByTime(3000);
  expect(toldTo(me)).toMatchObject([{ ctrl: 50, type: 1, user: { gender: 1 } }]);
  const other = UserInfo.fromJson((toldTo(me)[0] as Json).user)?.id ?? 0;
  expect(await codeOf(matchAction.doConfirmMatch(other, 1, 0))).toBe(0);
  expect(await codeOf(matchAction.doConfirmMatch(other, 1, 0))).toBe(1702);
  expect(await dataOf(matchAction.doMatchInfo())).toMatchObject({ times: 2 });
  expect(await dataOf(matchAction.doGetMatchList())).toMatchObject({ list: [{ uid: other, proc_num: 0 }] });

  for (let i = 0; i < 10; i++) {
    world.matches.onMessage(me.id, other);
    vi.advanceTimersByTime(3000);
  }
  expect(toldTo(me).at(-1)).toMatchObject({ ctrl: 51, proc_num: 100, change_uid: other });
  expect(await dataOf(matchAction.doGetMatchUnLockList())).toEqual({ list: [other] });
  expect(await dataOf(matchAction.doGetMatchList())).toEqual({ list: [] });
  expect(await dataOf(matchAction.doMatchInfo())).toMatchObject({ times: 3, match_suc: 1 });
});

test('a user who is online is asked first, and can decline', async () => {
  const her = arrives('池中人', 1);
  await matchAction.doJoinPool();
  const him = arrives('又一位寻觅者');
  await matchAction.doStartMatch(false);
  vi.advanceTimersByTime(3000);
  expect([toldTo(her), toldTo(him)]).toMatchObject([[{ ctrl: 50, type: 1, user: { id: him.id } }], []]);
  as(her);
  await matchAction.doMatchRefuse(him.id);
  expect(toldTo(him)).toMatchObject([{ ctrl: 50, type: 1 }]);
  expect(toldTo(him)[0]).not.toMatchObject({ user: { id: her.id } });
});

const [gift] = gifts.all as [Gift];
test.each<[deed: string, (him: number, her: number) => void]>([
  ['written', (him, her) => world.letters.set(him, her)],
  ['given something', (him, her) => world.presents.give(him, [her], gift, 1, true)],
])('nobody is matched with whom he has %s to', async (deed, know) => {
  arrives(`旧相识${deed}`, 1);
  await matchAction.doJoinPool();
  const him = arrives(`熟人${deed}`);
  for (const uid of world.matches.pool) know(him.id, uid);
  await matchAction.doStartMatch(false);
  vi.advanceTimersByTime(3000);
  const asked = toldTo(him).filter(({ ctrl }) => ctrl === 50);
  expect(asked).toMatchObject([{ type: 1 }]); // no user who is online was asked
});

test('a club is founded, reviewed, joined and moderated', async () => {
  const owner = arrives('新吧主', 1);
  const gid = Number((await dataOf(blindBarAction.create('山野茶会', '/pic.png', '一起喝茶'))).gid);
  expect(await codeOf(blindBarAction.createCheck())).toBe(1403);
  const club = async () => Group.fromJson(await dataOf(cornerAction.doGetCornerInfo(gid)));
  expect(await club()).toMatchObject({ gname: '', gnameAudit: '山野茶会', gnameAuditStatus: 1, joinFlag: 1, count: 1 });
  vi.advanceTimersByTime(20_000);
  expect(await club()).toMatchObject({ gname: '山野茶会', gnameAuditStatus: 0, portrait: '/pic.png' });

  const guest = arrives('爱茶的人');
  await blindBarAction.join(gid);
  expect(await club()).toMatchObject({ joinFlag: 2, applyStatus: 1 });
  expect(await codeOf(blindBarAction.getMemberRequestList(gid, 0))).toBe(1402);
  as(owner);
  const { list } = await dataOf(blindBarAction.getMemberRequestList(gid, 0));
  expect(CornerUser.fromJson(list[0])).toMatchObject({ uid: guest.id });
  expect(await dataOf(blindBarAction.queryGroupMemberJoinCount(gid, 0))).toEqual({ count: 1 });
  await blindBarAction.updateApply(gid, 1, owner.id, [guest.id]);
  expect(await club()).toMatchObject({ count: 2, femaleNum: 1 });

  await cornerAction.doForbidInCorner(guest.id, 'add', 10, gid, '10分钟');
  expect(await dataOf(groupAction.getForbidList(gid))).toEqual({ list: [{ uid: guest.id }] });
  await blindBarAction.setRole(guest.id, 1, gid);
  expect(await dataOf(blindBarAction.isMember(gid, { uid: guest.id }))).toEqual({ member: true, role: 1 });
  expect(await codeOf(groupAction.doQuit(gid))).toBe(1401);
  await groupAction.doRemoveMember(gid, guest.id);
  expect(await dataOf(blindBarAction.isMember(gid, { uid: guest.id }))).toEqual({ member: false, role: 0 });
});

test('each marriage card is swiped once, and likes are listed', async () => {
  const me = arrives('看卡的人');
  const cards = async (offset: number) => {
    const { list, offset: next } = await dataOf(blindAction.getBlindDateCornerList(offset, 0, '20-30', '不限'));
    return { list: list.map((json) => BlindDateCornerModel.fromJson(json)), next: next as number };
  };
  const { list, next } = await cards(0);
  const her = list[0]?.user?.id ?? 0;
  expect(list.every(({ user }) => user?.gender === 1)).toBe(true);
  const isWished = list.map(({ user }) => (user?.age ?? 0) <= 30);
  expect(new Set(isWished)).toEqual(new Set([true, false])); // other cards follow after those that match the filters
  expect(isWished.lastIndexOf(true)).toBeLessThan(isWished.indexOf(false));
  const ids = (some: typeof list) => some.map(({ user }) => user?.id);
  const more = await cards(next);
  expect(ids(more.list).filter((id) => ids(list).includes(id))).toEqual([]);
  expect(await cards(more.next)).toMatchObject({ list: [] });
  expect([
    await codeOf(blindAction.getBlindSlideCard(1, her)),
    await codeOf(blindAction.getBlindSlideCard(1, her)),
  ]).toEqual([0, 1805]);
  expect(ids((await cards(0)).list)).toEqual(ids([...list, ...more.list].slice(1, 21)));
  expect(await dataOf(blindAction.getBlindSlideNum())).toMatchObject({ slide_num: 1, new_liked_num: 1 });

  as(world.people.get(her) as Person);
  expect(await dataOf(blindAction.getBlindSlideNum())).toMatchObject({ new_beliked_num: 1 });
  expect(await dataOf(blindAction.getBlindSlideBelikedList(0))).toMatchObject({
    list: [{ id: me.id, beliked_time_desc: '刚刚' }],
    next_offset: 1,
    has_more: false,
  });
  as(me);
  const card = { images: '/a.png,/b.png', friend_require: '爱笑', height: 181 };
  expect(await codeOf(blindAction.publishBlindMessage(me.id, card, true))).toBe(0);
  expect(await dataOf(blindAction.getMyBlindDateCardDetailInfo(me.id))).toMatchObject({
    blind_date_card: { pic_url: '/a.png,/b.png', status: 2 },
  });
});

test('a call rings, is answered, and is paid by the minute', async () => {
  const her = arrives('接听者', 1);
  const him = arrives('来电者');
  const { company_record_id: callId } = await dataOf(
    companyAction.doCompanyAction(CompanyActionOpType.CompanyActionCall, him.id, her.id, her.id),
  );
  expect(toldTo(her)).toMatchObject([
    { ctrl: 70, from: him.id, action_type: CompanyActionOpType.CompanyActionCall, company_record_id: callId },
  ]);

  as(her);
  expect(await dataOf(companyAction.doCheckCompanyRoomCalling())).toMatchObject({ company_record_id: callId });
  const options = { companyRecordId: String(callId) };
  await companyAction.doCompanyAction(CompanyActionOpType.CompanyActionAnswer, him.id, her.id, her.id, options);
  const { room } = await dataOf(companyAction.doStartCompanyCall(him.id, 'IM', options));
  expect(toldTo(him).map((action) => LiveCompanyRoomActionModel.fromJson(action))).toMatchObject([
    { actionType: CompanyActionOpType.CompanyActionAnswer },
    {
      actionType: CompanyActionOpType.CompanyConversationStart,
      roomInfo: { roomType: 'ROOM_COMPANY', owner: her.id },
    },
  ]);

  as(him);
  const [before, roomId] = [world.money.of(him.id, 'diamond').num, String((room as Json).room_id)];
  const publish = ({ id }: Person, event: 'publish' | 'unpublish') =>
    world.streaming.emit(event, { userId: String(id), userName: '', streamId: `${id}`, extraInfo: '' }, roomId);
  await companyAction.doJoinCompanyCall(String((room as Json).live_id));
  publish(her, 'publish');
  expect(world.money.of(him.id, 'diamond').num).toBe(before); // waiting costs nothing
  publish(him, 'publish');
  expect(world.money.of(him.id, 'diamond').num).toBe(before - 50);

  const record = vi.spyOn(world.messages, 'sendToBoth');
  publish(her, 'unpublish');
  vi.advanceTimersByTime(40_000);
  const [written] = record.mock.calls;
  expect(written).toMatchObject([him.id, her.id, 'QV:PrivateCtrlMsgPC', { ctrl: 71, extra: { status: 1 } }]);
  const { list } = await dataOf(companyAction.doGetCompanyCallRecord(1));
  expect(CallHistoryModel.fromJson(list[0])).toMatchObject({ uid: her.id, status: 4, money: '1.00' });
});

test('hanging up ends the call for both at once', async () => {
  const [him, her] = [arrives('挂断者'), arrives('被挂断者', 1)];
  const { room } = await dataOf(companyAction.doStartCompanyCall(him.id, 'IM'));
  const { room_id: roomId, live_id: liveId } = room as Json;
  as(him);
  await companyAction.doJoinCompanyCall(String(liveId));
  const stream = { userId: String(him.id), userName: '', streamId: 'his', extraInfo: '' };
  for (const event of ['publish', 'unpublish'] as const) world.streaming.emit(event, stream, String(roomId));
  world.streaming.emit('logout', stream.userId, String(roomId));
  expect(world.calls.together(him.id, her.id)).toBe(false); // otherwise the next call would lead back into this room
});

test('a call is cancelled when the caller’s phone sleeps, and the caller is told afterwards', () => {
  const [her, him] = [arrives('被吵醒的人', 1), arrives('睡着的人')];
  const phone = { user: him.id, id: 'phone', send() {}, close() {} };
  world.messages.enter(phone, { again: false, rooms: [] });
  world.calls.call(him, her);
  world.messages.leave(phone);
  vi.advanceTimersByTime(12_000);
  expect(toldTo(him)).toMatchObject([{ action_type: CompanyActionOpType.CompanyConversationTimeOut }]);
  expect(toldTo(her).at(-1)).toMatchObject({ action_type: CompanyActionOpType.CompanyActionCancel });
});

test('users can refuse all calls', async () => {
  const her = arrives('勿扰', 1);
  await companyAction.doSetCompanyCallPrivacySetting(4);
  expect(await dataOf(companyAction.doGetCompanyCallPrivacySettings())).toMatchObject({ select_index: 4 });
  const him = arrives('打扰者');
  const call = companyAction.doCompanyAction(CompanyActionOpType.CompanyActionCall, him.id, her.id, her.id);
  expect(await codeOf(call)).toBe(1206);
});

test('a membership begins when it is paid', async () => {
  const matchmaker = world.settle('会员红娘', 1, 1);
  const me = arrives('新会员');
  const relation = async () =>
    UserVipModel.fromJson(await dataOf(privateVipAction.doGetVipAccountRelationship(matchmaker.id, me.id, 2)));
  const { list } = await dataOf(privateVipAction.doGetPrivateVipPayInfo(matchmaker.id, ''));
  const plan = PrivateVipChargeModel.fromJson(list[0]);
  const { data } = await dataOf(privateVipAction.doCreatePrivateVipOrder(matchmaker.id, 'alipay', plan.chargeId, ''));
  expect(await relation()).toMatchObject({ exist: false, duration: 0 });
  world.vendors.pay(String(data));
  expect(await relation()).toMatchObject({ exist: true, duration: plan.duration, num: plan.link });
  as(matchmaker);
  const members = (await dataOf(privateVipAction.doGetMatchmakerVipList(1))).list;
  expect(members.map((member) => MatchmakerUserVipModel.fromJson(member).uid)).toEqual([me.id]);
  expect(await dataOf(privateVipAction.doGetMatchmakerOrderNum())).toMatchObject({ num: 1, next_num: 4, reward: 50 });
});

test('moments come page by page, and authors are told of likes and comments', async () => {
  const me = arrives('写动态的人', 1);
  const first = await dynamicAction.doGetIndexTimeline(0, '', 0, 0, 0, 0);
  const { data } = await dynamicAction.doPublish({ text: '今天的云很好看' }, '浙江·杭州', { type: 1 });
  const next = await dynamicAction.doGetIndexTimeline(0, '', Number(first.json.offset), 0, 0, 0);
  const ids = [first, next].flatMap(({ data: feed }) => momentsOf(feed).map(({ feedId }) => feedId));
  expect(new Set(ids).size).toBe(ids.length);

  const feed_id = Number(data?.feed_id);
  const him = arrives('点赞的人');
  for (const status of [1, 0, 1] as const)
    await dynamicAction.doPostFeedLike({ type: 1, status, id: feed_id, associate_id: feed_id });
  await dynamicAction.doPublishComment({ id: feed_id, content: { text: '真的' } });
  expect(await dynamicAction.doGetDynamicDetail(feed_id)).toMatchObject({ isLike: 1, likeNum: 1, commentNum: 1 });
  as(me);
  const notices = async (flush: 0 | 1) =>
    ((await dynamicAction.doGetNoticeList(0, { flush })).data ?? []).map((notice) =>
      NoticeMessageModel.fromJson(notice),
    );
  expect(await notices(1)).toMatchObject([
    { opType: 0, feedId: feed_id, content: { fromUser: { id: him.id } } },
    {},
    {},
  ]);
  expect(await notices(0)).toEqual([]);
});

test('rewards are paid once, and only for finished tasks', async () => {
  const host = arrives('勤劳的红娘', 1, 1);
  const { list, today_get } = await dataOf(activityAction.doGetRewardCenter());
  expect([today_get, list.map((task) => RewardCenterModel.fromJson(task).taskId)]).toEqual([
    0,
    [1002, 1003, 1014, 1004, 1008],
  ]);
  const claim = () => activityAction.doGetSelectRewar(String(list[0]?.recall_url), 1002, 1);
  expect(await codeOf(claim())).toBe(1921);
  world.rooms.open(host.id, 'LIVE', {});
  const before = world.money.of(host.id, 'diamond').num;
  expect([await codeOf(claim()), await codeOf(claim())]).toEqual([0, 1922]);
  expect(world.money.of(host.id, 'diamond').num).toBe(before + 20);
  const sky = RewardSkyDownModel.fromJson(await dataOf(activityAction.doGetRewardSkyDown(4, 1001, { uid: host.id })));
  expect(sky).toMatchObject({ progress: 1, reward: 30 });
});

test('a new male user can give each woman one free gift, and she is paid for an answer', async () => {
  const her = world.settle('收礼的人', 1);
  const him = as(world.register('刚来的人', 2));
  const left = async () => dataOf(activityAction.doQueryNewUserMaleGiftCount(her.id));
  expect(await left()).toEqual({ gift_num: 0, can_send: 0 });
  expect(await dataOf(activityAction.doGetNewUserMaleReward())).toEqual({ num: 3 });
  expect(await dataOf(activityAction.doGetNewUserMaleReward())).toEqual({ num: 0 });
  expect(await left()).toEqual({ gift_num: 3, can_send: 1 });
  const give = () => activityAction.doPostNewUserMaleSendGift(her.id);
  expect([await codeOf(give()), await codeOf(give())]).toEqual([0, 1931]);
  as(her);
  expect(await dataOf(activityAction.doQueryNewUserFemaleGetGifts())).toEqual({ receive_num: 1, reward_num: 0 });
  vi.setSystemTime(Date.now() + 1000);
  world.letters.set(her.id, him.id);
  expect(await dataOf(activityAction.doQueryNewUserFemaleGetGiftState(him.id))).toEqual({ status: 1 });
});
