import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Finger } from '#/base/tap_guard';
import { Tap } from '#/base/views/tap';
import { tapAt } from '#/base/views/test_taps';
import { testRoom } from '../test_room';
import { muteViews } from './mute_count_down';

test('whoever has read how long he may be silent, and taps that away twice, stays silent', () => {
  vi.useFakeTimers();
  const room = testRoom({ roomId: 'r1', owner: 1 });
  room.muting.closedByUserAt = Date.now();
  const speak = vi.spyOn(room.muting, 'mutePublish').mockResolvedValue(true);
  const Strip = muteViews.muteCountDown;
  render(
    <>
      <Strip room={room} />
      <Tap aria-label="我知道了" onPress={() => {}} />
    </>,
  );
  const place = { pageX: 200, pageY: 460 };
  vi.advanceTimersByTime(5000);
  tapAt('我知道了', place);
  vi.advanceTimersByTime(300);
  Finger.uncover();
  for (const [wait, times] of [
    [600, 0],
    [200, 1],
  ] as const) {
    vi.advanceTimersByTime(wait);
    tapAt('打开麦克风', place);
    expect(speak).toHaveBeenCalledTimes(times);
  }
});
