import type { CDPSession, Locator, Page } from 'playwright-core';

type Point = readonly [x: number, y: number];
const sessions = new WeakMap<Page, Promise<CDPSession>>();

interface Way {
  ms?: number;
  /** How long the finger rests at the end, or what it waits for. Without a pause, a list flies on. */
  pause?: number | (() => Promise<void>);
}

/** Sends touch events to a page. `timestamp`: in seconds, as a busy machine handles them late. */
async function glass(page: Page) {
  const known = sessions.get(page) ?? page.context().newCDPSession(page);
  sessions.set(page, known);
  const session = await known;
  return (kind: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: { x: number; y: number }[], timestamp?: number) =>
    session.send('Input.dispatchTouchEvent', { type: kind, touchPoints, timestamp });
}

/** Taps with the time stamp `at`. */
async function tapAt(page: Page, [x, y]: Point, at: number) {
  const touch = await glass(page);
  await touch('touchStart', [{ x, y }], at / 1000);
  await touch('touchEnd', [], (at + 50) / 1000);
}

/** Taps twice, the second time `ms` milliseconds later and at `next`. */
export async function tapTwice(page: Page, point: Point, ms: number, next = point) {
  const begin = Date.now();
  await tapAt(page, point, begin);
  await page.waitForTimeout(Math.max(0, begin + ms - Date.now()));
  await tapAt(page, next, begin + ms);
}

/** Draws a finger over the glass. */
export async function drag(page: Page, from: Point, to: Point, { ms = 200, pause = 0 }: Way = {}) {
  const touch = await glass(page);
  const steps = Math.ceil(ms / 16);
  await touch('touchStart', [{ x: from[0], y: from[1] }]);
  for (let step = 1; step <= steps; step++) {
    const along = (axis: 0 | 1) => from[axis] + ((to[axis] - from[axis]) * step) / steps;
    await touch('touchMove', [{ x: along(0), y: along(1) }]);
    await page.waitForTimeout(ms / steps);
  }
  await (typeof pause === 'number' ? page.waitForTimeout(pause) : pause());
  await touch('touchEnd', []);
}

/** Touches a field and types in place of what stood there: the field has to keep the focus. Long texts are pasted. */
export async function type(field: Locator, words: string) {
  const { keyboard } = field.page();
  await field.tap();
  await keyboard.press('ControlOrMeta+A');
  await (words.length > 30 ? keyboard.insertText(words) : keyboard.type(words));
}
