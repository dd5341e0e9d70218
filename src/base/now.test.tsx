import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useNow } from './now';
import { Shown } from './shown';

const Clock = () => String(useNow());

test('whoever comes back to a page finds no time there from when he left it', async () => {
  vi.useFakeTimers({ now: 0 });
  const page = (isOpen: boolean) => (
    <Shown when={isOpen}>
      <Clock />
    </Shown>
  );
  const { container, rerender } = render(page(true));
  rerender(page(false));
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  expect(container.textContent).toBe('0'); // it rests
  rerender(page(true));
  expect(container.textContent).toBe('60000');
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(container.textContent).toBe('61000');
});
