import { act, fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { cornerAction } from '#/api/corner_action';
import { maidianApi } from '#/api/maidian';
import type { Json } from '#/base/record';
import { UserCompanyCallPrivacySettingManager } from '#/control/user/call_privacy_manager';
import PrivacySetupPage from './privacy_setup_page';

test('a switch is there once it is known how it stands, also where the first answer gets lost', async () => {
  vi.spyOn(cornerAction, 'doGetNoticeSwitchStatus')
    .mockResolvedValueOnce(new ApiResponse<Json>(-1))
    .mockResolvedValue(new ApiResponse(0, '', { notice_switch: 2 } as Json));
  vi.spyOn(cornerAction, 'doUpdateCornerNotice').mockResolvedValue(new ApiResponse<Json>(0));
  vi.spyOn(UserCompanyCallPrivacySettingManager.instance, 'queryPrivacySettings').mockResolvedValue(true);
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  const { findByRole, findByText, queryByRole } = render(<PrivacySetupPage />);
  const named = { name: '相亲吧通知好友' };
  expect(queryByRole('switch', named)).toBeNull();
  const notify = await findByRole('switch', named, { timeout: 5000 });
  await findByText(/后将通知你的好友/);
  await act(async () => fireEvent.click(notify));
  await findByText(/将不再通知你的好友/);
});
