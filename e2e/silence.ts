import { resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { launch, phone } from './browser';
import { ownServices } from './services';

/**
 * Opens pages while all answers get lost, and tells what they claim that isn't known, and what is still missing some
 * seconds after the network is back. `npm run silence -- [PAGE …]`
 *
 *   says     only then: a 0, "暂无", a switch that is off. What says that it isn't known is left out
 *   lacks    afterwards, though it always stands there
 *   keeps    afterwards, though it never stands there
 *
 * Some of it changes by itself: whoever reads it decides.
 */
const wanted = process.argv.slice(2);
const WINDOWS = 4;

/** Of the home page, after a start without answers. */
const TABS = ['暖柚', '消息', '关注', '我的'];
const GIFTS = 'gifts';

const HONEST = /没有加载出来|没有更新|重试|服务器有点忙|网络|…/;

const browser = await launch();
let sights: string[] | undefined;

async function look() {
  const { address } = await ownServices({ port: 0, pages: resolve('node_modules/.cache/silence/app') });
  const page = await phone(browser, 'about:blank', { isBuilt: true });
  await begin(page, address);
  sights ??= [...TABS, GIFTS, 'card', ...(await page.evaluate<string[]>('lab.names'))].filter(
    (sight) => !wanted.length || wanted.includes(sight),
  );
  for (let sight = sights.shift(); sight; sight = sights.shift())
    await compare(page, address, sight).catch((error) => console.log(`\n${sight}: ${String(error).split('\n', 1)}`));
}

async function begin(page: Page, address: string) {
  await page.goto(`${address}?lab=pages`);
  await page.waitForFunction('globalThis.lab');
  await page.evaluate('lab.load()'); // on a phone it comes with the app
}

async function open(page: Page, address: string, sight: string) {
  if (TABS.includes(sight)) {
    await page.goto(address);
    return page.getByRole('tab', { name: sight }).tap();
  }
  await page.evaluate(`lab.close(), lab.show(${JSON.stringify(sight === GIFTS ? '/im_screen' : sight)})`);
  if (sight !== GIFTS) return;
  await page.getByLabel('礼物', { exact: true }).last().tap();
  await page.getByRole('tab', { name: '背包' }).tap();
}

async function compare(page: Page, address: string, sight: string) {
  const see = async () => {
    await open(page, address, sight);
    await page.waitForTimeout(2000);
    return page.evaluate(read);
  };
  if (!TABS.includes(sight) && !(await page.evaluate('!!globalThis.lab'))) await begin(page, address);

  await page.route('**/api/**', (request) => request.abort());
  const silent = await see();
  await page.unroute('**/api/**');
  await page.evaluate(() => void dispatchEvent(new Event('online')));
  await page.waitForTimeout(4000);
  const after = await page.evaluate(read);
  const usual = [await see(), await see()] as const;
  const always = usual[0].filter((line) => usual[1].includes(line));

  const finds = {
    says: silent.filter((line) => !usual.flat().includes(line) && !HONEST.test(line)),
    lacks: always.filter((line) => !after.includes(line)),
    keeps: after.filter((line) => !usual.flat().includes(line)),
  };
  const told = Object.entries(finds).filter(([, lines]) => lines.length);
  if (told.length)
    console.log([`\n${sight}`, ...told.map(([kind, lines]) => `  ${kind}: ${lines.join(' | ')}`)].join('\n'));
}

/** In the page: all that can be read, and how its switches stand. */
function read(): string[] {
  const lines = new Set<string>();
  for (const element of document.querySelectorAll<HTMLElement>('body *')) {
    const { left, right, width, height } = element.getBoundingClientRect();
    if (!width || !height || left >= innerWidth || right <= 0 || !element.checkVisibility({ visibilityProperty: true }))
      continue;
    const own = [...element.childNodes].flatMap((node) => (node instanceof Text ? node.data : []));
    lines.add(own.join('').trim().slice(0, 40));
    if (element instanceof HTMLInputElement)
      lines.add(element.type === 'checkbox' ? `${element.ariaLabel}: ${element.checked}` : element.value);
  }
  lines.delete('');
  return [...lines];
}

await Promise.all(Array.from({ length: WINDOWS }, look));
await browser.close();
process.exit();
