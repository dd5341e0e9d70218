/*
 * Checks when a LastingSocket gives up a connection, how long it pauses before the next attempt
 * and what makes it try sooner. Attempts are counted by the WebSocket objects or lines they open,
 * and the tests play the server by calling the handlers that start() has set on them. Network
 * reports come through a replaced connectivity.onChange, where the newest listener matters because
 * the socket listens anew for attempts and pauses. Such replacements must be in place before
 * start(), which connects and subscribes at once.
 */
import { expect, test, vi } from 'vitest';
import { silentService } from '../../sandbox/stream/test_line';
import { type Connection, connectivity } from './device/connectivity';
import { LastingSocket } from './lasting_socket';

test('the socket connects at once when the network is back, but not when it was there all the time', () => {
  vi.useFakeTimers();
  const opened: { onclose?: () => void }[] = [];
  // A plain function, since `new` refuses arrow functions. `this` is the very object on which
  // start() then sets its handlers, so the test can fire them.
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
  // 8000 ms outlast the longest pause but not the 10000 ms an attempt may take, so a round opens
  // just one more. The sixth round doesn't advance the clock and leaves its pause running.
  for (let i = 0; i < 6; i++) {
    opened.at(-1)?.onclose?.();
    expect(opened).toHaveLength(i + 1);
    if (i < 5) vi.advanceTimersByTime(8000);
  }
  // This only records that the network is gone. It makes the next 'wifi' count, although reports
  // in the first 500 ms of a pause are otherwise ignored.
  hear('none');
  expect(opened).toHaveLength(6);
  hear('wifi');
  expect(opened).toHaveLength(7);
  socket.stop();
  vi.useRealTimers();
});

test('a connection that broke while the phone slept is replaced as soon as the app is in front', () => {
  vi.useFakeTimers();
  const lines: { onopen?: () => void; onmessage?: (event: object) => void }[] = [];
  const Socket = vi.fn(function (this: object) {
    lines.push(this);
    Object.assign(this, { close: () => {} });
  });
  vi.stubGlobal('WebSocket', Socket);
  let comeBack = () => {};
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    comeBack = () => listener('wifi');
    return () => {};
  });
  const lost = vi.fn();
  const socket = new LastingSocket('ws://nowhere', { opened() {}, received() {}, lost });
  socket.start();
  lines[0]?.onopen?.();
  lines[0]?.onmessage?.({ data: '{}' });
  // Moves the clock without firing timers. 30 s are below the 40 s of silence allowed, so the
  // connection stays.
  vi.setSystemTime(Date.now() + 30_000);
  comeBack();
  expect(lost).not.toHaveBeenCalled();
  vi.setSystemTime(Date.now() + 3_600_000); // no timer hears of it
  comeBack();
  expect(lost).toHaveBeenCalledExactlyOnceWith('broken');
  socket.stop();
});

test.each<[string, Connection[]]>([
  ['changes its network', ['mobile']],
  ['loses its network for a moment', ['none', 'wifi']],
])('a phone that %s gets a new connection, one that reports the same network doesn’t', async (_event, news) => {
  const lines: { onopen?: () => void }[] = [];
  const Socket = vi.fn(function (this: object) {
    lines.push(this);
    Object.assign(this, { close: () => {} });
  });
  vi.stubGlobal('WebSocket', Socket);
  let hear = (_: Connection) => {};
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    hear = listener;
    return () => {};
  });
  const lost = vi.fn();
  const socket = new LastingSocket('ws://nowhere', { opened() {}, received() {}, lost });
  socket.start();
  lines[0]?.onopen?.();
  await Promise.resolve();
  for (const connection of ['wifi', 'wifi'] as const) hear(connection);
  expect(lost).not.toHaveBeenCalled();
  // 'none' alone drops nothing, but it becomes the last known network, so the 'wifi' after it is a
  // change.
  for (const connection of news) hear(connection);
  expect(lost).toHaveBeenCalledExactlyOnceWith('broken');
  socket.start();
  // The new attempt remembers no earlier network. A lone 'mobile' is a change only if
  // connectivity.current() has answered before it, which takes this turn.
  await Promise.resolve();
  for (const connection of news) hear(connection);
  expect([lines.length, lost.mock.calls.length]).toEqual([3, 1]); // the last one wasn't open yet
  socket.stop();
});

test.each([
  ['without any answer is replaced, one with an answer isn’t', true, 2],
  ['on which nothing was sent stays', false, 1],
])('a connection %s', async (_, asks, expected) => {
  vi.useFakeTimers();
  const lines = silentService();
  const opened = () => void (asks && socket.send({}));
  const socket = new LastingSocket('ws://nowhere', { opened, received() {}, lost() {} });
  socket.start();
  await vi.advanceTimersByTimeAsync(21_000);
  lines[1]?.tell({});
  // 39 s in all, just under the 40 s that a connection without a question may be silent. With a
  // question, the first one ended after 20 s.
  await vi.advanceTimersByTimeAsync(18_000);
  expect(lines).toHaveLength(expected);
  socket.stop();
});

test('pauses grow also when the server accepts each connection and closes it at once', async () => {
  vi.useFakeTimers();
  const lines = silentService();
  const letIn = () => {
    // Being accepted mustn't reset the count of failures by itself: this connection ends 0 ms
    // later, and only one that lasts over 3000 ms does that.
    socket.confirm();
    lines.at(-1)?.onclose?.();
  };
  const socket = new LastingSocket('ws://nowhere', { opened: letIn, received() {}, lost() {} });
  socket.start();
  await vi.advanceTimersByTimeAsync(20_000);
  // Even if chance halves every pause, about 11 attempts fit into 20 s. Pauses that stayed at 250
  // ms or less would allow 80.
  expect(lines.length).toBeLessThan(15);
  socket.stop();
});

test.each([0, 0.25, 0.5, 0.75, 0.99])(
  'a server that is back after 6 seconds is reached within 10 (%d)',
  async (chance) => {
    vi.useFakeTimers();
    vi.spyOn(Math, 'random').mockReturnValue(chance);
    const since = Date.now();
    const tries: number[] = [];
    const Socket = vi.fn(function (this: { onclose?: () => void }) {
      tries.push(Date.now() - since);
      Object.assign(this, { close: () => {} });
      // Fails on a later turn, because start() sets onclose only after the constructor has
      // returned.
      setTimeout(() => this.onclose?.());
    });
    vi.stubGlobal('WebSocket', Socket);
    const socket = new LastingSocket('ws://nowhere', { opened() {}, received() {}, lost() {} });
    socket.start();
    await vi.advanceTimersByTimeAsync(20_000);
    socket.stop();
    // A chance of 0.75 makes pauses 0.875 of their full length: attempts come at about 5.8 s, just
    // too early, and then at 9.4 s.
    expect(tries.find((time) => time > 6000)).toBeLessThan(10_000);
  },
);
