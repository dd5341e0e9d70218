import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp, useBack } from '#/base/navigation';
import { Backdrop } from './backdrop';

beforeEach(() => void vi.useFakeTimers());
// A frame that was asked for and never came would be waited for in the next test.
afterEach(() => void vi.runAllTimers());

const leave = vi.fn(() => true);
function Page() {
  useBack(leave);
  return <Backdrop name="收起" onClose={close} />;
}
const close = vi.fn();

test('a tap beside what is open closes it, and so does the back key, which leads out only then', () => {
  openApp({ '/index': { view: () => null } }, '/index');
  render(<Page />);
  fireEvent.click(screen.getByLabelText('收起'));
  nav.back();
  expect([close.mock.calls.length, leave.mock.calls.length]).toEqual([2, 0]);
  cleanup();
  nav.back();
  expect(close).toHaveBeenCalledTimes(2);
});
