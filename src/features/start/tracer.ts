import type { Json } from '#/base/record';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

/** A step of the start, with its times in milliseconds. */
type TraceEvent = Json & { id: number; label: string; begin: number };

/** What kind of start this is. */
export const TracerStatus = { hotStart: false, showSplash: false, autoLogin: false };

/** Measures how long the app takes to its home page. Its steps are measured with `traced`. */
export const Tracer = {
  /** `main.tsx` begins its work. All durations are counted from here. */
  beginShell() {
    shell = methodIn('main:initState');
  },

  /** `app.tsx` has opened the first page. */
  endShell() {
    if (shell) methodOut(shell);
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

/**
 * Measures a step, however it ends:
 *
 *   await traced('LoginIndexPageState:_goStart', () => this.start());
 */
export async function traced<T>(label: string, work: () => T | Promise<T>, args?: Json): Promise<T> {
  const event = methodIn(label, args);
  try {
    return await work();
  } finally {
    methodOut(event);
  }
}

const channel = new MethodChannel('com.tesmar.morva/trace_plugin');

let shell: TraceEvent | undefined;
const finished: TraceEvent[] = [];
let lastId = 0;
/** Milliseconds that Android took before the app's own code ran. */
let beforeShell = 0;
let isOver = false;

const methodIn = (label: string, args: Json = {}): TraceEvent => ({
  id: ++lastId,
  label,
  begin: Date.now(),
  ...args,
});

function methodOut(event: TraceEvent) {
  if (isOver) return;
  const end = Date.now();
  const total = end - (shell?.begin ?? 0);
  const durations = { self_duration: end - event.begin, total_duration: total, wall_duration: total + beforeShell };
  finished.push({ ...event, end, ...durations });
}

async function platformStatus() {
  if (hostPlatform() !== 'android') return;
  beforeShell = (await channel.invoke<number | undefined>('dumpPlatformDuration')) ?? 0;
  TracerStatus.hotStart = await channel.invoke<boolean>('dumpHotStartStatus');
}
