import { type Browser, chromium, type Locator, type Page } from 'playwright-core';
import { findBrowser } from '../scripts/browser.mjs';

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

export const launch = (): Promise<Browser> => chromium.launch({ executablePath: findBrowser(), args: ARGS });

/**
 * Opens a window of a phone's size in Hangzhou, with all permissions. `isBuilt`: the page comes from an exported app,
 * not from a development server.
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
  // The app can't close its tab, as in a real browser.
  await context.addInitScript('window.close = () => {}');
  const page = await context.newPage();
  page.setDefaultTimeout(60_000);
  tapCalmly(page);
  await page.addLocatorHandler(page.getByText('朋友都在这里'), closeGuide);
  await page.goto(address);
  return page;
}

/** A guide that the app shows once on each phone. */
const closeGuide = (guide: Locator) => guide.page().getByLabel('关闭', { exact: true }).last().tap();

/** Accepts the hosts' agreement and closes their guide, which come once. */
export async function guideHost(host: Page) {
  await host.addLocatorHandler(host.getByText('同意并继续', { exact: true }), (agree) => agree.tap());
  await host.addLocatorHandler(host.getByLabel('下滑查看奖励中心列表'), (hint) => hint.tap());
}

/** In milliseconds: the app takes two taps within 300 for one. */
export const BETWEEN_TAPS = 350;
const lastTaps = new WeakMap<Page, number>();
let isCalm = false;

/** Lets some time pass between two taps on one phone. */
function tapCalmly(anyPage: Page) {
  if (isCalm) return;
  isCalm = true;
  const locators: Locator = Object.getPrototypeOf(anyPage.locator('html'));
  const { tap } = locators;
  locators.tap = async function (options) {
    const page = this.page();
    await page.waitForTimeout(Math.max(0, (lastTaps.get(page) ?? 0) + BETWEEN_TAPS - Date.now()));
    await tap.call(this, options);
    lastTaps.set(page, Date.now());
  };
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

/** In the page, before it loads. Draws 20 frames a second, to spare the machine. */
export function drawSeldom() {
  const beat = 50;
  const draw = (work: FrameRequestCallback) =>
    setTimeout(() => work(performance.now()), beat - (performance.now() % beat));
  Object.assign(globalThis, { requestAnimationFrame: draw, cancelAnimationFrame: clearTimeout });
}
