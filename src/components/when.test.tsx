import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { RelativeDateFormat } from '#/utils/time_util';
import { When } from './when';

test('relative times are updated while they are in sight', () => {
  vi.useFakeTimers();
  const said = Date.now() / 1000;
  const view = render(<When tell={() => RelativeDateFormat.format(said)} />);
  const { container } = view;
  expect(container.textContent).toBe('1秒前');
  act(() => vi.advanceTimersByTime(120_000));
  expect(container.textContent).toBe('2分钟前');
  vi.setSystemTime(Date.now() + 8 * 3_600_000); // no timer hears of it
  act(() => emiter.emit('app_lifecycle_resumed'));
  expect(container.textContent).toBe('8小时前');
  view.unmount();
  expect(vi.getTimerCount()).toBe(0);
});
