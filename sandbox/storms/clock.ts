type Set = typeof globalThis.setTimeout | typeof globalThis.setInterval;

/** What was due while the phone slept. */
const overdue = new Map<unknown, () => void>();
let sleeps = false;

const resting =
  (set: () => Set) =>
  (run: (...args: unknown[]) => void, ms?: number, ...args: unknown[]) => {
    const timer: unknown = set()(() => void (sleeps ? overdue.set(timer, () => run(...args)) : run(...args)), ms);
    return timer;
  };
const calledOff = (timer: unknown) => {
  overdue.delete(timer);
  globalThis.clearTimeout(timer as number);
};

/** The timers of one phone: `ownModules` gives them to its app in place of those that all share. */
export const setTimeout = resting(() => globalThis.setTimeout);
export const setInterval = resting(() => globalThis.setInterval);
export const clearTimeout = calledOff;
export const clearInterval = calledOff;

export function sleep() {
  sleeps = true;
}

/** All that was due happens at once. */
export function wake() {
  sleeps = false;
  for (const [timer, run] of overdue) if (overdue.delete(timer)) run();
}
