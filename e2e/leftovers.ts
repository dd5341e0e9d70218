import type { CDPSession, Page } from 'playwright-core';

/** What a page keeps open, and the memory it needs, by name. */
export type Open = Record<string, number>;

/** Has a page count its timers from now on: those that run already are nobody's leftovers. */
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

/** By class, when one of its objects still does something. */
const WORKING = {
  connections: ['RTCPeerConnection', 'connectionState !== "closed"'],
  sockets: ['WebSocket', 'readyState < 2'],
  cameras: ['MediaStreamTrack', 'readyState === "live"'],
} as const;

/** `what`: of the list of those that still work. */
async function ask<T>(session: CDPSession, [type, condition]: readonly [string, string], what: string): Promise<T> {
  const { result: prototype } = await session.send('Runtime.evaluate', { expression: `${type}.prototype` });
  const { objects } = await session.send('Runtime.queryObjects', { prototypeObjectId: prototype.objectId ?? '' });
  // The prototype of a narrower class is among them, and has no state.
  const isOne = `!Object.hasOwn(one, 'constructor') && one.${condition}`;
  const { result } = await session.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration: `function () { return this.filter((one) => ${isOne})${what} }`,
    returnByValue: true,
  });
  return result.value;
}

/** Which cameras and microphones are open, and whose sound and picture comes in. */
export async function tracksIn(page: Page): Promise<string[]> {
  const session = await page.context().newCDPSession(page);
  const tracks = await ask<string[]>(session, WORKING.cameras, '.map(({ kind, label }) => kind + " " + label)');
  await session.detach();
  return tracks;
}

/** After all that nobody needs any more has been collected. */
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
