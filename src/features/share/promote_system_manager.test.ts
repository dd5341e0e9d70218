/*
 * Takes the shared manager through a refused check, two successful ones and a reset, and looks at
 * its flags and at the route it leads to.
 */
import { expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { nav, openApp } from '#/base/navigation';
import { PromoteSystemManager } from './promote_system_manager';

const manager = PromoteSystemManager.instance;

test('a promoter is led to his rewards once, when he has just registered, and the next user is none', async () => {
  openApp({ '/index': { view: () => null }, '/personal/wallet': { view: () => null } }, '/index');
  const check = vi.spyOn(activityAction, 'doPromotionUserCheck').mockResolvedValue(new ApiResponse(1951, ''));
  // Goes back to /index after noting the route, so that each check starts from the same place.
  const opens = async () => {
    await manager.handleCheckUserPromotion();
    const { name, args } = nav.current;
    nav.popUntil('/index');
    return [manager.isPromoteUser, name, args];
  };
  manager.handleChangeNewRegisteredStatus();
  expect(await opens()).toEqual([false, '/index', undefined]);
  // The refused check left isNewRegistered set, which is why this one still opens the wallet.
  check.mockResolvedValue(new ApiResponse(0, ''));
  expect(await opens()).toEqual([true, '/personal/wallet', { is_promote_user: true }]);
  expect(await opens()).toEqual([true, '/index', undefined]);

  manager.handleChangeNewRegisteredStatus();
  manager.reset();
  expect([manager.isPromoteUser, manager.isNewRegistered]).toEqual([false, false]);
});
