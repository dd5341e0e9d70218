import { expect, test, vi } from 'vitest';
import * as host from '#/platform/host';
import { DorvZTConfigManager } from './config/remote_config';
import { UserConfigManager } from './config/user_config_manager';
import { QuelvarUtil } from './nearby_tabs';

test.each([
  { system: 'android', hidden: true, without: false, tabs: ['nearby', 'dynamic'] },
  { system: 'android', hidden: false, without: true, tabs: ['nearby'] },
  { system: 'ios', hidden: true, without: false, tabs: ['dynamic'] },
  { system: 'ios', hidden: true, without: true, tabs: ['dynamic'] },
] as const)('$system, earnings hidden $hidden, without moments $without', ({ system, hidden, without, tabs }) => {
  vi.spyOn(host, 'hostPlatform').mockReturnValue(system);
  vi.spyOn(UserConfigManager.instance, 'profitHidden', 'get').mockReturnValue(hidden);
  const config = DorvZTConfigManager.instance;
  QuelvarUtil.notifyChanged();
  config.loginIsHuaweiAb = without;
  expect(QuelvarUtil.TAB_PAGES).toEqual(tabs);
  config.loginIsHuaweiAb = !without;
  expect(QuelvarUtil.TAB_PAGES).toEqual(tabs);
  config.loginIsHuaweiAb = false;
  QuelvarUtil.notifyChanged();
});
