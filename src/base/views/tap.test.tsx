import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Tap } from './tap';
import { tapAt } from './test_taps';

test('a double tap counts once, also where the app was busy between its halves', () => {
  vi.useFakeTimers();
  const save = vi.fn(() => void vi.advanceTimersByTime(1000));
  render(<Tap guard="own" aria-label="保存" onPress={save} />);
  for (const timeStamp of [5000, 5150]) tapAt('保存', timeStamp);
  expect(save).toHaveBeenCalledTimes(1);
});
