import vm from 'node:vm';

/**
 * The engine that runs the app's code as Hermes does on phones: the language, timers and a console, and nothing of
 * browsers or Node.
 */
const context = vm.createContext({});

/** The app's own global object. */
export const app = vm.runInContext('globalThis', context);

/** Runs code in the app's world: what it makes is an `Error`, a `Promise` or an array to the app. */
export const run = (code, filename) => vm.runInContext(code, context, { filename });

/** Hermes of React Native 0.86 lacks these, V8 has them. */
run(`
  const lacking = (owner, names) => names.split(' ').forEach((name) => delete owner[name]);
  lacking(globalThis, 'WebAssembly SharedArrayBuffer Atomics FinalizationRegistry Iterator Float16Array DisposableStack ' +
    'AsyncDisposableStack SuppressedError');
  lacking(Intl, 'Segmenter ListFormat DisplayNames RelativeTimeFormat PluralRules Locale DurationFormat ' +
    'supportedValuesOf v8BreakIterator');
  for (const { prototype } of [Intl.DateTimeFormat, Intl.NumberFormat]) lacking(prototype, 'formatRange formatRangeToParts');
  lacking(Array.prototype, 'toSorted');
  lacking(Object.getPrototypeOf(Uint8Array.prototype), 'toReversed toSorted with');
  lacking(ArrayBuffer.prototype, 'maxByteLength resizable resize');
  lacking(RegExp.prototype, 'compile unicodeSets');
  lacking(String.prototype, 'anchor big blink bold fixed fontcolor fontsize italics link small strike sub sup');
`);

/** An error that the app knows as one. */
export const error = run('(message, code) => Object.assign(new Error(message), code && { code })');
/** Bytes that the app knows as such. */
export const bytes = run('(from) => Uint8Array.from(from)');

/** Uncaught errors. */
export const uncaught = [];
export const guarded = (work) => {
  try {
    return work();
  } catch (failure) {
    uncaught.push(failure);
  }
};
process.on('unhandledRejection', (failure) => uncaught.push(failure));

/** The lines of the app's console, as pairs of level and text. */
export const told = [];

const timers = new Map();
let lastTimer = 0;
/** Timers that were due while all were stopped. */
let late;
const timer = (begin, end) => [
  (work, ms, ...args) => {
    const id = ++lastTimer;
    const ring = () => (late ? late.add(ring) : guarded(() => work(...args)));
    timers.set(id, [end, begin(ring, ms), ring]);
    return id;
  },
  (id) => {
    const [stop, running, ring] = timers.get(id) ?? [];
    stop?.(running);
    late?.delete(ring);
    timers.delete(id);
  },
];
export const stopTimers = () => {
  late ??= new Set();
};
export function startTimers() {
  const due = late ?? [];
  late = undefined;
  for (const ring of due) ring();
}
const [setAppTimeout, clearAppTimeout] = timer(setTimeout, clearTimeout);
const [setAppInterval, clearAppInterval] = timer(setInterval, clearInterval);

const PRIORITIES = { Immediate: 1, UserBlocking: 2, Normal: 3, Low: 4, Idle: 5 };

Object.assign(app, {
  global: app,
  window: app,
  nativeLoggingHook: (text, level) => told.push([['debug', 'info', 'warn', 'error'][level], text]),
  nativePerformanceNow: () => performance.now(),
  ...{ setTimeout: setAppTimeout, clearTimeout: clearAppTimeout },
  ...{ setInterval: setAppInterval, clearInterval: clearAppInterval },
  requestAnimationFrame: (work) => setAppTimeout(() => work(performance.now()), 16),
  cancelAnimationFrame: clearAppTimeout,
  ...{ atob, btoa },
  TextEncoder: run(`(encode) => class TextEncoder {
    encoding = 'utf-8';
    encode(text = '') { return Uint8Array.from(encode(String(text))); }
    encodeInto(text, to) { const all = this.encode(text); to.set(all); return { read: text.length, written: all.length }; }
  }`)((text) => Buffer.from(text)),
  HermesInternal: {
    getRuntimeProperties: () => ({ 'OSS Release Version': '', Build: 'Release', 'Bytecode Version': 98 }),
    hasPromise: () => true,
    enablePromiseRejectionTracker() {},
  },
  // react-native/ReactCommon/react/renderer/runtimescheduler/RuntimeSchedulerBinding.cpp
  nativeRuntimeScheduler: {
    ...Object.fromEntries(Object.entries(PRIORITIES).map(([name, value]) => [`unstable_${name}Priority`, value])),
    unstable_scheduleCallback: (_priority, callback) => {
      const task = { callback };
      const work = () => {
        const next = task.callback;
        task.callback = null;
        const more = next && guarded(() => next(false));
        if (typeof more !== 'function') return;
        task.callback = more;
        setImmediate(work);
      };
      setImmediate(work);
      return task;
    },
    unstable_cancelCallback: (task) => {
      task.callback = null;
    },
    unstable_shouldYield: () => false,
    unstable_requestPaint() {},
    unstable_now: () => performance.now(),
    unstable_getCurrentPriorityLevel: () => PRIORITIES.Normal,
  },
});
