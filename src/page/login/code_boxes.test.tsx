import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import * as motion from '#/base/motion';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { PhoneCode } from './phone_code';

test.each([
  ['a refused code brings the keyboard back', () => {}, true],
  ['a login doesn’t, while the home page slides in', () => nav.reset('/index'), false],
])('%s', async (_, end, takesFocus) => {
  vi.spyOn(loginAction, 'doGetPhoneCode').mockResolvedValue(new ApiResponse(0, '', { request_id: 'r' }));
  let answer = () => {};
  const submit = () => new Promise<void>((done) => (answer = done)).then(end);
  const login = { view: () => <PhoneCode title="手机号登录注册" look="dark" submit={submit} /> };
  openApp({ '/': login, '/index': { view: () => null } }, '/');
  render(<Navigator />);
  fireEvent.change(screen.getByPlaceholderText('输入手机号码'), { target: { value: '13800000000' } });
  await act(async () => void fireEvent.click(screen.getByText('下一步')));
  const field = screen.getByLabelText<HTMLInputElement>('验证码');
  expect(document.activeElement).toBe(field);
  fireEvent.change(field, { target: { value: '1234' } });
  await screen.findByText('4');
  expect(document.activeElement).not.toBe(field);
  vi.spyOn(motion, 'glide').mockReturnValue(); // from here on, pages are still on their way
  await act(async () => answer());
  await vi.waitFor(() => expect(screen.queryByText('4')).toBeNull());
  await act(async () => {});
  expect(document.activeElement === field).toBe(takesFocus);
});
