import { afterEach, expect, test, vi } from 'vitest';
import { connectivity } from '#/platform/device/connectivity';
import { silentService } from '../../../sandbox/stream/test_line';
import { Failure } from './protocol';
import { RoomSession } from './room_session';
import { OK, Update } from './types';

afterEach(() => {
  vi.useRealTimers();
});

test('a service that takes an entry and says nothing of it keeps nobody from the next room', async () => {
  vi.useFakeTimers();
  silentService();
  const session = new RoomSession('ws://nowhere', { onStreams() {} } as never);
  const entering = session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 });
  await vi.advanceTimersByTimeAsync(30_000);
  expect((await entering).code).toBe(Failure.Unreachable);
});

test('a service that takes long for each entry lets people in all the same', async () => {
  vi.useFakeTimers();
  const lines = silentService();
  const session = new RoomSession('ws://nowhere', { onStreams() {} } as never);
  const entering = session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 });
  await vi.advanceTimersByTimeAsync(8500);
  setTimeout(() => lines[1]?.letIn(), 12_000);
  await vi.advanceTimersByTimeAsync(22_000);
  expect((await entering).code).toBe(OK);
  session.leave();
});

test('whoever finds another network as he enters is let in there', async () => {
  vi.useFakeTimers();
  const lines = silentService();
  let find = () => {};
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    find = () => listener('mobile');
    return () => {};
  });
  const session = new RoomSession('ws://nowhere', { onStreams() {} } as never);
  const entering = session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 });
  await vi.advanceTimersByTimeAsync(5000);
  find();
  await vi.advanceTimersByTimeAsync(500);
  lines[1]?.letIn();
  session.leave();
  expect((await entering).code).toBe(OK);
});

test('whoever enters over another line, as nobody answers the first, asks there for the streams again', async () => {
  vi.useFakeTimers();
  const lines = silentService();
  const onStreams = vi.fn();
  const session = new RoomSession('ws://nowhere', { onStreams } as never);
  session.connect();
  void session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 }, () => onStreams.mockClear());
  await vi.advanceTimersByTimeAsync(9000);
  expect(lines).toHaveLength(2);
  expect(onStreams).toHaveBeenCalledWith(true);
  session.leave();
});

test('whoever comes back over a line that nobody answers tries another while he still has his place', async () => {
  vi.useFakeTimers();
  const lines = silentService();
  const session = new RoomSession('ws://nowhere', { emit() {}, onStreams() {} } as never);
  const entering = session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 });
  lines[0]?.letIn();
  await entering;
  lines[0]?.onclose?.();
  await vi.advanceTimersByTimeAsync(9000);
  expect(lines).toHaveLength(3);
  session.leave();
});

test.each([
  ['is told of after it', [], ['in', 'streamUpdate']],
  ['is told of though what came before can’t be read', [{ type: 'users' }], ['in', 'streamUpdate']],
  ['is no news for whoever was thrown out at once', [{ type: 'kickOut' }], ['in', 'kickOut']],
])('on a busy phone, somebody whose stream comes along with the answer to an entry %s', async (_, before, news) => {
  const told: string[] = [];
  const lines = silentService();
  const emit = (event: string) => void told.push(event);
  const session = new RoomSession('ws://nowhere', { emit, onStreams() {}, onThrownOut() {} } as never);
  const entering = session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 }).then(() => told.push('in'));
  lines[0]?.letIn();
  const streams = [{ userId: '8', userName: '', streamId: 's8', extraInfo: '' }];
  for (const message of [...before, { type: 'streams', kind: Update.Added, streams }]) lines[0]?.tell(message);
  await entering;
  await new Promise((done) => setTimeout(done, 10));
  expect(told).toEqual(news);
});

test('whoever left the mic as the service restarted is seen again when he comes back to it', async () => {
  vi.useFakeTimers();
  const told = vi.fn();
  const lines = silentService();
  const session = new RoomSession('ws://nowhere', { emit: told, onStreams() {} } as never);
  const entering = session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 });
  lines[0]?.letIn();
  await entering;
  await vi.advanceTimersByTimeAsync(100);
  const begin = (line: number, extraInfo: string) =>
    lines[line]?.tell({ type: 'streams', kind: Update.Added, streams: [{ userId: '8', streamId: 's8', extraInfo }] });
  begin(0, 'since 8:00');
  lines[0]?.onclose?.();
  await vi.advanceTimersByTimeAsync(2000);
  lines[1]?.tell({ type: 'login', code: OK, session: 'another', users: [], streams: [] });
  begin(1, 'since 8:01');
  expect(told.mock.calls.filter(([event]) => event === 'streamUpdate')).toHaveLength(2);
  session.leave();
});
