import { EventEmitter } from 'node:events';
import { vi } from 'vitest';
import type { WebSocket as ServiceSocket } from 'ws';
import { type Connection, type Connectivity, connectivity } from '#/platform/device/connectivity';
import { Answer, type Server } from './server';
import { TestPeer } from './test_peers';

/**
 * Silent: nothing gets through, and the phone doesn't know. Refused: it knows its network, but nobody answers there.
 * Asleep: its app hears of the broken lines when it wakes.
 */
type State = 'up' | 'down' | 'silent' | 'refused' | 'asleep';
/** What the phone tells when one of them begins, or ends. */
const NEWS: Partial<Record<State, [begins: Connection | undefined, ends: Connection]>> = {
  down: ['none', 'wifi'],
  silent: [undefined, 'mobile'],
  asleep: [undefined, 'wifi'],
};

export const wait = (seconds: number) => new Promise((done) => setTimeout(done, seconds * 1000));

/** What can come of a request while its server is in trouble. `ask` has it done. */
export const TROUBLES = {
  'done, but the answer is lost': (ask) => ask().then(() => Promise.reject(new TypeError('fetch failed'))),
  'done, but a failure comes': (ask) => ask().then(() => new Answer('<html>502</html>', 'text/html', 502)),
  'done, but some page comes': (ask) => ask().then(() => new Answer('<html>Welcome</html>')),
  'turned away by a busy gateway': async () => new Answer('<html>429</html>', 'text/html', 429),
  late: (ask) => wait(4).then(ask),
} satisfies Record<string, (ask: () => Promise<Answer | undefined>) => Promise<Answer | undefined>>;

/** One phone's network. It goes by the test's clock, and can be cut: what is on its way then never arrives. */
export class TestNetwork {
  state: State = 'up';
  /** What becomes of a request whose server is in trouble: `ask` has it done. */
  trouble = (_path: string, ask: () => Promise<Answer | undefined>) => ask();
  /** Milliseconds from an app to a server, or back. */
  delay = () => 50;
  /** So many more for the moment. */
  slowness = 0;
  /** Milliseconds until a server knows of a broken line. */
  lag = () => 0;
  /** What the next break ends, with the path of its service. */
  readonly #open = new Map<() => void, string>();
  /** All services whose paths begin so are out of reach while it is broken. */
  #broken = '';
  #breaks = 0;
  readonly #listeners = new Set<(connection: Connection) => void>();
  #unheard: (() => void)[] = [];

  get isUp() {
    return this.state === 'up';
  }

  /** To another phone. */
  connect() {
    return new TestPeer(this);
  }

  /** Pictures and sound get through. */
  get hasStreams() {
    return this.#reaches('/stream');
  }

  /** `path`: only these services are lost, and the phone knows nothing of it. */
  async cut(seconds: number, how: State = 'down', path = '') {
    const [begins, ends] = path ? [] : (NEWS[how] ?? []);
    this.#broken = path;
    this.#become(how, begins);
    const latest = ++this.#breaks;
    await new Promise((over) => setTimeout(over, seconds * 1000));
    if (latest === this.#breaks) this.#become('up', ends); // or an app that has died meanwhile would speak again
  }

  #become(state: State, connection?: Connection) {
    this.state = state;
    for (const [end, path] of [...this.#open]) if (!this.#reaches(path)) end();
    if (this.isUp) for (const hear of this.#unheard.splice(0)) hear();
    if (connection) for (const tell of [...this.#listeners]) tell(connection);
  }

  #reaches(path: string) {
    return this.isUp || !path.startsWith(this.#broken);
  }

  onChange(listener: (connection: Connection) => void) {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  }

  /** The phone tells its app. */
  beKnownTo(app: Connectivity) {
    vi.spyOn(app, 'current').mockImplementation(async () => (this.state === 'down' && !this.#broken ? 'none' : 'wifi'));
    vi.spyOn(app, 'onChange').mockImplementation((listener) => this.onChange(listener));
  }

  /** Calls `end` with the next break. The result takes that back. */
  hold(end: () => void, path = '') {
    this.#open.set(end, path);
    return () => void this.#open.delete(end);
  }

  /** The app hears of a broken line by `hear`. */
  tellOfBreak(hear: () => void) {
    if (this.state === 'asleep') this.#unheard.push(hear);
    else if (this.state !== 'silent') hear();
  }

  /** One way. Fails where the network breaks meanwhile, or never ends where nobody knows. */
  way(path = '', signal?: AbortSignal | null): Promise<void> {
    return new Promise((arrive, fail) => {
      signal?.addEventListener('abort', fail);
      const end = () => {
        release();
        clearTimeout(timer);
        if (this.#reaches(path)) arrive();
        else this.tellOfBreak(() => fail(new TypeError('fetch failed')));
      };
      const release = this.hold(end, path);
      const timer = setTimeout(end, this.delay() + this.slowness);
    });
  }
}

/** Puts networks between the stand-in servers and whoever asks for them under a host's name. */
export function connectTo(server: Server, networkOf: (host: string) => TestNetwork) {
  const { fetch } = globalThis;
  vi.stubGlobal('fetch', async (url: string, { method = 'GET', headers, body, signal }: RequestInit = {}) => {
    if (url.startsWith('blob:')) return fetch(url); // a file of the phone
    const { hostname, pathname: path, searchParams: query } = new URL(url);
    const network = networkOf(hostname);
    const named = Object.entries(headers ?? {}).map(([name, value]) => [name.toLowerCase(), value]);
    const call = { method, path, query, headers: { host: 'localhost', ...Object.fromEntries(named) } };
    await network.way(path, signal);
    const answer = await network.trouble(path, () =>
      server.ask({ ...call, body: Buffer.from((body ?? '') as string) }),
    );
    await network.way(path, signal);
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

/** For the app under test, and the phone of another person at ws://other. */
export function connectBy(server: Server) {
  const [own, other] = [new TestNetwork(), new TestNetwork()];
  own.beKnownTo(connectivity);
  connectTo(server, (host) => (host === 'other' ? other : own));
  return { own, other };
}

/** The app's end of a line to a service. What is said arrives in its order, also before a goodbye. */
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
  readonly #path: string;

  constructor(
    { pathname, searchParams }: URL,
    readonly network: TestNetwork,
    server: Server,
  ) {
    this.#path = pathname;
    const open = () => {
      if (this.readyState) return;
      this.readyState = 1;
      this.#release = network.hold(() => this.#break(), pathname);
      server.visit(pathname, this.#service as unknown as ServiceSocket, searchParams, { host: 'localhost' });
      this.onopen?.();
    };
    network.way(pathname).then(open, () => this.#endApp());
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
    const coming = this.network.way(this.#path);
    const inOrder = this.#last[way].then(() => coming);
    this.#last[way] = inOrder.then(
      () => this.#isBroken || arrive(),
      () => {},
    ) as Promise<void>;
  }

  #break() {
    this.#isBroken = true;
    this.#release();
    this.network.tellOfBreak(() => this.#endApp());
    setTimeout(() => this.#endService(), this.network.lag());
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
