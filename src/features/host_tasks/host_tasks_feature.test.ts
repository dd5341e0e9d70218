/*
 * Checks the two decisions of the host's tasks that depend on data: how a card's sentence is split
 * around its highlight, and which rooms let their owner pull the tasks down. The reward URL is
 * mocked because without one no room has tasks.
 */
import { expect, test, vi } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import * as config from '#/control/config/user_config_manager';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { HotIntroduceCard } from './host_tasks_feature';

// At the end of the sentence the split leaves an empty tail, which still counts as one match. Two
// matches leave three pieces, so the sentence stays unsplit.
test.each([
  ['once', '给你3张卡片', '3张', ['给你', '3张', '卡片']],
  ['at the end', '给你3张', '3张', ['给你', '3张', '']],
  ['twice', '3张加3张', '3张', ['3张加3张', '', '']],
  ['nowhere', '给你3张', '卡片', ['给你3张', '', '']],
  ['empty', '给你3张', '', ['给你3张', '', '']],
])('a sentence stays whole with a highlight that occurs %s', (_, content, high_light, parts) => {
  expect(HotIntroduceCard.fromJson({ content, high_light }).parts).toEqual(parts);
});

test.each([
  ['LIVE', true],
  ['SEVENROOM', false],
  ['SEVENFRIEND', false],
  ['ANGEL', true],
])('on an iPhone that hides earnings, the host of a %s room can open the tasks: %s', (roomType, isLed) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  vi.spyOn(DorvZTConfigManager.instance, 'rewardCenterUrl', 'get').mockReturnValue('/tasks');
  const hidden = vi.spyOn(config, 'isProfitHidden').mockReturnValue(true);
  const { hostTasks } = testRoom({ roomId: 'r1', owner: 7, roomType });
  expect([hostTasks.canPull, !hostTasks.areHidden]).toEqual([isLed, isLed]);
  // The same room answers differently now, because the getters read the setting at each call.
  hidden.mockReturnValue(false);
  expect(hostTasks.canPull).toBe(true);
});

test.each([
  ['LIVE', true],
  ['ROOM_COMPANY', false],
  ['ROOMCHAT', false],
])('pulling down a %s room shows its owner the tasks: %s', async (roomType, isLed) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, role: 1 });
  vi.spyOn(DorvZTConfigManager.instance, 'rewardCenterUrl', 'get').mockReturnValue('/tasks');
  expect(testRoom({ roomId: 'r1', owner: 7, roomType }).hostTasks.canPull).toBe(isLed);
});
