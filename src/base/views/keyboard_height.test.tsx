import { act, fireEvent, render, screen } from '@testing-library/react';
import { View } from 'react-native';
import { expect, test, vi } from 'vitest';
import { Finger } from '#/base/tap_guard';
import { Input } from './input';
import { useKeyboardHeight } from './keyboard_height';
import { Tap } from './tap';
import { tapAt } from './test_taps';

const viewport = vi.hoisted(() => {
  const viewport = Object.assign(new EventTarget(), { scale: 1, height: innerHeight });
  vi.stubGlobal('visualViewport', viewport);
  return viewport;
});

test('whoever touches a field twice pays by no button that the keyboard has lifted there', () => {
  vi.useFakeTimers();
  const pay = vi.fn();
  function Sheet() {
    return (
      <View style={{ paddingBottom: useKeyboardHeight() }}>
        <Input value="50" onChangeText={() => {}} />
        <Tap aria-label="支付" onPress={pay} />
      </View>
    );
  }
  render(<Sheet />);
  const place = { pageX: 100, pageY: 500 };
  const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));
  wait(5000);
  const target = screen.getByDisplayValue('50');
  const finger = [{ identifier: 0, target, ...place }];
  fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
  wait(500);
  act(() => {
    viewport.height -= 240;
    viewport.dispatchEvent(new Event('resize'));
  });
  for (const times of [0, 1]) {
    wait(300);
    tapAt('支付', place);
    expect(pay).toHaveBeenCalledTimes(times);
  }
});

test('a page with a field that is only being drawn holds back no tap', () => {
  vi.useFakeTimers();
  const answer = vi.fn();
  const Form = () => <View style={{ paddingBottom: useKeyboardHeight() }} />;
  const place = { pageX: 100, pageY: 100 };
  render(<Tap aria-label="继续" onPress={answer} />);
  vi.advanceTimersByTime(20_000);
  Finger.touch(place);
  vi.advanceTimersByTime(700);
  render(<Form />);
  tapAt('继续', place);
  expect(answer).toHaveBeenCalledOnce();
});
