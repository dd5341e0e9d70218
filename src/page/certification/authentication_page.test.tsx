import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import type { Json } from '#/base/record';
import AuthenticationPage from './authentication_page';

test('nobody reads that he has to certify himself before the server has told', async () => {
  let answer = (_: ApiResponse) => {};
  vi.spyOn(loginAction, 'getAuthentication').mockReturnValue(new Promise((done) => (answer = done)));
  render(<AuthenticationPage />);
  expect(screen.queryAllByText('立即认证')).toEqual([]);
  const data: Json = { auth_stage: 2, reality: 1 };
  await act(async () => answer(new ApiResponse(0, '', data, { data })));
  expect(screen.getByText('已完成认证')).toBeTruthy();
  expect(screen.getByText('立即认证')).toBeTruthy();
});
