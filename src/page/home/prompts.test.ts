import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { forgetVipOffer, vipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { permissions } from '#/platform/device/permissions';
import { setShowContact } from '#/utils/prefs/home';
import { clearToastStatus } from '#/utils/prefs/profile';
import { IndexPageState } from './index_page_state';

vi.mock('./tab_pages'); // they are there at once

const DAY = 86_400_000;
let home: IndexPageState;
let id = 100;

function enter(user: Partial<UserInfo>, isNewUser = false) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: id++, gender: Gender.male, ...user });
  home = new IndexPageState(isNewUser).begin();
}

/** Whether opening the tab shows a prompt, which is closed again. */
async function comesAt(tab: string): Promise<boolean> {
  home.open('live_dating');
  home.tap(tab);
  await vi.advanceTimersByTimeAsync(0);
  const comes = !nav.current.isPage;
  while (!nav.current.isPage) nav.pop(false);
  await vi.advanceTimersByTimeAsync(0);
  return comes;
}

beforeEach(() => {
  vi.useFakeTimers({ now: 20_000 * DAY });
  openApp({ '/index': { view: () => null }, '/about': { view: () => null } }, '/index');
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(permissions, 'status').mockResolvedValue('denied');
  clearToastStatus();
  setShowContact();
});
afterEach(() => {
  home.end();
  PrivacyGlobalManager.instance.resetCurrentTabIndex();
  Dadavav.instance.currentLogonUser = undefined;
  duvArurConfig.clearAllDuvarurConfig();
  forgetVipOffer();
  DorvZTConfigManager.instance.reset();
  vi.useRealTimers();
});

test('a man who is new is asked once to tell more of himself', async () => {
  enter({ defaultPortrait: 1 }, true);
  expect([await comesAt('personal'), await comesAt('personal')]).toEqual([true, false]);
});

test('a woman who is new is asked for nothing there', async () => {
  enter({ gender: Gender.female, defaultPortrait: 1 }, true);
  expect(await comesAt('personal')).toBe(false);
});

test('what a tab has to say does not come over another one', async () => {
  enter({ defaultPortrait: 1 }, true);
  home.tap('personal');
  home.tap('social');
  await vi.advanceTimersByTimeAsync(0);
  expect(nav.current.isPage).toBe(true);
  expect(await comesAt('personal')).toBe(true);
});

test('a man sees the half price once, at his third look at his own tab', async () => {
  duvArurConfig.isPolicyThirdUser = 1;
  vipOffer.activityType = 3;
  enter({ defaultPortrait: 0 });
  const looks = [];
  for (let i = 0; i < 5; i++) looks.push(await comesAt('personal'));
  expect(looks).toEqual([false, false, true, false, false]);
});

test('a matchmaker is asked to allow notices every few days', async () => {
  DorvZTConfigManager.instance.notificationTipsTimeInterval = 3;
  enter({ role: 1 });
  const looks = [];
  for (let i = 0; i < 5; i++) {
    looks.push(await comesAt('social'));
    vi.setSystemTime(Date.now() + DAY);
  }
  expect(looks).toEqual([true, false, false, true, false]);
});

test('the check-in waits until its user is back on the home page', async () => {
  enter({});
  void nav.push('/about');
  emiter.emit('new_show_clock_dialog', { type: 1 });
  await vi.advanceTimersByTimeAsync(5000);
  expect(nav.current.name).toBe('/about');
  nav.pop();
  await vi.advanceTimersByTimeAsync(11_000);
  expect(nav.current.isPage).toBe(false);
});
