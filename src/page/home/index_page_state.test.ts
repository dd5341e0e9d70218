import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { type AppEvents, emiter } from '#/base/events';
import { BadgeManager } from '#/control/badge_manager';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { type HomeTab, PrivacyGlobalManager } from '#/control/home_tabs';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { IndexPageState } from './index_page_state';

vi.mock('./tab_pages'); // they are there at once

const manager = PrivacyGlobalManager.instance;
const config = DorvZTConfigManager.instance;
let home: IndexPageState;
const told: string[] = [];

function enter(user: Partial<UserInfo> = {}) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, ...user });
  home = new IndexPageState().begin();
}

beforeEach(() => {
  vi.useFakeTimers();
  told.length = 0;
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  const emit = emiter.emit;
  vi.spyOn(emiter, 'emit').mockImplementation((name, ...arg) => {
    told.push(name);
    emit(name, ...arg);
  });
});
afterEach(() => {
  home.end();
  manager.privacyState = 'open';
  manager.resetCurrentTabIndex();
  config.reset();
  Dadavav.instance.currentLogonUser = undefined;
});

const matchmaker = { role: 1 };
test.each<[user: Partial<UserInfo>, rewards: boolean, tabs: string]>([
  [{}, true, 'nearby live_dating social attention personal'],
  [matchmaker, false, 'nearby live_dating social attention personal'],
  [matchmaker, true, 'nearby live_dating reward social attention personal'],
])('%o with rewards %s has the tabs %s', (user, rewards, tabs) => {
  config.isRewardCenterOn = rewards;
  enter(user);
  expect(home.tabs.join(' ')).toBe(tabs);
});

interface Case<K extends keyof AppEvents = keyof AppEvents> {
  event: K;
  arg?: unknown;
  closed?: boolean;
  opens: HomeTab;
}
test.each<Case>([
  { event: 'jump_to_reward_tab', opens: 'reward' },
  { event: 'jump_to_reward_tab', closed: true, opens: 'personal' },
  { event: 'jump_to_live_dating', opens: 'live_dating' },
  { event: 'jump_to_live_dating', closed: true, opens: 'nearby' },
  { event: 'jump_to_index_page_universal', arg: { primary_tab: 'social' }, opens: 'social' },
  { event: 'jump_to_index_page_universal', arg: { primary_tab: 'dynamic' }, opens: 'nearby' },
  { event: 'select_quelvar_tab', opens: 'nearby' },
  // The same comes at every start, and doesn't change a tab that the user has chosen.
  { event: 'refresh_index_page', opens: 'personal' },
  { event: 'config_global_privacy', opens: 'personal' },
  { event: 'config_global_privacy', closed: true, opens: 'nearby' },
])('$event $arg, recommendations closed: $closed, opens $opens', ({ event, arg, closed, opens }) => {
  config.isRewardCenterOn = true;
  enter(matchmaker);
  home.open('personal');
  if (closed) manager.privacyState = 'close';
  emiter.emit(event, arg as never);
  expect(home.tab).toBe(opens);
});

test('a second tap on the open tab within a second leads to its top', () => {
  enter();
  home.tap('live_dating');
  told.length = 0;
  for (const pause of [0, 400, 600, 1000, 999]) {
    vi.advanceTimersByTime(pause);
    home.tap('live_dating');
  }
  expect(told).toEqual(Array(3).fill('dating-back-to-top'));
});

test('opening a tab tells it, after its badge is gone', () => {
  enter();
  BadgeManager.instance.setBadgeCount('attention', 3);
  emiter.on('update_attention_data', () => told.push(String(BadgeManager.instance.getBadgeCount('attention'))));
  home.tap('attention');
  expect(told).toEqual(['update_attention_data', '0']);
  emiter.off('update_attention_data');
});

test('the second level is told once the tab is there', async () => {
  enter();
  const target = { primary_tab: 'social', second: 1 } as const;
  const heard: unknown[] = [];
  emiter.on('jump_to_index_page_universal_secondary', (arg) => heard.push(arg));
  emiter.emit('jump_to_index_page_universal', target);
  await vi.advanceTimersByTimeAsync(300);
  expect(heard).toEqual([target]);
  emiter.off('jump_to_index_page_universal_secondary');
});

test('whoever is on a tab stays there when others come or go', () => {
  config.isRewardCenterOn = true;
  enter(matchmaker);
  home.open('personal');
  config.isRewardCenterOn = false;
  expect(home.tab).toBe('personal');
  config.isRewardCenterOn = true;
  home.open('reward');
  config.isRewardCenterOn = false;
  expect(home.tab).toBe('nearby');
});

test('a tab that the configuration brings late is shown at once', () => {
  enter(matchmaker);
  const draw = vi.spyOn(home, 'update');
  emiter.emit('home_config_told');
  expect(draw).toHaveBeenCalled();
});
