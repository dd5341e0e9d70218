/*
 * Checks the matching feature from the outside: searching, answering a match, the stored list, the
 * pool, tags, openers and the countdown. Server calls are replaced by spies on `matchAction`, so a
 * test decides what is answered and when. Each test gets a fresh `MatchController` through the
 * registry, where the tested functions look it up. The remote config and `MatchJoinPoolManager`
 * are single objects shared by the tests and keep what was set on them.
 */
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
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { setMatchList } from '#/utils/prefs/match';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { MatchAnswer } from './match_answer';
import { getCountDownText, isAnonymous, MatchController } from './match_controller';
import { MatchJoinPoolManager } from './match_join_pool_manager';
import { handleDeleteRcMessage, handleMatchResult } from './match_results';
import { matchTags } from './match_tags';
import { getMatchContent } from './openers';

let matches: MatchController;
const ok = (data = {}) => new ApiResponse(0, '', data);
const config = DorvZTConfigManager.instance;

beforeEach(() => {
  as(world.settle('配对的人', 2));
  // `joinPool` and `popPool` return without a request while this is off.
  config.showMatch = true;
  // Has to be in the registry and not merely constructed: `isAnonymous` and `MatchAnswer` find the
  // controller there.
  matches = registry.put(new MatchController());
});
afterEach(() => {
  registry.clear();
  // The spies sit on shared objects, so one left in place would answer in the next test too.
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a search that finds nobody fails after its time, one that was found meanwhile does not', async () => {
  vi.useFakeTimers();
  const failed = vi.fn();
  emiter.on('match_failed', failed);
  // While `times` is undefined or 0, `startMatch` returns without asking.
  matches.times = 2;
  const ask = vi.spyOn(matchAction, 'doStartMatch').mockResolvedValue(ok());
  // The first call sets `isMatching` before it awaits anything, so the second one returns at once
  // and only one request goes out.
  await Promise.all([matches.startMatch(), matches.startMatch()]);
  expect([ask.mock.calls.length, matches.isMatching]).toEqual([1, true]);
  // The wait begins once the server has accepted the search. The config counts in seconds, the
  // clock in milliseconds.
  vi.advanceTimersByTime(config.matchMaleErrorTime * 1000);
  expect([failed.mock.calls.length, matches.isMatching]).toEqual([1, false]);

  // `stopMatch` runs while the request is still open. When the answer arrives, `startMatch` sees
  // `isMatching` false and sets no timer.
  const search = matches.startMatch();
  matches.stopMatch(); // the message was quicker than the answer
  await search;
  expect(matches.isMatching).toBe(false);
  // Restoring the mocks doesn't take a listener off the emitter.
  emiter.off('match_failed', failed);
});

test.each([
  ['reads so where he has tapped', true, 1],
  ['reads nothing where the app has sought by itself', false, 0],
])('whose search gets no answer %s', async (_, isUser, times) => {
  const said = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
  // Code -1 has to count as unknown: `startMatch` shows this toast only if `isUser` and
  // `isUnknown` both hold.
  vi.spyOn(matchAction, 'doStartMatch').mockResolvedValue(new ApiResponse(-1));
  matches.times = 2;
  await matches.startMatch({ isUser });
  expect(said).toHaveBeenCalledTimes(times);
});

test('nobody has used up his matches because an answer about them was lost', async () => {
  vi.useFakeTimers();
  const lost = new ApiResponse(-1);
  // Two answers are lost before the third one succeeds.
  const ask = vi.spyOn(matchAction, 'doMatchInfo').mockResolvedValueOnce(lost).mockResolvedValueOnce(lost);
  ask.mockResolvedValue(ok({ times: 3 }));
  // Not awaited, since the promise can't settle before the faked clock moves on.
  void matches.getMatchCount();
  // Moves the clock by nothing but lets pending promises settle, so the first lost answer has come
  // in.
  await vi.advanceTimersByTimeAsync(0);
  // Undefined and not 0, because 0 means that no searches are left and ends the automatic ones.
  expect(matches.times).toBeUndefined();
  await vi.advanceTimersByTimeAsync(6000);
  expect(matches.times).toBe(3);
});

/**
 * Only `extra` is filled in, as JSON text. The cast hides that a handler reading another field
 * would find undefined.
 */
const told = (extra: object) => ({ extra: JSON.stringify(extra) }) as PrivateMessageCtrl;

test('a result counts only for users in the pool', async () => {
  const { id } = world.settle('对方', 1);
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue({} as RoomController);
  // The order matters: once the user is in the match list, the case outside the pool could no
  // longer expect false.
  for (const isInPool of [false, true]) {
    MatchJoinPoolManager.isJoinPool = isInPool;
    await handleMatchResult(told({ type: 2, user: { id } }));
    expect(isAnonymous(id)).toBe(isInPool);
  }
});

test('a match that the other has ended takes its conversation along', async () => {
  vi.spyOn(imClient, 'getConversation').mockResolvedValue({ conversationType: 1, targetId: '5' } as ImConversation);
  const remove = vi.spyOn(imClient, 'removeConversation').mockResolvedValue(true);
  // Makes user 5 anonymous first, so the false at the end shows that the message has removed the
  // match.
  matches.addUserInMatchList(5, 1, 80);
  await handleDeleteRcMessage(told({ uid: 5 }));
  expect([remove.mock.calls, isAnonymous(5)]).toEqual([[[1, '5']], false]);
});

test('a stored match that is broken costs only itself', () => {
  // The first entry isn't JSON, the second has a text as its `uid`. The third survives although
  // its `procNum` is null, and its `match_value` is read as `matchValue`.
  setMatchList(['oops', '{"uid":"5"}', '{"uid":6,"procNum":null,"createTime":89,"status":2,"match_value":70}']);
  // A new controller is needed, as the list is read during construction and the one from
  // `beforeEach` was made before these entries were stored.
  const { matchList } = new MatchController();
  expect(matchList).toMatchObject([{ uid: 6, createTime: 89, status: 2, matchValue: 70 }]);
});

// `refusals` follows from two questions: is it a banner, and is there still something to accept?
// Declining refuses if either is so, giving up only in the second case. In the last row
// `chat.run()` is already under way, so `giveUp` does nothing and the count stays 0.
test.each<
  [does: string, place: 'banner' | 'dialog', mustAgree: boolean, act: (answer: MatchAnswer) => void, refusals: number]
>([
  ['closes a banner', 'banner', false, (answer) => answer.decline(), 1],
  ['closes what is settled', 'dialog', false, (answer) => answer.decline(), 0],
  ['closes the question', 'dialog', true, (answer) => answer.decline(), 1],
  ['leaves the question open', 'dialog', true, (answer) => answer.giveUp(), 1],
  ['agrees in the last moment', 'dialog', true, (answer) => [void answer.chat.run(), answer.giveUp()], 0],
])('a user who %s', async (_, place, mustAgree, act, refusals) => {
  const refuse = vi.spyOn(matchAction, 'doMatchRefuse').mockResolvedValue(ok());
  const news = { user: new UserInfo({ id: 5 }), matchValue: 80, isInviter: false, openChat: vi.fn() };
  act(new MatchAnswer({ ...news, accept: mustAgree ? async () => true : undefined }, place, vi.fn()));
  // The refusal is sent synchronously within `decline` or `giveUp`, so nothing has to be awaited
  // before counting.
  expect(refuse).toHaveBeenCalledTimes(refusals);
});

test('joining and leaving follow each other', async () => {
  const said: string[] = [];
  // Joining takes 20 ms and leaving no time. Without the queue 'leave' would come first, and the
  // late join would set `isJoinPool` to true after the user had left.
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
  // Makes sure that the join request is already on its way when leaving is asked for.
  await vi.waitFor(() => expect(matchAction.doJoinPool).toHaveBeenCalled());
  await Promise.all([joining, MatchJoinPoolManager.popPool()]);
  expect([said, MatchJoinPoolManager.isJoinPool]).toEqual([['join', 'leave'], false]);
});

// The upper age counts: 30 fits 20-30, 31 doesn't. For the place the part before the dot decides,
// so 深圳 is near 广州, while an empty province matches nothing. Where neither reason applies, one
// general tag is given.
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
  // The order of the entries matters, as the first stranger gets the first one.
  config.matchContent = new Map([
    ['和ta聊聊', []],
    ['你好', []],
  ]);
  // With two openers, 7 gets the first and 8 the second. Both get the same again when asked anew,
  // and 9 starts over with the first. The `ta` becomes 他 for a man.
  const got = [7, 8, 7, 8, 9].map((id) => getMatchContent(new UserInfo({ id, gender: Gender.male })));
  expect(got).toEqual(['和他聊聊', '你好', '和他聊聊', '你好', '和他聊聊']);
});

test('new matches come at midnight', () => {
  // Months count from 0, so 11 is December. The time is local, as is the midnight in
  // `getCountDownText`.
  const at = (...time: [number, number, number]) => new Date(2026, 11, 24, ...time).getTime();
  // From 10:30:00 there are 48600 seconds left: 13 full hours, then 810 minutes modulo 60 gives
  // 30, and no seconds.
  expect([getCountDownText(at(10, 30, 0)), getCountDownText(at(23, 59, 59))]).toEqual([
    '13时30分0秒后获取更多匹配次数',
    '0时0分1秒后获取更多匹配次数',
  ]);
});
