import { act, fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { cornerAction } from '#/api/corner_action';
import { maidianApi } from '#/api/maidian';
import type { Json } from '#/base/record';
import { UserCompanyCallPrivacySettingManager } from '#/control/user/call_privacy_manager';
import PrivacySetupPage from './privacy_setup_page';

test('a switch that is turned while the settings load stays where it was put', async () => {
  let answer = (_: ApiResponse<Json>) => {};
  vi.spyOn(cornerAction, 'doGetNoticeSwitchStatus').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  vi.spyOn(cornerAction, 'doUpdateCornerNotice').mockResolvedValue(new ApiResponse<Json>(0));
  vi.spyOn(UserCompanyCallPrivacySettingManager.instance, 'queryPrivacySettings').mockResolvedValue(true);
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  const { findByText, getAllByRole, queryByText } = render(<PrivacySetupPage />);
  const notify = () => getAllByRole('switch').at(-1) as HTMLElement;
  await act(async () => fireEvent.click(notify()));
  await findByText(/将不再通知你的好友/);
  await act(async () => answer(new ApiResponse(0, '', { notice_switch: 2 } as Json)));
  await act(() => new Promise((drawn) => setTimeout(drawn, 50)));
  expect(queryByText(/将不再通知你的好友/)).not.toBeNull();
});
