import { expect, test, vi } from 'vitest';
import { Failure } from './protocol';
import { RoomSession } from './room_session';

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
