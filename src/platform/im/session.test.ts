import { expect, test, vi } from 'vitest';
import { Session } from './session';
import { ConnectionStatus } from './types';

test('a service that leaves a question unanswered isn’t logged in to again and again', async () => {
  vi.useFakeTimers();
  const lines: unknown[] = [];
  class Line {
    readyState = 1;
    onopen?: () => void;
    onmessage?: (event: { data: string }) => void;
    readonly #life = setInterval(() => this.#say({}), 15_000);

    constructor() {
      lines.push(this);
      setTimeout(() => this.onopen?.());
    }
    send(question: string) {
      const { id, call } = JSON.parse(question);
      if (call === 'login') this.#say({ id, code: 0 });
    }
    close() {
      clearInterval(this.#life);
    }
    #say(frame: object) {
      setTimeout(() => this.onmessage?.({ data: JSON.stringify(frame) }), 50);
    }
  }
  vi.stubGlobal('WebSocket', Line);
  const session = new Session('ws://service', {
    loggedIn: () => new Promise((done) => void setTimeout(done, 20)),
    pushed() {},
    statusChanged: (status) => void (status === ConnectionStatus.Connected && session.call('blackList', {})),
  });
  void session.connect('token');
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  session.disconnect();
  expect(lines).toHaveLength(2); // the first may have died
});
