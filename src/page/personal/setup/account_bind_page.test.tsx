import { act, fireEvent, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { registry } from '#/base/controller';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import * as toasts from '#/utils/toast/toast_util';
import AccountBindPage from './account_bind_page';

afterEach(() => registry.clear());

test('nobody is told that he has no number while no answer says so', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const ask = vi.spyOn(loginAction, 'getBindInfo').mockResolvedValue(new ApiResponse(-1));
  registry.put(new NotBindWechatController());
  const { findByText, getByRole, queryByText } = render(<AccountBindPage />);
  await vi.waitFor(() => expect(toast).toHaveBeenCalledOnce());
  expect(queryByText('未绑定')).toBeNull();

  ask.mockResolvedValue(new ApiResponse(0, '', { phone: '138****0000' }));
  await act(async () => fireEvent.click(getByRole('button', { name: /手机绑定/ })));
  await findByText('138****0000');
  expect(toast).toHaveBeenCalledOnce();
});
