import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Finger } from '#/base/tap_guard';
import { Tap } from './tap';
import { tapAt } from './test_taps';

vi.mock('#/base/motion', async (original) => ({ ...(await original()), nativeDriver: true }));

const PLACE = { pageX: 200, pageY: 600 };

test('a busy phone takes a tap on the page that has slid in, though the app doesn’t know yet that it is there', () => {
  vi.useFakeTimers();
  vi.advanceTimersByTime(10_000);
  const ask = vi.fn();
  Finger.touch(PLACE);
  Finger.uncover();
  Finger.turn(true);
  render(<Tap aria-label="申请上麦" onPress={ask} />);
  vi.advanceTimersByTime(20);
  for (const [ms, times] of [
    [500, 0],
    [300, 1],
  ] as const) {
    vi.advanceTimersByTime(ms);
    tapAt('申请上麦', PLACE);
    expect(ask).toHaveBeenCalledTimes(times);
  }
  Finger.turn(false);
  tapAt('申请上麦', PLACE);
  expect(ask).toHaveBeenCalledTimes(2);
});
