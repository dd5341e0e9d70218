import { expect, test, vi } from 'vitest';
import { connectivity } from './device/connectivity';
import { LastingSocket } from './lasting_socket';

test('a network that is back is used at once, and one that was there all the time isn’t', () => {
  vi.useFakeTimers();
  const opened: { onclose?: () => void }[] = [];
  const Socket = vi.fn(function (this: object) {
    opened.push(this);
    Object.assign(this, { close: () => {} });
  });
  vi.stubGlobal('WebSocket', Socket);
  let hear = (_: 'wifi' | 'none') => {};
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    hear = listener;
    listener('wifi'); // as some phones do
    return () => {};
  });
  const socket = new LastingSocket('ws://nowhere', { opened() {}, received() {}, lost() {} });
  socket.start();
  for (let i = 0; i < 6; i++) {
    opened.at(-1)?.onclose?.();
    expect(opened).toHaveLength(i + 1);
    if (i < 5) vi.advanceTimersByTime(8000);
  }
  vi.advanceTimersByTime(1000);
  hear('none');
  expect(opened).toHaveLength(6);
  hear('wifi');
  expect(opened).toHaveLength(7);
  socket.stop();
  vi.useRealTimers();
});
