/*
 * Walks through the penalty dialogs with the payment request and the toast mocked. The tests open
 * a ban, agree step by step by closing the top route with true, and compare what was paid, where
 * the user ends up and which toasts were shown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { nav, openApp } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { ProhibitModel, SuspendModel } from '#/model/suspend';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { showProhibitAccountNotNormalTipDialog, showSuspendAccountNotNormalTipDialog } from './suspend_dialogs';

const page = { view: () => null };
/**
 * A timeout fires after the promises that are already settled have been handled, so the awaiting
 * code has opened its next dialog by then.
 */
const turn = () => new Promise((done) => setTimeout(done));
const banned = () => showSuspendAccountNotNormalTipDialog(new SuspendModel({ uid: 7, session: 'of the ban' }));
const limited = () => showProhibitAccountNotNormalTipDialog(new ProhibitModel({ deductDiamond: 30 }));

async function agree() {
  // True is what the agree button closes with; doing it directly skips the seconds of reading.
  nav.current.close(true);
  await turn();
}

beforeEach(() => {
  openApp({ '/index': page, '/close_account_webView_page': page, '/personal/diamond': page }, '/index');
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  // This session differs from that of the ban, which shows which of the two a payment uses.
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 'own' });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['an account', banned, ['black', 'of the ban'], '/close_account_webView_page', { uid: 7 }],
  ['its rights', limited, ['lock', 'own'], '/personal/diamond', { isProhibit: true }],
])('a user who can not pay for %s is led to diamonds', async (_, begin, paid, where, args) => {
  const pay = vi.spyOn(payAction, 'postConfirmPayRequest').mockResolvedValue(new ApiResponse(1001, '余额不足'));
  void begin();
  // The first agreement is to the explanation, the second to the deduction. The mocked 1001 then
  // opens the third dialog, and agreeing there leads to the page.
  await agree();
  await agree();
  expect(pay.mock.calls).toEqual([paid]);
  await agree();
  expect([nav.current.name, nav.current.args]).toEqual([where, args]);
});

test('a penalty is paid once, however long the answer takes', async () => {
  let answer = (_: ApiResponse) => {};
  const pay = vi.spyOn(payAction, 'postConfirmPayRequest').mockReturnValue(new Promise((done) => (answer = done)));
  for (const _ of [1, 2]) {
    void banned();
    await agree();
    await agree();
  }
  answer(new ApiResponse(0));
  await turn();
  // The second round reaches the payment while the first is unanswered: it sends no request and
  // adds no toast.
  expect(pay).toHaveBeenCalledOnce();
  expect(vi.mocked(toasts.showToastWidget).mock.calls).toEqual([['您已成功解封']]);
});
