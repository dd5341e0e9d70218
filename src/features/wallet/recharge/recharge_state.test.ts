import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { emiter } from '#/base/events';
import { payAdapter } from '../pay_adapter';
import { RechargeState } from './recharge_state';

test('a first payment is offered no more once it is made', async () => {
  vi.useFakeTimers();
  vi.spyOn(payAdapter, 'getMyBalance').mockResolvedValue(undefined);
  const offer = (title: string) => new ApiResponse(0, '', { payments: [{ id: 1, num: 60, price: 6, title }] });
  vi.spyOn(payAction, 'doGetInfo').mockResolvedValueOnce(offer('首充双倍')).mockResolvedValue(offer(''));
  const state = new RechargeState().begin();
  await vi.advanceTimersByTimeAsync(0);
  expect(state.chosen?.title).toBe('首充双倍');
  emiter.emit('morva_pay_callback');
  await vi.advanceTimersByTimeAsync(1000);
  expect(state.chosen?.title).toBe('');
  state.end();
  vi.useRealTimers();
});
