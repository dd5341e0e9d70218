/*
 * Checks the badge and tip texts as plain functions, then the live behaviour of a chat between a
 * man and a woman whose data comes from the sandbox world. The config and the intimacy manager are
 * singletons, so what a test puts into them is undone after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { intimacyAction } from '#/api/intimacy_action';
import { registry } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ChatController } from '#/features/chat/chat_controller';
import { Gender } from '#/model/gender';
import { IntimacyLevelModel } from '#/model/level';
import { UserInfo } from '#/model/user';
import { IntimacyInfo } from '#/model/user_details';
import { imClient } from '#/platform/im/im_client';
import { as, world } from '../../../sandbox/test_services';
import { intimacyLevels } from '../../../sandbox/world/intimacy_levels';
import { badgeOf, ChatIntimacy, SWAP, tipOf } from './chat_intimacy';
import { IntimacyManager } from './intimacy_manager';

const config = DorvZTConfigManager.instance;
/**
 * Kept from before the tests, to be put back after each one.
 */
const { intimacyLevelList } = config;
const manager = IntimacyManager.instance;
let chat: ChatController | undefined;
let [him, her] = [0, 0];

beforeEach(() => {
  [him, her] = [world.settle('他').id, world.settle('她', 1).id];
  config.intimacyLevelList = intimacyLevels.female_intimacy_level.map((level) => IntimacyLevelModel.fromJson(level));
  vi.spyOn(imClient, 'getHistory').mockResolvedValue([]);
  vi.spyOn(imClient, 'clearUnread').mockResolvedValue(true);
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
});
afterEach(() => {
  chat?.end();
  registry.clear();
  manager.reset();
  config.intimacyLevelList = intimacyLevelList;
  vi.useRealTimers();
});

/**
 * Logs in as the woman, because rewards are for her side only. The chat is of the kind 'full',
 * since level animations and tips are skipped in others.
 */
function open() {
  as({ id: her, gender: Gender.female });
  chat = new ChatController({ kind: 'full', user: new UserInfo({ id: him, gender: Gender.male }) }).begin();
  return chat.part(ChatIntimacy) as ChatIntimacy;
}

// Level 1 goes up to 8, so a score of 8 still has a badge and 9 has none. The highest level, 6,
// has no such limit and shows 20000/10000.
test.each([
  [undefined, undefined],
  [{ level: 0, score: 0 }, undefined],
  [{ level: 1, score: 8 }, 'L1 8/8'],
  [{ level: 1, score: 9 }, undefined], // the server hasn't raised the level yet
  [{ level: 6, score: 20_000 }, 'L6 20000/10000'],
])('the badge of %o', (shown, words) => {
  const badge = badgeOf(shown);
  expect(badge && `L${badge.level.level} ${badge.score}/${badge.level.nextScore}`).toBe(words);
});

// The score counts only on the highest level, where 9999 is still short of 10000. Below it the
// next level decides, and level 4 also asks whether the two are close friends.
test.each([
  [{ level: 2, score: 9 }, false, '即将升温进入L3【心动】，继续保持'],
  [{ level: 3, score: 100 }, false, '成为密友恋爱段位方能升级为L4【暧昧】'],
  [{ level: 3, score: 100 }, true, '即将升温进入L4【暧昧】，可免费交换微信'],
  [{ level: 6, score: 9999 }, true, '即将到达满值，亲密度永久保持'],
  [{ level: 6, score: 10_000 }, true, ''],
])('what comes after %o', (info, isCloseFriend, words) => {
  expect(tipOf(info, isCloseFriend)).toBe(words);
});

test('the badge follows a new level once its animation has ended', async () => {
  vi.spyOn(intimacyAction, 'doSetIntimacyLevelAnimationPlayedState').mockResolvedValue(null);
  const intimacy = open();
  await vi.waitFor(() => expect(intimacy.shown).toMatchObject({ level: 0 }));
  // Time is faked only now, so the first load above runs on real time.
  vi.useFakeTimers();
  world.presents.onGiven = () => {};
  world.presents.give(him, [her], { price: 10, name: '玫瑰' } as Parameters<typeof world.presents.give>[2]);
  // The gift of 10 has raised the pair to level 2 in the sandbox; the test passes that news to the
  // manager itself.
  manager.handleIntimacyLevelUpgrade(him, IntimacyInfo.fromJson(world.affinities.of(her, him)));
  await vi.advanceTimersByTimeAsync(0);
  // While the animation plays, the badge keeps level 0. It also does so through the swap that
  // follows, and takes level 2 only when SWAP has passed.
  expect([intimacy.upgrade?.title, intimacy.shown?.level]).toEqual(['好感', 0]);
  intimacy.endUpgrade();
  await vi.advanceTimersByTimeAsync(0);
  expect([intimacy.upgrade, intimacy.isSwapping, intimacy.shown?.level]).toEqual([undefined, true, 0]);
  await vi.advanceTimersByTimeAsync(SWAP);
  expect([intimacy.isSwapping, intimacy.shown]).toEqual([false, { level: 2, score: 10 }]);
});

// A reward needs an expiry above 0 and a next level below 4, so level 1 points to the title of
// level 2 and level 3 to nothing.
test.each([
  [{ level: 1, rewardExpireAt: 900 }, '好感'],
  [{ level: 1, rewardExpireAt: 0 }, undefined],
  [{ level: 3, rewardExpireAt: 900 }, undefined], // the next one is for close friends
])('a woman is told of a reward: %o', (info, next) => {
  const intimacy = open();
  // The getter reads the cache on each access, so there is nothing to wait for.
  manager.putIntimacyWithUserInCache(him, new IntimacyInfo(info));
  expect(intimacy.reward?.next.title).toBe(next);
});
