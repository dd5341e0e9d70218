import { EventEmitter } from 'node:events';
import { vi } from 'vitest';
import type { WebSocket as ServiceSocket } from 'ws';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import type { Server } from './server';

/** Milliseconds from an app to a server, or back. */
const WAY = 50;

/** One phone's network. It goes by the test's clock, and can be cut: what is on its way then never arrives. */
export class TestNetwork {
  isUp = true;
  /** What the next break ends. */
  readonly #open = new Set<() => void>();
  readonly #listeners = new Set<(connection: Connection) => void>();

  async cut(seconds: number) {
    this.#become(false);
    await new Promise((over) => setTimeout(over, seconds * 1000));
    this.#become(true);
  }

  #become(isUp: boolean) {
    this.isUp = isUp;
    if (!isUp) for (const end of [...this.#open]) end();
    for (const tell of [...this.#listeners]) tell(isUp ? 'wifi' : 'none');
  }

  onChange(listener: (connection: Connection) => void) {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  }

  /** Calls `end` with the next break. The result takes that back. */
  hold(end: () => void) {
    this.#open.add(end);
    return () => void this.#open.delete(end);
  }

  /** One way. Fails where the network breaks meanwhile. */
  way(): Promise<void> {
    return new Promise((arrive, fail) => {
      const release = this.hold(() => {
        clearTimeout(timer);
        release();
        fail(new TypeError('fetch failed'));
      });
      const timer = setTimeout(() => {
        release();
        if (this.isUp) arrive();
        else fail(new TypeError('fetch failed'));
      }, WAY);
    });
  }
}

/** Puts networks between the stand-in servers and the app under test, and the phone of another person at ws://other. */
export function connectBy(server: Server) {
  const [own, other] = [new TestNetwork(), new TestNetwork()];
  vi.spyOn(connectivity, 'current').mockImplementation(async () => (own.isUp ? 'wifi' : 'none'));
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => own.onChange(listener));
  vi.stubGlobal('fetch', async (url: string, { method = 'GET', headers, body }: RequestInit = {}) => {
    const { pathname: path, searchParams: query } = new URL(url);
    const named = Object.entries(headers ?? {}).map(([name, value]) => [name.toLowerCase(), value]);
    const call = { method, path, query, headers: { host: 'localhost', ...Object.fromEntries(named) } };
    await own.way();
    const answer = await server.ask({ ...call, body: Buffer.from((body ?? '') as string) });
    await own.way();
    const { status = 404, body: text = '' } = answer ?? {};
    return { ok: status < 400, status, text: async () => String(text), json: async () => JSON.parse(String(text)) };
  });
  class Socket extends AppSocket {
    constructor(url: string) {
      super(new URL(url), new URL(url).hostname === 'other' ? other : own, server);
    }
  }
  vi.stubGlobal('WebSocket', Socket);
  return { own, other };
}

/** The app's end of a line to a service. */
class AppSocket {
  readyState = 0;
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  onclose?: () => void;
  /** The service's end. */
  readonly #service = Object.assign(new EventEmitter(), {
    readyState: 1,
    send: (data: string) =>
      void this.network.way().then(
        () => this.onmessage?.({ data }),
        () => {},
      ),
    terminate: () => this.close(),
    close: () => this.close(),
  });
  #release = () => {};

  constructor(
    { pathname, searchParams }: URL,
    readonly network: TestNetwork,
    server: Server,
  ) {
    const open = () => {
      if (this.readyState) return;
      this.readyState = 1;
      this.#release = network.hold(() => this.close());
      server.visit(pathname, this.#service as unknown as ServiceSocket, searchParams, { host: 'localhost' });
      this.onopen?.();
    };
    network.way().then(open, () => this.close());
  }

  send(data: string) {
    if (this.readyState === 1)
      void this.network.way().then(
        () => this.#service.emit('message', data),
        () => {},
      );
  }

  close() {
    if (this.readyState === 3) return;
    this.#release();
    this.readyState = this.#service.readyState = 3;
    this.#service.emit('close');
    this.onclose?.();
  }
}
