import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { UserCompanyCallPrivacySettingManager } from './call_privacy_manager';

const manager = UserCompanyCallPrivacySettingManager.instance;
const told = (select_index: number) =>
  new ApiResponse(0, '', { need_guide: true, select_index, select_list: ['所有人', null, '不接受来电'] });

afterEach(() => manager.reset());

test('a refusal changes nothing, nor does a choice that is not in the list', async () => {
  const query = vi.spyOn(companyAction, 'doGetCompanyCallPrivacySettings').mockResolvedValueOnce(told(3));
  expect(await manager.queryPrivacySettings()).toBe(true);
  expect([manager.settingsLoaded, manager.guideNeeded]).toEqual([true, true]);
  expect(manager.settingItems[1]).toEqual({ index: 2, text: '' });
  vi.spyOn(companyAction, 'doSetCompanyCallPrivacySetting').mockResolvedValueOnce(new ApiResponse(400, '没有这个选项'));
  expect(await manager.setPrivacySetting(1)).toBe(false);
  query.mockResolvedValueOnce(told(9));
  await manager.queryPrivacySettings();
  expect(manager.currentItem.text).toBe('不接受来电');
});
