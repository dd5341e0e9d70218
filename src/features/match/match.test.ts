import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { matchAction } from '#/api/match_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import * as screens from '#/platform/device/awake';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { setMatchList } from '#/utils/prefs/match';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { MatchAnswer } from './match_answer';
import { getCountDownText, isAnonymous, MatchController } from './match_controller';
import { MatchJoinPoolManager } from './match_join_pool_manager';
import { handleDeleteRcMessage, handleMatchProcNumChange, handleMatchResult } from './match_results';
import { matchTags } from './match_tags';
import { getMatchContent } from './openers';

let matches: MatchController;
const ok = (data = {}) => new ApiResponse(0, '', data);
const uids = () => matches.matchList.map(({ uid }) => uid);
const config = DorvZTConfigManager.instance;

beforeEach(() => {
  as(world.settle('配对的人', 2));
  config.showMatch = true;
  matches = registry.put(new MatchController());
});
afterEach(() => {
  registry.clear();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a search that finds nobody fails after its time, one that was found meanwhile does not', async () => {
  vi.useFakeTimers();
  const failed = vi.fn();
  emiter.on('match_failed', failed);
  matches.times = 2;
  const ask = vi.spyOn(matchAction, 'doStartMatch').mockResolvedValue(ok());
  await Promise.all([matches.startMatch(), matches.startMatch()]);
  expect([ask.mock.calls.length, matches.isMatching]).toEqual([1, true]);
  vi.advanceTimersByTime(config.matchMaleErrorTime * 1000);
  expect([failed.mock.calls.length, matches.isMatching]).toEqual([1, false]);

  const search = matches.startMatch();
  matches.stopMatch(); // the message was quicker than the answer
  await search;
  expect(matches.isMatching).toBe(false);
  emiter.off('match_failed', failed);
});

test.each([
  ['reads so where he has tapped', true, 1],
  ['reads nothing where the app has sought by itself', false, 0],
])('whose search gets no answer %s', async (_, isUser, times) => {
  const said = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
  vi.spyOn(matchAction, 'doStartMatch').mockResolvedValue(new ApiResponse(-1));
  matches.times = 2;
  await matches.startMatch({ isUser });
  expect(said).toHaveBeenCalledTimes(times);
});

test('no phone locks itself while its user watches the search that he has begun', async () => {
  const keep = vi.spyOn(screens, 'keepAwake');
  vi.spyOn(matchAction, 'doStartMatch').mockResolvedValue(ok());
  matches.times = 2;
  await matches.startMatch({ isUser: true });
  expect(keep).toHaveBeenLastCalledWith('match', true);
  matches.stopMatch();
  expect(keep).toHaveBeenLastCalledWith('match', false);
});

test('nobody has used up his matches because an answer about them was lost', async () => {
  vi.useFakeTimers();
  const lost = new ApiResponse(-1);
  const ask = vi.spyOn(matchAction, 'doMatchInfo').mockResolvedValueOnce(lost).mockResolvedValueOnce(lost);
  ask.mockResolvedValue(ok({ times: 3 }));
  await matches.getMatchCount();
  expect(matches.times).toBeUndefined();
  await vi.advanceTimersByTimeAsync(2000);
  expect(matches.times).toBe(3);
});

test('who gets to know a match reads nothing of an answer that he hasn’t asked for', async () => {
  const said = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
  const ask = vi.spyOn(matchAction, 'doMatchInfo').mockResolvedValue(new ApiResponse(-1));
  const extra = JSON.stringify({ proc_num: 100, change_uid: 5 });
  await handleMatchProcNumChange({ extra } as PrivateMessageCtrl);
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce());
  await new Promise(setImmediate);
  expect(said).not.toHaveBeenCalled();
});

test('a search ends where the server tells whom it has found while the user was away', async () => {
  vi.spyOn(matchAction, 'doGetMatchUnLockList').mockResolvedValue(ok({ list: [] }));
  vi.spyOn(matchAction, 'doStartMatch').mockResolvedValue(ok());
  const told = vi.spyOn(matchAction, 'doGetMatchList').mockResolvedValue(ok({ list: [{ uid: 5, status: 2 }] }));
  await matches.getMatchData();
  matches.times = 1;
  await matches.startMatch();
  await matches.getMatchData();
  expect(matches.isMatching).toBe(true);
  told.mockResolvedValue(
    ok({
      list: [
        { uid: 5, status: 2 },
        { uid: 6, status: 2 },
      ],
    }),
  );
  await matches.getMatchData();
  expect(matches.isMatching).toBe(false);
});

test('a match that has ended stays away, one that was just made stays, whatever an older answer says', async () => {
  vi.spyOn(matchAction, 'doGetMatchUnLockList').mockResolvedValue(ok({ list: [] }));
  const end = vi.spyOn(matchAction, 'doCancleMatch').mockResolvedValue(ok());
  const told = vi.spyOn(matchAction, 'doGetMatchList').mockResolvedValue(ok({ list: [{ uid: 5 }, { uid: 6 }] }));
  await matches.getMatchData();
  await Promise.all([matches.cancelMatch(5), matches.cancelMatch(5), matches.getMatchData()]);
  expect([uids(), end.mock.calls]).toEqual([[6], [[5]]]);

  told.mockResolvedValue(ok({ list: [{ uid: 6 }] }));
  const asked = matches.getMatchData();
  matches.addUserInMatchList(7, 1, 80);
  await asked;
  expect([uids(), new MatchController().matchList.length]).toEqual([[6, 7], 2]);
});

const told = (extra: object, sentTime = 1) => ({ extra: JSON.stringify(extra), sentTime }) as PrivateMessageCtrl;

test('whoever has said yes is a match also for somebody who has gone into a room meanwhile', async () => {
  const { id } = world.settle('对方', 1);
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue({} as RoomController);
  await MatchJoinPoolManager.popPool();
  for (const type of [1, 2]) {
    await handleMatchResult(told({ type, user: { id } }));
    expect(isAnonymous(id)).toBe(type === 2);
  }
});

test.each([
  ['nothing since', 1, true],
  ['something as people who know each other', 3, false],
])('of a match that was ended while the user was away, the two have said %s', async (_, lastWords, isGone) => {
  const conversation = { conversationType: 1, targetId: '5', sentTime: lastWords } as ImConversation;
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(conversation);
  const remove = vi.spyOn(imClient, 'removeConversation').mockResolvedValue(true);
  matches.addUserInMatchList(5, 1, 80);
  await handleDeleteRcMessage(told({ uid: 5 }, 2), true);
  expect([remove.mock.calls.length > 0, isAnonymous(5)]).toEqual([isGone, false]);
});

test('nobody takes what he has said to his match off her phone once they know each other', async () => {
  vi.spyOn(imClient, 'getConversation').mockResolvedValue({ targetId: '9' } as ImConversation);
  const remove = vi.spyOn(imClient, 'removeConversation').mockResolvedValue(true);
  matches.addUserInMatchList(9, 1, 80);
  matches.unlock(9);
  await handleDeleteRcMessage(told({ uid: 9 }), false);
  expect(remove).not.toHaveBeenCalled();
});

test('a stored match that is broken costs only itself', () => {
  setMatchList(['oops', '{"uid":"5"}', '{"uid":6,"procNum":null,"createTime":89,"status":2,"match_value":70}']);
  const { matchList } = new MatchController();
  expect(matchList).toMatchObject([{ uid: 6, createTime: 89, status: 2, matchValue: 70 }]);
});

test('who says yes in the last moment is not refused', async () => {
  let answer = (_: boolean) => {};
  const refuse = vi.fn();
  const [close, openChat] = [vi.fn(), vi.fn()];
  const accept = () => new Promise<boolean>((done) => (answer = done));
  const news = { user: new UserInfo({ id: 5 }), matchValue: 80, isInviter: false, accept, refuse, openChat };
  const said = new MatchAnswer(news, 'dialog', close);
  const chat = said.chat.run();
  said.giveUp();
  said.decline();
  answer(true);
  await chat;
  expect([refuse, close, openChat].map(({ mock }) => mock.calls.length)).toEqual([0, 1, 1]);
});

test('joining and leaving follow each other', async () => {
  const said: string[] = [];
  vi.spyOn(matchAction, 'doJoinPool').mockImplementation(async () => {
    await new Promise((soon) => setTimeout(soon, 20));
    said.push('join');
    return ok();
  });
  vi.spyOn(matchAction, 'doPopPool').mockImplementation(async () => {
    said.push('leave');
    return ok();
  });
  const joining = MatchJoinPoolManager.joinPool();
  await vi.waitFor(() => expect(matchAction.doJoinPool).toHaveBeenCalled());
  await Promise.all([joining, MatchJoinPoolManager.popPool()]);
  expect([said, MatchJoinPoolManager.isJoinPool]).toEqual([['join', 'leave'], false]);
});

test('whose matches of a day are used up is looked for again on the next, though his app runs on', async () => {
  vi.useFakeTimers();
  vi.spyOn(matchAction, 'doJoinPool').mockResolvedValue(ok());
  vi.spyOn(matchAction, 'doMatchInfo').mockResolvedValue(ok({ times: 1 }));
  const look = vi.spyOn(matches, 'startMatch').mockResolvedValue();
  const turn = () => vi.advanceTimersByTimeAsync(config.autoMatchTime * 1000);
  for (const day of [1, 2]) {
    await MatchJoinPoolManager.beginDay();
    await turn();
    matches.times = 0;
    await turn();
    expect(look).toHaveBeenCalledTimes(day);
  }
  MatchJoinPoolManager.stopAutoMatch();
});

test('a lost answer leaves nobody outside who wants to be matched', async () => {
  vi.useFakeTimers();
  const join = vi.spyOn(matchAction, 'doJoinPool').mockReset().mockResolvedValue(new ApiResponse(-1));
  vi.spyOn(matchAction, 'doPopPool').mockResolvedValue(ok());
  void MatchJoinPoolManager.joinPool();
  await vi.advanceTimersByTimeAsync(1000);
  join.mockResolvedValue(ok());
  await vi.advanceTimersByTimeAsync(2000);
  expect(MatchJoinPoolManager.isJoinPool).toBe(true);

  join.mockResolvedValue(new ApiResponse(-1));
  void MatchJoinPoolManager.joinPool();
  await vi.advanceTimersByTimeAsync(1000);
  await MatchJoinPoolManager.popPool();
  join.mockClear().mockResolvedValue(ok());
  await vi.advanceTimersByTimeAsync(60_000);
  expect(join).not.toHaveBeenCalled();
});

test.each([
  ['20-30周岁', 30, '广东·深圳', ['你们年龄合适', '她离你很近']],
  ['20-30周岁', 31, '', ['你们年龄很合适哦']],
  ['不限', 25, '广东', ['她离你很近']],
  ['', 25, '·深圳', ['你们年龄很合适哦']],
])('who wishes for %s and meets somebody of %i from %s', (friendAges, age, location, tags) => {
  const me = new UserInfo({ friendAges, location: '广东·广州' });
  expect(matchTags(new UserInfo({ age, location, gender: Gender.female }), me)).toEqual(tags);
});

test('each stranger gets a beginning of his own, and keeps it', () => {
  config.matchContent = new Map([
    ['和ta聊聊', []],
    ['你好', []],
  ]);
  const got = [7, 8, 7, 8, 9].map((id) => getMatchContent(new UserInfo({ id, gender: Gender.male })));
  expect(got).toEqual(['和他聊聊', '你好', '和他聊聊', '你好', '和他聊聊']);
});

test('new matches come at midnight', () => {
  const at = (...time: [number, number, number]) => new Date(2026, 11, 24, ...time).getTime();
  expect([getCountDownText(at(10, 30, 0)), getCountDownText(at(23, 59, 59))]).toEqual([
    '13时30分0秒后获取更多匹配次数',
    '0时0分1秒后获取更多匹配次数',
  ]);
});
