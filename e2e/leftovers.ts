import type { CDPSession, Page } from 'playwright-core';

/** What a page keeps open, and the memory it needs, by name. */
export type Open = Record<string, number>;

/** Has a page count the timers that it starts from now on. */
export const countTimers = (page: Page) =>
  page.evaluate(() => {
    const running = new Set<unknown>();
    const { setInterval, clearInterval, setTimeout, clearTimeout } = globalThis;
    type Start = (work: (...args: unknown[]) => void, ms?: number, ...args: unknown[]) => number;
    const counted =
      (start: Start, once: boolean): Start =>
      (work, ms, ...args) => {
        const timer = start(
          (...given) => {
            if (once) running.delete(timer);
            work(...given);
          },
          ms,
          ...args,
        );
        running.add(timer);
        return timer;
      };
    const ended = (end: (timer?: number) => void) => (timer?: number) => {
      running.delete(timer);
      end(timer);
    };
    Object.assign(globalThis, {
      setInterval: counted(setInterval as unknown as Start, false),
      setTimeout: counted(setTimeout as unknown as Start, true),
      clearInterval: ended(clearInterval),
      clearTimeout: ended(clearTimeout),
      countTimers: () => running.size,
    });
  });

/** Classes, and when one of their objects is still in use. */
const WORKING = {
  connections: ['RTCPeerConnection', 'connectionState !== "closed"'],
  sockets: ['WebSocket', 'readyState < 2'],
  cameras: ['MediaStreamTrack', 'readyState === "live"'],
} as const;

/** Evaluates `what` on the list of objects that are still in use. */
async function ask<T>(session: CDPSession, [type, condition]: readonly [string, string], what: string): Promise<T> {
  const { result: prototype } = await session.send('Runtime.evaluate', { expression: `${type}.prototype` });
  const { objects } = await session.send('Runtime.queryObjects', { prototypeObjectId: prototype.objectId ?? '' });
  // Prototypes of subclasses are among them, which have no state.
  const isOne = `!Object.hasOwn(one, 'constructor') && one.${condition}`;
  const { result } = await session.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration: `function () { return this.filter((one) => ${isOne})${what} }`,
    returnByValue: true,
  });
  return result.value;
}

/** The open cameras and microphones, and the tracks that are received. */
export async function tracksIn(page: Page): Promise<string[]> {
  const session = await page.context().newCDPSession(page);
  const tracks = await ask<string[]>(session, WORKING.cameras, '.map(({ kind, label }) => kind + " " + label)');
  await session.detach();
  return tracks;
}

/** What a page keeps open, after a garbage collection. */
export async function openIn(page: Page): Promise<Open> {
  const session = await page.context().newCDPSession(page);
  await session.send('Runtime.enable');
  await session.send('Runtime.discardConsoleEntries');
  await session.send('HeapProfiler.collectGarbage');
  await session.send('Performance.enable');
  const { metrics } = await session.send('Performance.getMetrics');
  const metric = (name: string) => metrics.find((known) => known.name === name)?.value ?? Number.NaN;

  const open: Open = { timers: await page.evaluate('countTimers()'), listeners: metric('JSEventListeners') };
  for (const [name, kind] of Object.entries(WORKING)) open[name] = await ask<number>(session, kind, '.length');
  open.kilobytes = Math.round(metric('JSHeapUsedSize') / 1024);
  await session.detach();
  return open;
}
