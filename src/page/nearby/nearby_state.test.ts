import { expect, test, vi } from 'vitest';
import { UserConfigManager } from '#/control/config/user_config_manager';
import * as host from '#/platform/host';
import { QuelvarState } from './nearby_state';

test('on an iPhone, the next user has the lists that he may see, not those of the last', () => {
  vi.spyOn(host, 'hostPlatform').mockReturnValue('ios');
  const hidden = vi.spyOn(UserConfigManager.instance, 'profitHidden', 'get');
  const tabsOf = (isHidden: boolean) => {
    hidden.mockReturnValue(isHidden);
    return new QuelvarState().tabs;
  };
  expect([tabsOf(true), tabsOf(false)]).toEqual([['dynamic'], ['nearby', 'dynamic']]);
});
