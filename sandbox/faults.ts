/** A failure that a test or developer has ordered, to see how the app handles it. */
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
  /** How a service fails: "cut" ends its connections. */
  action?: string;
  /** Whose connections; without one, everybody's. */
  user?: string;
  /** How often it happens, by default once. */
  times?: number;
}

type Act = (fault: Fault) => void;

/** The ordered failures. Requests look here before they are answered, services fail at once. */
export class Faults {
  readonly #waiting: Fault[] = [];
  readonly #services = new Map<string, Act>();

  /** Registers how a service fails. */
  serve(service: string, act: Act) {
    this.#services.set(service, act);
  }

  order(fault: Fault) {
    const act = this.#services.get(fault.at);
    if (act) act(fault);
    else this.#waiting.push({ ...fault, times: fault.times ?? 1 });
  }

  /** Takes the failure that is due at this path, if any. */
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
