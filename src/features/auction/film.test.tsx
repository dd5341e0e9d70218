/*
 * Plays a film's end on a faked clock: a tap at the place of a touch that began on the film must
 * not reach the button beneath, while a later one must.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Tap } from '#/base/views/tap';
import { tapAt } from '#/base/views/test_taps';
import { Txt } from '#/base/views/txt';
import { Film } from './film';

test('whoever taps on a film again as it goes doesn’t sit down on the seat that it had covered', () => {
  vi.useFakeTimers();
  const sitDown = vi.fn();
  const Room = ({ isPlaying = false }) => (
    <>
      <Tap aria-label="申请上麦" onPress={sitDown} />
      {isPlaying && (
        <Film>
          <Txt>很遗憾，本轮流拍</Txt>
        </Film>
      )}
    </>
  );
  // Moves the clock inside act, so that React applies what the timers change. The touch starts at
  // 2000, the film goes at 2700, the tap at 2900 must be ignored, and the one at 3400 must count.
  const pass = (ms: number) => act(() => void vi.advanceTimersByTime(ms));
  const place = { pageX: 188, pageY: 365 };
  const { rerender } = render(<Room isPlaying />);
  pass(2000);
  const target = screen.getByText('很遗憾，本轮流拍');
  const finger = [{ identifier: 0, target, ...place }];
  fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
  pass(700);
  rerender(<Room />);
  pass(200);
  tapAt('申请上麦', place);
  expect(sitDown).not.toHaveBeenCalled();
  pass(500);
  tapAt('申请上麦', place);
  expect(sitDown).toHaveBeenCalledOnce();
});
