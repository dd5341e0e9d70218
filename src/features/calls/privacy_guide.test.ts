/*
 * Checks that the guide to the call settings opens a single time, even though the request that
 * stores the setting gets the answer -1.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { nav, openApp } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserCompanyCallPrivacySettingManager } from '#/control/user/call_privacy_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { guideToCallSettings } from './privacy_guide';

// The manager and Dadavav are singletons that outlive a test; without this a later test would
// start with loaded settings and a user.
afterEach(() => {
  UserCompanyCallPrivacySettingManager.instance.reset();
  Dadavav.instance.currentLogonUser = undefined;
});

test('the guide shows once, also if its request fails', async () => {
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  vi.spyOn(DorvZTConfigManager.instance, 'imIsShowVideo', 'get').mockReturnValue(1);
  const told = { need_guide: true, select_index: 1, select_list: ['所有人'] };
  vi.spyOn(companyAction, 'doGetCompanyCallPrivacySettings').mockResolvedValue(new ApiResponse(0, '', told));
  const save = vi.spyOn(companyAction, 'doSetCompanyCallPrivacySetting').mockResolvedValue(new ApiResponse(-1));
  await guideToCallSettings();
  expect(nav.stack).toHaveLength(2);
  // Brings the stack back to one page, so that a second guide would show as a length of 2 below.
  nav.current.close();
  // The setting goes back unchanged: 1 is the select_index from the mocked answer.
  await vi.waitFor(() => expect(save).toHaveBeenCalledExactlyOnceWith(1));
  await guideToCallSettings();
  expect(nav.stack).toHaveLength(1);
});
