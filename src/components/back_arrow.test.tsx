import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { tapAt } from '#/base/views/test_taps';
import { BackArrow } from './back_arrow';

test.each([
  ['a second tap after 300 ms leads back from the next page', 310, 1],
  ['a double tap leads back from one page', 150, 0],
])('%s', (_what, ms, times) => {
  vi.useFakeTimers();
  vi.advanceTimersByTime(5000);
  const above = render(<BackArrow onPress={() => {}} />);
  tapAt('返回');
  above.unmount();
  const back = vi.fn();
  render(<BackArrow onPress={back} />);
  vi.advanceTimersByTime(ms);
  tapAt('返回');
  expect(back).toHaveBeenCalledTimes(times);
});
