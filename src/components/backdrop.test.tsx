import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp, useBack } from '#/base/navigation';
import { Tap } from '#/base/views/tap';
import { tapAt } from '#/base/views/test_taps';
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

test('a second tap on what closes it hits nothing below before that can have been seen', () => {
  const give = vi.fn();
  function Gifts() {
    const [isOpen, setOpen] = useState(true);
    const change = () => void setTimeout(() => setOpen(false), 400); // a slow phone
    return (
      <>
        <Tap aria-label="送礼" onPress={give} />
        {isOpen && (
          <Backdrop name="收起" onClose={() => {}}>
            <Tap aria-label="换人" onPress={change} />
          </Backdrop>
        )}
      </>
    );
  }
  render(<Gifts />);
  const tap = (label: string, after: number) => {
    act(() => void vi.advanceTimersByTime(after));
    tapAt(label, { pageX: 200, pageY: 500 });
  };
  tap('换人', 5000);
  tap('送礼', 700);
  expect(give).not.toHaveBeenCalled();
  tap('送礼', 700);
  expect(give).toHaveBeenCalledOnce();
});
