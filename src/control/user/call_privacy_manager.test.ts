import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { UserCompanyCallPrivacySettingManager } from './call_privacy_manager';

const manager = UserCompanyCallPrivacySettingManager.instance;
const told = (select_index: number) =>
  new ApiResponse(0, '', { need_guide: true, select_index, select_list: ['所有人', null, '不接受来电'] });

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
});
afterEach(() => {
  manager.reset();
  Dadavav.instance.currentLogonUser = undefined;
});

test('the last of several choices holds, whichever answer takes longer', async () => {
  const answers: (() => void)[] = [];
  const set = vi
    .spyOn(companyAction, 'doSetCompanyCallPrivacySetting')
    .mockImplementation((choice) => new Promise((done) => answers.push(() => done(told(choice)))));
  const saved = [manager.setPrivacySetting(1), manager.setPrivacySetting(3)];
  await vi.waitFor(() => expect(set).toHaveBeenCalledOnce());
  answers[0]?.();
  await vi.waitFor(() => expect(set).toHaveBeenCalledTimes(2));
  answers[1]?.();
  expect(await Promise.all(saved)).toEqual([true, true]);
  expect(manager.currentItem).toEqual({ index: 3, text: '不接受来电' });
  expect(manager.settingItems[1]).toEqual({ index: 2, text: '' });
});

test('a refusal changes nothing, nor does a choice that is not in the list', async () => {
  const query = vi.spyOn(companyAction, 'doGetCompanyCallPrivacySettings').mockResolvedValueOnce(told(3));
  expect([await manager.queryPrivacySettings(), manager.settingsLoaded, manager.guideNeeded]).toEqual([
    true,
    true,
    true,
  ]);
  vi.spyOn(companyAction, 'doSetCompanyCallPrivacySetting').mockResolvedValueOnce(new ApiResponse(400, '没有这个选项'));
  expect(await manager.setPrivacySetting(1)).toBe(false);
  query.mockResolvedValueOnce(told(9));
  await manager.queryPrivacySettings();
  expect(manager.currentItem.text).toBe('不接受来电');
  vi.spyOn(companyAction, 'doSetCompanyCallPrivacySetting').mockResolvedValueOnce(new ApiResponse(0));
  await manager.setPrivacySetting(1); // accepted without a word
  expect(manager.currentItem.text).toBe('所有人');
});

test('an answer for somebody who has logged out is not taken for the next', async () => {
  let answer = (_: ApiResponse) => {};
  vi.spyOn(companyAction, 'doGetCompanyCallPrivacySettings').mockReturnValueOnce(
    new Promise((done) => {
      answer = done;
    }),
  );
  const set = vi.spyOn(companyAction, 'doSetCompanyCallPrivacySetting').mockClear();
  const asked = [manager.queryPrivacySettings(), manager.setPrivacySetting(3)];
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 8, session: 't' });
  manager.reset();
  answer(told(3));
  expect(await Promise.all(asked)).toEqual([false, false]);
  expect(set).not.toHaveBeenCalled();
  expect([manager.settingsLoaded, manager.currentItem.text]).toEqual([false, '所有人']);
});
