import { existsSync } from 'node:fs';
import { type Browser, chromium, type Locator, type Page } from 'playwright-core';

const CHROMIUM = ['/usr/bin/chromium', '/usr/bin/chromium-browser', '/usr/bin/google-chrome'];
const ARGS = [
  '--disable-gpu', // a pretended one takes more time than none
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
  '--autoplay-policy=no-user-gesture-required',
  '--allow-loopback-in-peer-connection',
  '--disable-quic',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-background-timer-throttling',
  '--disable-renderer-backgrounding',
];

export function launch(): Promise<Browser> {
  const executablePath = process.env.CHROMIUM ?? CHROMIUM.find(existsSync);
  return chromium.launch({ executablePath, args: ARGS });
}

/**
 * A window of a phone's size in the hands of somebody in Hangzhou, who allows everything. `isBuilt`: the page comes from
 * no development server.
 */
export async function phone(browser: Browser, address: string, { isBuilt = false } = {}): Promise<Page> {
  const context = await browser.newContext({
    viewport: { width: 375, height: 812 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    geolocation: { latitude: 30.2741, longitude: 120.1551, accuracy: 20 },
    permissions: ['geolocation', 'notifications', 'clipboard-read', 'clipboard-write', 'camera', 'microphone'],
  });
  // A development server would change the page in the middle of a journey. All sockets are slower by this.
  if (!isBuilt) await context.routeWebSocket(/\/(hot|message)(\?|$)/, () => {});
  // As in a tab that its user has opened: the app can't close it.
  await context.addInitScript('window.close = () => {}');
  if (!isTimed) await context.addInitScript(tellTimes);
  const page = await context.newPage();
  page.setDefaultTimeout(60_000);
  tapAsPeopleDo(page);
  await page.addLocatorHandler(page.getByText('朋友都在这里'), closeGuide);
  await page.goto(address);
  return page;
}

/** On each phone the app shows once where one's friends are. */
const closeGuide = (guide: Locator) => guide.page().getByLabel('关闭', { exact: true }).last().tap();

/** Agrees to what a host has to agree to once, and closes what is shown to her once. */
export async function guideHost(host: Page) {
  await host.addLocatorHandler(host.getByText('同意并继续', { exact: true }), (agree) => agree.tap());
  await host.addLocatorHandler(host.getByLabel('下滑查看奖励中心列表'), (hint) => hint.tap());
}

/** The app takes two taps within 300 ms for one. */
const BETWEEN_TAPS = 350;
/** Whatever has come up where one tapped last takes no tap so soon. */
const SEEN = 800;
/** People see a button before they tap it. Journeys don't wait for that: they say that it took so long. */
const LOOKS = 600;
let isTimed = false;
/** Whoever measures from a tap needs its own time: from now on all do wait. */
export const waitBeforeTaps = () => {
  isTimed = true;
};
const taps = new WeakMap<Page, { at: number; x: number; y: number; on: string }>();
let isCalm = false;

/** Lets some time pass between two taps on one phone. */
function tapAsPeopleDo(page: Page) {
  if (isCalm) return;
  isCalm = true;
  const locators: Locator = Object.getPrototypeOf(page.locator('html'));
  const { tap } = locators;
  locators.tap = async function (options) {
    if (options?.trial) return tap.call(this, options);
    const phone = this.page();
    const last = taps.get(phone) ?? { at: 0, x: 0, y: 0, on: '' };
    await phone.waitForTimeout(Math.max(0, last.at + BETWEEN_TAPS - Date.now()));
    const isOneOfMany = last.on === String(this) && Date.now() - last.at < 1000;
    if (!options?.force) await tap.call(this, { ...options, trial: true }); // until it has come to its place
    const [x, y] = await pointOf(this, options?.position);
    if (!isOneOfMany && Math.hypot(x - last.x, y - last.y) < 30) await phone.waitForTimeout(SEEN);
    if (isTimed) await phone.waitForTimeout(LOOKS);
    else await phone.evaluate(look, LOOKS);
    await tap.call(this, options);
    taps.set(phone, { at: Date.now(), x, y, on: String(this) });
  };
}

declare global {
  /** In milliseconds: so much later than it comes the next tap says that it has come. */
  var looked: number;
}

const look = (ms: number) => {
  globalThis.looked = ms;
};

/** In the page, before it loads. */
function tellTimes() {
  const time = Object.getOwnPropertyDescriptor(Event.prototype, 'timeStamp');
  const forget = () => {
    globalThis.looked = 0;
  };
  forget();
  addEventListener('click', () => setTimeout(forget), true);
  Object.defineProperty(Event.prototype, 'timeStamp', {
    get(this: Event) {
      return time?.get?.call(this) + globalThis.looked;
    },
  });
}

/** Where a finger hits it: in the middle of what is in sight of it. */
async function pointOf(button: Locator, at?: { x: number; y: number }): Promise<[x: number, y: number]> {
  const { x, y, width, height } = (await button.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  if (at) return [x + at.x, y + at.y];
  const glass = button.page().viewportSize() ?? { width: 375, height: 812 };
  const middle = (from: number, length: number, whole: number) =>
    (Math.max(0, from) + Math.min(whole, from + length)) / 2;
  return [middle(x, width, glass.width), middle(y, height, glass.height)];
}

/** The phone's back key. It reaches the app, whatever web page has the focus. */
export async function pressBack(page: Page) {
  const isInFrame = await page.evaluate(
    () =>
      !!document.activeElement?.matches('iframe') &&
      window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' })),
  );
  if (!isInFrame) await page.keyboard.press('Escape');
}

/** In the page, before it loads. It leaves the machine to others: 20 pictures a second are enough to look at. */
export function drawSeldom() {
  const beat = 50;
  const draw = (work: FrameRequestCallback) =>
    setTimeout(() => work(performance.now()), beat - (performance.now() % beat));
  Object.assign(globalThis, { requestAnimationFrame: draw, cancelAnimationFrame: clearTimeout });
}
