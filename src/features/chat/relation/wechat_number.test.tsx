import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { intimacyAction } from '#/api/intimacy_action';
import { maidianApi } from '#/api/maidian';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { showWechatNumber } from './wechat_number';

const told = vi.fn();
const save = vi.fn();

beforeEach(() => {
  openApp({ '/': { view: () => null } }, '/');
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(told.mockReset());
  vi.spyOn(intimacyAction, 'doGetWechatNumber').mockResolvedValue(new ApiResponse(0, '', { wechat: 'abc_123' }));
  vi.spyOn(intimacyAction, 'doSaveWechatNumber').mockImplementation(save.mockReset());
  render(<Navigator />);
});

const BAD = '请输入正确的微信号码';

test.each<
  [
    typed: string,
    strict: boolean,
    answer: ApiResponse | null,
    sent: string | undefined,
    toast: string | undefined,
    closes: boolean,
  ]
>([
  ['abc 123!微', true, new ApiResponse(0, ''), 'abc123', undefined, true],
  ['a'.repeat(25), true, new ApiResponse(0, ''), 'a'.repeat(20), undefined, true],
  ['abc12', true, null, undefined, BAD, true],
  ['abc', false, new ApiResponse(0, ''), 'abc', undefined, true],
  [' ', true, null, undefined, BAD, false],
  ['abc123', true, new ApiResponse(1801, '号码已被使用'), 'abc123', '号码已被使用', true],
  ['abc123', true, null, 'abc123', '服务异常，请稍后重试', true],
])('%s', async (typed, strict, answer, sent, toast, closes) => {
  DorvZTConfigManager.instance.intimacyWechatRegExpFlag = strict;
  save.mockResolvedValue(answer);
  const page = nav.current;
  await act(async () => showWechatNumber(new UserInfo({ id: 8 }), 'function'));
  const field = screen.getByLabelText<HTMLInputElement>('微信号');
  expect(field.value).toBe('abc_123');
  fireEvent.change(field, { target: { value: typed } });
  await act(async () => void fireEvent.click(screen.getByText('确认')));
  expect([save.mock.calls[0]?.[1], told.mock.calls[0]?.[0], nav.current === page]).toEqual([sent, toast, closes]);
});
