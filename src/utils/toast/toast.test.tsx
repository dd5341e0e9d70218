import { act, render } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ToastOverlay } from '#/utils/toast/toast_overlay';
import * as toasts from '#/utils/toast/toast_util';
import { ToastRectWrap, ToastWrap } from './toast_wrap';

let overlay: HTMLElement;
const gone: string[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  toasts.dismissAllToast(); // those of other tests
  overlay = render(<ToastOverlay />).container;
});
afterEach(() => {
  toasts.dismissAllToast();
  wait(20);
  gone.length = 0;
});

const toast = (text: string, options: Parameters<typeof toasts.showToastWidget>[1] = {}) =>
  toasts.showToastWidget(text, { onDismiss: () => gone.push(text), ...options });

const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));
/** The texts on screen, a frame later. */
const shown = () => {
  wait(20);
  return [...overlay.children].map((child) => child.textContent).join(' ');
};

test('a group shows one toast: the older one leaves as the new one comes, below a call', () => {
  toast('a');
  toast('call', { groupKey: '_toastCallKey', duration: 65535 * 86_400_000 });
  expect(shown()).toBe('a call');
  toast('b');
  expect(shown()).toBe('a b call');
  wait(300);
  expect([shown(), gone]).toEqual(['b call', ['a']]);
  wait(10_000);
  expect([shown(), gone]).toEqual(['call', ['a', 'b']]);
});

test.each([
  ['a text leaves within its time', 'text', {}, 2300],
  ['a short one still comes in fully', 'text', { duration: 500 }, 600],
  ['a view of its own begins to leave when its time is over', <i key="own">own</i>, { duration: 1000 }, 1300],
])('%s', (_, message, options, end) => {
  const onDismiss = vi.fn();
  toasts.showToastWidget(message, { ...options, onDismiss });
  wait(end - 1);
  expect(onDismiss).not.toHaveBeenCalled();
  wait(1);
  expect(onDismiss).toHaveBeenCalledOnce();
});

const key = Symbol();
test.each([
  ['the default group', toasts.dismissDefaultAllToast, 'call'],
  ['calls', toasts.dismissCallAllToast, 'a'],
  ['all', toasts.dismissAllToast, ''],
  ['one by its key, if it is in the default group', () => toasts.dismissKeyToast(key), 'call'],
  ['others first', () => toast('b', { dismissOtherToast: true }), 'b call'],
])('dismisses at once: %s', (_, dismiss, left) => {
  toast('a', { key });
  toast('call', { key, groupKey: '_toastCallKey' });
  dismiss();
  expect(shown()).toBe(left);
  wait(10_000);
  expect([...gone].sort()).toEqual(left.includes('b') ? ['a', 'b', 'call'] : ['a', 'call']);
});

test('a text of more than 13 characters gets the larger form', () => {
  const form = (text: string) => {
    toast(text);
    shown();
    const { innerHTML } = overlay;
    toasts.dismissAllToast();
    return [ToastWrap, ToastRectWrap].find((Form) =>
      innerHTML.includes(render(<Form text={text} />).container.innerHTML),
    );
  };
  const thirteen = '一二三四五六七八九十一二三';
  expect([thirteen, `${thirteen}四`, '一二三四五六七八九十一二😀'].map(form)).toEqual([
    ToastWrap,
    ToastRectWrap,
    ToastRectWrap,
  ]);
});

test.each([
  ['进入直播间失败：http error: /api/room/join no resp', '进入直播间失败：网络异常，请稍后重试'],
  ['错误码：-1009, 网络连接失败', '网络连接失败'],
  [`SyntaxError: Unexpected token '<', "<html>" is not valid JSON`, '网络异常，请稍后重试'],
])('nobody reads what requests without an answer say of themselves: %s', (said, read) => {
  toast(said);
  expect(shown()).toBe(read);
});
