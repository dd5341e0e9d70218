/*
 * Checks which pictures the tabs get and which festival style stays stored. A style can come from
 * the loaded configuration or from the stored preferences; both are shared between tests, so each
 * test starts with the two emptied. The tests fill one or both, then ask for addresses or run the
 * check and read the stored version.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { getBottomBarData, removeBottomBarData, saveBottomBarData } from '#/utils/prefs/login';
import { BottomBarShowStyleManager as manager } from './bottom_bar_style';
import { DorvZTConfigManager } from './remote_config';

const config = DorvZTConfigManager.instance;
const festival: Json = {
  normal_style: 0,
  normal_icon: [{ one: '/a1' }, { one: '/a2', two: '/b' }],
  select_icon: [{ one: '/c' }],
  exp_time: Date.now() + 60_000,
  versionCode: 3,
};

beforeEach(() => {
  removeBottomBarData();
  config.bottomTabSource = undefined;
});

test('the first list with a tab has its picture, and others keep their own', () => {
  config.bottomTabSource = festival;
  // Tab "two" is missing from the first list, so the second gives "/b"; "six" is in neither.
  expect(['one', 'two', 'six'].map(manager.normalUrlWithTabId)).toEqual(['/a1', '/b', '']);
  expect(manager.svgaUrlWithTabId('one')).toBe('');
  // One empty required list makes the whole style count as the app's own, so even the normal icon
  // has no address.
  config.bottomTabSource = { ...festival, select_icon: [] };
  expect(manager.normalUrlWithTabId('one')).toBe('');
});

test.each<[what: string, kept: Json, told: Json | undefined, left: unknown]>([
  ['newer pictures replace older ones', { ...festival, versionCode: 2 }, festival, 3],
  ['the same version stays', festival, { ...festival, exp_time: 0 }, 3],
  ['without a version nothing is kept', {}, { ...festival, versionCode: 0 }, undefined],
  ['the app’s own pictures end the festival', festival, { normal_style: 1 }, undefined],
  ['what is over is forgotten', { ...festival, exp_time: 1 }, undefined, undefined],
  ['a late configuration leaves what is kept', festival, undefined, 3],
])('%s', (_, kept, told, left) => {
  // The stored style must be in place first, because the check compares its version and expiry
  // with what is told.
  saveBottomBarData(kept);
  config.bottomTabSource = told;
  manager.checkBottomBarData();
  expect(getBottomBarData().versionCode).toBe(left);
});

test('kept pictures are shown until they are over', () => {
  saveBottomBarData(festival);
  expect(manager.selectUrlWithTabId('one')).toBe('/c');
  saveBottomBarData({ ...festival, exp_time: 0 });
  expect(manager.selectUrlWithTabId('one')).toBe('');
});
