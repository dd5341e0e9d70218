/** A failure that somebody ordered, to see how the app takes it. */
interface Fault {
  /** The path of a request, the start of paths up to a "/", or a service: "im", "conn", "stream". */
  at: string;
  /** The error code that is answered; without one the answer only waits. */
  code?: number;
  message?: string;
  /** What comes with the code. */
  data?: object;
  /** The request is done all the same, and its answer comes with the code. */
  isDone?: boolean;
  /** Milliseconds before the answer. */
  delay?: number;
  /** Sent in place of the answer, as it stands. */
  body?: string;
  /** What a service does about it: "cut" ends its connections. */
  action?: string;
  /** Whose connections; without one, everybody's. */
  user?: string;
  /** How often it happens: once, unless it says otherwise. */
  times?: number;
}

type Act = (fault: Fault) => void;

/** The one switchboard for failures on purpose. Requests ask it before they are answered, services are told at once. */
export class Faults {
  readonly #waiting: Fault[] = [];
  readonly #services = new Map<string, Act>();

  /** A service that can fail by itself says how. */
  serve(service: string, act: Act) {
    this.#services.set(service, act);
  }

  order(fault: Fault) {
    const act = this.#services.get(fault.at);
    if (act) act(fault);
    else this.#waiting.push({ ...fault, times: fault.times ?? 1 });
  }

  /** The failure that is due here, if any. It counts as having happened. */
  next(path: string): Fault | undefined {
    const fault = this.#waiting.find(({ at }) => at === path || (at.endsWith('/') && path.startsWith(at)));
    if (!fault) return;
    fault.times = (fault.times ?? 1) - 1;
    if (fault.times <= 0) this.#waiting.splice(this.#waiting.indexOf(fault), 1);
    return fault;
  }

  list(): readonly Fault[] {
    return this.#waiting;
  }

  clear() {
    this.#waiting.length = 0;
  }
}
