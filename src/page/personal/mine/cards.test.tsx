import { render, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { registry } from '#/base/controller';
import { BalanceController, payAdapter } from '#/features/wallet/pay_adapter';
import { PersonalIncomeWrap } from './cards';

test('nobody sees a 0 before the server has told what he has', async () => {
  const ask = vi.spyOn(payAction, 'doQueryUserBill').mockResolvedValueOnce(new ApiResponse<unknown[]>(-1));
  payAdapter.clear();
  registry.put(new BalanceController());
  const { container } = render(<PersonalIncomeWrap />);
  await payAdapter.getMyBalance();
  expect(container.textContent).not.toContain('0');
  ask.mockResolvedValue(new ApiResponse<unknown[]>(0, '', [{ kind: 'diamond', num: 120 }]));
  await payAdapter.getMyBalance();
  await waitFor(() => expect(container.textContent).toContain('120'));
  registry.clear();
});
