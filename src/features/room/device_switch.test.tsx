import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Tap } from '#/base/views/tap';
import { tapAt } from '#/base/views/test_taps';
import { DeviceSwitch } from './device_switch';

test('whoever closes a panel and taps beside it once more doesn’t open his camera, which has just come up there', () => {
  vi.useFakeTimers();
  const turn = vi.fn();
  render(<Tap aria-label="关闭" onPress={() => {}} />);
  vi.advanceTimersByTime(5000);
  tapAt('关闭', { pageX: 188, pageY: 200 });
  vi.advanceTimersByTime(100);
  render(<DeviceSwitch device="camera" isOn={false} size={28} aria-label="打开摄像头" onPress={turn} />);
  for (const times of [0, 1]) {
    vi.advanceTimersByTime(300);
    tapAt('打开摄像头', { pageX: 105, pageY: 298 });
    expect(turn).toHaveBeenCalledTimes(times);
  }
});
