import { EventEmitter } from 'node:events';
import { vi } from 'vitest';
import type { WebSocket as ServiceSocket } from 'ws';
import { type Connection, type Connectivity, connectivity } from '#/platform/device/connectivity';
import type { Answer, Server } from './server';

/** Silent: nothing gets through, and the phone doesn't know. */
type State = 'up' | 'down' | 'silent';

export const wait = (seconds: number) => new Promise((done) => setTimeout(done, seconds * 1000));

/** One phone's network. It goes by the test's clock, and can be cut: what is on its way then never arrives. */
export class TestNetwork {
  state: State = 'up';
  /** Handles a request that has reached the server. `ask` has it answered. */
  trouble = (_path: string, ask: () => Promise<Answer | undefined>) => ask();
  /** Milliseconds from an app to a server, or back. */
  delay = () => 50;
  /** What the next break ends. */
  readonly #open = new Set<() => void>();
  readonly #listeners = new Set<(connection: Connection) => void>();

  get isUp() {
    return this.state === 'up';
  }

  /** The phone comes back from a silent break in another network. */
  async cut(seconds: number, how: 'down' | 'silent' = 'down') {
    this.#become(how, how === 'down' ? 'none' : undefined);
    await wait(seconds);
    this.#become('up', how === 'down' ? 'wifi' : 'mobile');
  }

  #become(state: State, connection?: Connection) {
    this.state = state;
    if (!this.isUp) for (const end of [...this.#open]) end();
    if (connection) for (const tell of [...this.#listeners]) tell(connection);
  }

  onChange(listener: (connection: Connection) => void) {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  }

  /** Has the app's `connectivity` report this network. */
  beKnownTo(app: Connectivity) {
    vi.spyOn(app, 'current').mockImplementation(async () => (this.state === 'down' ? 'none' : 'wifi'));
    vi.spyOn(app, 'onChange').mockImplementation((listener) => this.onChange(listener));
  }

  /** Calls `end` with the next break. The result takes that back. */
  hold(end: () => void) {
    this.#open.add(end);
    return () => void this.#open.delete(end);
  }

  /** One way. Fails where the network breaks meanwhile, or never ends where the phone doesn't know. */
  way(signal?: AbortSignal | null): Promise<void> {
    return new Promise((arrive, fail) => {
      signal?.addEventListener('abort', fail);
      const end = () => {
        release();
        clearTimeout(timer);
        if (this.isUp) arrive();
        else if (this.state === 'down') fail(new TypeError('fetch failed'));
      };
      const release = this.hold(end);
      const timer = setTimeout(end, this.delay());
    });
  }
}

/** Has `fetch` and `WebSocket` reach the stand-in servers over the network of each host name. */
export function connectTo(server: Server, networkOf: (host: string) => TestNetwork) {
  const { fetch } = globalThis;
  vi.stubGlobal('fetch', async (url: string, { method = 'GET', headers, body, signal }: RequestInit = {}) => {
    if (url.startsWith('blob:')) return fetch(url); // a file of the phone
    const { hostname, pathname: path, searchParams: query } = new URL(url);
    const network = networkOf(hostname);
    const named = Object.entries(headers ?? {}).map(([name, value]) => [name.toLowerCase(), value]);
    const call = { method, path, query, headers: { host: 'localhost', ...Object.fromEntries(named) } };
    await network.way(signal);
    const answer = await network.trouble(path, () =>
      server.ask({ ...call, body: Buffer.from((body ?? '') as string) }),
    );
    await network.way(signal);
    const { status = 404, body: text = '' } = answer ?? {};
    return { ok: status < 400, status, text: async () => String(text), json: async () => JSON.parse(String(text)) };
  });
  class Socket extends AppSocket {
    constructor(url: string) {
      super(new URL(url), networkOf(new URL(url).hostname), server);
    }
  }
  vi.stubGlobal('WebSocket', Socket);
}

/** The networks of the app under test, and of another person's phone at ws://other. */
export function connectBy(server: Server) {
  const [own, other] = [new TestNetwork(), new TestNetwork()];
  own.beKnownTo(connectivity);
  connectTo(server, (host) => (host === 'other' ? other : own));
  return { own, other };
}

/** The app's end of a socket to a service. Messages arrive in order, also those sent just before it closes. */
class AppSocket {
  readyState = 0;
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  onclose?: () => void;
  /** The service's end. */
  readonly #service = Object.assign(new EventEmitter(), {
    readyState: 1,
    send: (data: string) => this.#later('down', () => this.onmessage?.({ data })),
    terminate: () => this.#leaveApp(),
    close: () => this.#leaveApp(),
  });
  readonly #last = { up: Promise.resolve(), down: Promise.resolve() };
  #isBroken = false;
  #release = () => {};

  constructor(
    { pathname, searchParams }: URL,
    readonly network: TestNetwork,
    server: Server,
  ) {
    const open = () => {
      if (this.readyState) return;
      this.readyState = 1;
      this.#release = network.hold(() => this.#break());
      server.visit(pathname, this.#service as unknown as ServiceSocket, searchParams, { host: 'localhost' });
      this.onopen?.();
    };
    network.way().then(open, () => this.#endApp());
  }

  send(data: string) {
    if (this.readyState === 1) this.#later('up', () => this.#service.emit('message', data));
  }

  close() {
    if (this.readyState === 1) this.#later('up', () => this.#endService());
    this.#endApp();
  }

  #leaveApp() {
    this.#later('down', () => this.#endApp());
    this.#endService();
  }

  #later(way: 'up' | 'down', arrive: () => void) {
    if (this.#isBroken) return;
    const coming = this.network.way();
    const inOrder = this.#last[way].then(() => coming);
    this.#last[way] = inOrder.then(
      () => this.#isBroken || arrive(),
      () => {},
    ) as Promise<void>;
  }

  #break() {
    this.#isBroken = true;
    this.#release();
    if (this.network.state === 'down') this.#endApp();
    this.#endService();
  }

  #endApp() {
    if (this.readyState === 3) return;
    this.readyState = 3;
    this.onclose?.();
  }

  #endService() {
    if (this.#service.readyState === 3) return;
    this.#release();
    this.#service.readyState = 3;
    this.#service.emit('close');
  }
}
