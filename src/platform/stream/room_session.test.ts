import { afterEach, expect, test, vi } from 'vitest';
import { Failure } from './protocol';
import { RoomSession } from './room_session';
import { Update } from './types';

afterEach(() => {
  vi.useRealTimers();
});

test('a service that takes an entry and says nothing of it keeps nobody from the next room', async () => {
  vi.useFakeTimers();
  const Silent = class {
    onopen?: () => void;
    readyState = 1;
    constructor() {
      setTimeout(() => this.onopen?.());
    }
    send() {}
    close() {}
  };
  vi.stubGlobal('WebSocket', Silent);
  const session = new RoomSession('ws://nowhere', {} as never);
  const entering = session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 });
  await vi.advanceTimersByTimeAsync(30_000);
  expect((await entering).code).toBe(Failure.Unreachable);
});

test('on a busy phone, somebody whose stream comes along with the answer to an entry is told of after it', async () => {
  const told: string[] = [];
  let hear = (_message: object) => {};
  const Line = class {
    onmessage?: (event: { data: string }) => void;
    readyState = 1;
    constructor() {
      hear = (message) => this.onmessage?.({ data: JSON.stringify(message) });
    }
    send() {}
    close() {}
  };
  vi.stubGlobal('WebSocket', Line);
  const emit = (event: string) => void told.push(event);
  const session = new RoomSession('ws://nowhere', { emit, onStreams() {} } as never);
  const entering = session.enter({ roomId: 'r1', userId: '7', userName: '', role: 2 }).then(() => told.push('in'));
  hear({ type: 'login', code: 0, session: 's', users: [], streams: [] });
  hear({
    type: 'streams',
    kind: Update.Added,
    streams: [{ userId: '8', userName: '', streamId: 's8', extraInfo: '' }],
  });
  await entering;
  await expect.poll(() => told).toEqual(['in', 'streamUpdate']);
});
