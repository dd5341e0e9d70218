import type { Json } from '#/base/record';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

/** A step of the start, with its times in milliseconds. */
type TraceEvent = Json & { id: number; label: string; begin: number };

/** What kind of start this is. */
export const TracerStatus = { hotStart: false, showSplash: false, autoLogin: false };

/**
 * Measures how long the app takes to its home page:
 *
 *   await traced('LoginIndexPageState:_goStart', () => this.start());
 */
export const Tracer = {
  methodIn(label: string, args: Json = {}): TraceEvent | undefined {
    if (isOver) return;
    const event = { id: ++lastId, label, begin: Date.now(), ...args };
    open.push(event);
    return event;
  },

  /** Ends the given step, or else the one that began last. */
  methodOut(event = open.at(-1)) {
    const at = event && !isOver ? open.indexOf(event) : -1;
    if (!event || at < 0) return;
    open.splice(at, 1);
    const end = Date.now();
    const total = end - origin;
    const durations = { self_duration: end - event.begin, total_duration: total, wall_duration: total + beforeShell };
    finished.push({ ...event, end, ...durations });
  },

  /** The start is counted from the beginning of the open step. */
  enableStartup() {
    origin = open.at(-1)?.begin ?? Date.now();
    void platformStatus();
  },

  /** Gives the ended steps, each once, in the order in which they began. */
  takeFinished(): TraceEvent[] {
    return finished.splice(0).sort((a, b) => a.id - b.id);
  },

  /** The start is over: from now on nothing is measured. */
  disableStartup() {
    isOver = true;
  },
};

/** Measures a step, however it ends. */
export async function traced<T>(label: string, work: () => T | Promise<T>, args?: Json): Promise<T> {
  const event = Tracer.methodIn(label, args);
  try {
    return await work();
  } finally {
    if (event) Tracer.methodOut(event);
  }
}

const channel = new MethodChannel('com.tesmar.morva/trace_plugin');

const open: TraceEvent[] = [];
const finished: TraceEvent[] = [];
let lastId = 0;
let origin = 0;
let beforeShell = 0;
let isOver = false;

async function platformStatus() {
  if (hostPlatform() !== 'android') return;
  beforeShell = (await channel.invoke<number | undefined>('dumpPlatformDuration')) ?? 0;
  TracerStatus.hotStart = await channel.invoke<boolean>('dumpHotStartStatus');
}
