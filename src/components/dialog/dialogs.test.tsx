/*
 * Tests the dialogs and sheets through a real navigator, from opening to the value their promise
 * gives. Each test starts with one empty page on the stack, opens something, lets fake time pass
 * for the animations and timers, answers, and then looks at the result and at what is left on the
 * stack.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { fastClickUtil } from '#/base/tap_guard';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showBottomPop } from './bottom_pop';
import { showChooseContentPage, showNewChooseContentPage } from './choose_content_page';
import { showConfirmDialog } from './confirm_dialog';
import { showCountDownPopAlter, showCountDownToDismissDialog } from './count_down_dialogs';
import { showModalInputDialog } from './modal_dialog';
import { showPictureDialog } from './picture_dialog';
import { showStrangerSocialBlockingDialog } from './stranger_social_blocking_dialog';
import { TopSheet } from './top_sheet';

/**
 * Draws nothing, so the texts that the tests look for come from the dialogs alone.
 */
const page = { view: () => null };

beforeEach(() => {
  vi.useFakeTimers();
  // Guarded buttons refuse quick taps; here every tap has to count.
  vi.spyOn(fastClickUtil, 'isFastClick').mockReturnValue(false);
  openApp({ '/': page, '/personal/edit': page, '/personal/authentication': page }, '/');
  render(<Navigator />);
});

/**
 * Runs inside act, so that React has applied the updates of the timers and promises before the
 * test looks.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const tap = (text: string) => fireEvent.click(screen.getByText(text));
/** What lies around a dialog is empty. */
const tapBeside = () => fireEvent.click([...document.querySelectorAll('[tabindex="-1"]:empty')].at(-1) as Element);

/**
 * Stands for a promise that hasn't settled. Undefined can't serve for this, as it is a real result
 * of closing.
 */
const STAYS = 'stays';
const ask = () => showConfirmDialog({ content: '认证？', confirmText: '去认证' });
const pop = () => showBottomPop({ tips: '动态', items: [{ title: '举报' }] });

// Each row holds a name, what opens the dialog, the answer and the expected result. The answer is
// the text of a button to tap, or a function to call.
test.each<[string, () => Promise<unknown>, string | (() => void), unknown]>([
  ['ConfirmDialog, confirmed', ask, '去认证', true],
  ['ConfirmDialog, cancelled', ask, '取消', false],
  ['ConfirmDialog, back key', ask, nav.back, undefined],
  ['ConfirmDialog, tap beside', ask, tapBeside, STAYS],
  ['one that must be answered', () => showConfirmDialog({ confirmText: '好' }, { mustAnswer: true }), nav.back, STAYS],
  ['one with a callback', () => showConfirmDialog({ confirmText: '好', onConfirm() {} }), '好', STAYS],
  ['ConfirmDialog with empty texts', () => showConfirmDialog({ title: '退出？', confirmText: '' }), '确定', true],
  [
    'ConfirmDialog, dismissible',
    () => showConfirmDialog({ title: '退出？' }, { dismissible: true }),
    tapBeside,
    undefined,
  ],
  ['ModalInputDialog, nothing typed', () => showModalInputDialog({ title: '下麦', hintText: '原因' }), '确认', ''],
  ['ModalInputDialog, cancelled', () => showModalInputDialog({ title: '下麦', hintText: '原因' }), '取消', undefined],
  [
    'ConfirmToast',
    () => showConfirmDialog({ title: '离开？', cancelText: '放弃', confirmText: '继续' }),
    '放弃',
    false,
  ],
  ['PictureDialog', () => showPictureDialog({ imageAsset: '', imageWidth: 1, title: '', btnText: '加' }), '加', true],
  ['BottomPop', pop, '举报', '举报'],
  ['BottomPop, tap beside', pop, tapBeside, undefined],
  ['ChooseContentPage', () => showChooseContentPage(['编辑', '删除']), '删除', '删除'],
  ['NewChooseContentPage', () => showNewChooseContentPage({ title: '婚姻', items: ['未婚'] }), '确定', undefined],
])('%s', async (_, open, answer, result) => {
  const closed = vi.fn();
  void open().then(closed);
  await wait(1000);
  if (typeof answer === 'string') tap(answer);
  else answer();
  await wait(1000);
  // A dialog that stays must not have settled its promise; one that closes must have settled it
  // exactly once, with the expected value.
  if (result === STAYS) expect(closed).not.toHaveBeenCalled();
  else expect(closed.mock.calls).toEqual([[result]]);
  // The page alone makes 1, the page with the dialog still above it 2.
  expect(nav.stack).toHaveLength(result === STAYS ? 2 : 1);
});

test('a question whose answer takes long to carry out shows so', async () => {
  // This promise never settles, so the action is still running when the test looks for the
  // progress display.
  void showConfirmDialog({ confirmText: '删除', onConfirm: () => new Promise(() => {}) });
  await wait(1000);
  const show = vi.spyOn(ShowProgressHud, 'showProgressHud').mockResolvedValue(undefined as never);
  tap('删除');
  await wait(1000);
  expect(show).toHaveBeenCalledOnce();
});

// The number is how many routes remain above the first page: the edit page and the new dialog make
// 2, the edit page alone 1.
test.each([
  ['opened a dialog', () => void ask(), 2],
  ['closed the sheet itself', () => nav.pop(), 1],
])('an action sheet takes only itself away after an action that %s', async (_, callback, left) => {
  // The page under the sheet is what a blind pop would take: in the second case the callback has
  // already closed the sheet, and the edit page must survive the removal that follows.
  void nav.push('/personal/edit');
  void showBottomPop({ tips: '动态', items: [{ title: '举报', callback }], popAfterTap: true });
  await wait(1000);
  tap('举报');
  await wait(1000);
  expect(nav.stack).toHaveLength(left + 1);
  expect(screen.queryByText('举报')).toBeNull();
});

test('a closed microphone leaves the mic a second after 0, once, unless the warning is closed', async () => {
  const leave = vi.fn();
  void showCountDownPopAlter({ content: '闭麦', confirmBtnCallback: leave });
  // Ticks 1 to 15 count from 15 down to 0, and the sixteenth calls the callback. At 15.9 seconds
  // the 0 is showing and the callback is still due.
  await wait(15_900);
  expect(screen.getByText('下麦（0s）')).toBeTruthy();
  expect(leave).not.toHaveBeenCalled();
  // Ten more seconds would bring ten more calls if the interval weren't cleared at the first.
  await wait(10_000);
  expect(leave).toHaveBeenCalledTimes(1);

  void showCountDownPopAlter({ content: '又闭麦', confirmBtnCallback: leave });
  await wait(1000);
  // The mock doesn't close the first warning, so two are open; the last match belongs to the newer
  // one.
  fireEvent.click(screen.getAllByText('关闭').at(-1) as Element);
  await wait(30_000);
  expect(leave).toHaveBeenCalledTimes(1);
});

test('the question whether somebody is there ends with its time, by the clock, and not from under another', async () => {
  const answered = vi.fn();
  // Of the 15 seconds 5 are already gone, so the time ends 10 seconds from now.
  const startTimeMs = Date.now() - 5000;
  void showCountDownToDismissDialog({ countDownSeconds: 15, startTimeMs }).then(answered);
  await wait(500);
  // Half a second on, 9.5 seconds are left, and the fraction is cut off.
  expect(screen.getByText('倒计时：9s')).toBeTruthy();
  void ask();
  await wait(12_000);
  // The time ran out at 10 seconds, but the other question lies on top. The stack still holds the
  // page and both dialogs.
  expect(nav.stack).toHaveLength(3);
  nav.pop();
  // With the upper one gone, the next tick finds 0 again and closes the question without a value.
  await wait(1000);
  expect(answered.mock.calls).toEqual([[undefined]]);
});

test.each([
  [900, '去完善', '/personal/edit'],
  [901, '去完善', '/personal/authentication'],
  [902, '知道了', '/'],
])('a refusal with code %i leads on', async (code, button, name) => {
  void showStrangerSocialBlockingDialog(code, '请完善资料');
  await wait(1000);
  tap(button);
  await wait(1000);
  expect(nav.stack.at(-1)?.name).toBe(name);
  // Only pages may remain: the dialog has to go, both when it leads to another page and when it is
  // just acknowledged.
  expect(nav.stack.every((route) => route.isPage)).toBe(true);
});

test('an event closes every top sheet, and a page that came above stays', async () => {
  void TopSheet.show(null);
  void TopSheet.show(null);
  // Covers both sheets, so closing just the top of the stack would take this page and leave them.
  void nav.push('/personal/edit');
  await wait(1000);
  emiter.emit('reward_pop_sheet');
  await wait(1000);
  expect(nav.stack.map((route) => route.name)).toEqual(['/', '/personal/edit']);
});
