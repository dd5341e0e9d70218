import { render } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TipsWithAnimationWidget } from './tips_with_animation';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// Animations end as they begin here.
test('tells its owner once it has faded, and not if it was taken away before', () => {
  const faded = vi.fn();
  const show = () => render(<TipsWithAnimationWidget text="点这里" displayTime={3000} callback={faded} />);

  show();
  vi.advanceTimersByTime(2999);
  expect(faded).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(faded).toHaveBeenCalledTimes(1);

  show().unmount();
  vi.advanceTimersByTime(10_000);
  expect(faded).toHaveBeenCalledTimes(1);
});
