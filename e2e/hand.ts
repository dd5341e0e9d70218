import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { rmSync } from 'node:fs';
import { createServer } from 'node:http';
import { resolve } from 'node:path';
import { text as read } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import type { Locator, Page } from 'playwright-core';
import { drawSeldom, launch, phone, pressBack } from './browser';
import { drag, tapTwice, type } from './finger';

/**
 * Hands for a shell: `node scripts/hand.mjs PORT …`, with a bundler at BUNDLER (8081), or the exported app in PAGES.
 *
 *   up | down                  the stand-in servers at PORT, and a browser
 *   renew                      restarts the servers with their present sources, and without what they knew
 *   open NAME [os=ios] [lab=home] [320x568]   a window in which this user is logged in
 *   NAME tap WORDS             what shows or is labelled so; `WORDS#2` the second from above
 *   NAME twice MS WORDS        once more in the same place, so many milliseconds later
 *   NAME astray MS X Y WORDS   the same, but the second time there
 *   NAME at X Y                a tap on the glass
 *   NAME hold WORDS            for a second
 *   NAME type FIELD WORDS      FIELD by its label, its placeholder or what stands in it
 *   NAME choose WORDS FILE     a tap that opens the gallery, and what is chosen there
 *   NAME drag X Y X2 Y2 [MS]
 *   NAME see                   all words, labels and fields in sight, with their places
 *   NAME shot FILE.png
 *   NAME wait WORDS|MS
 *   NAME slow 6                a phone that takes six times as long for all it does
 *   NAME back                  the phone's back key
 *   NAME go PATH               another address: `?lab=gallery`
 *   NAME js CODE
 *   NAME errors                what the console said since one last asked
 *   NAME close
 *   lever NAME [JSON]          of the stand-in servers: /sandbox/NAME
 *   do 'COMMAND …' 'COMMAND …'  one after the other, up to the first that fails
 *   windows
 *
 * A window that isn't used for some minutes closes: live video keeps a machine busy.
 */
const { PORT = '', BUNDLER = '', SOCKET = '' } = process.env;
const IDLE = 180_000;
const PATIENCE = 12_000;

interface Window {
  page: Page;
  errors: string[];
  touched: number;
}

const address = `http://localhost:${PORT}/`;
const browser = await launch();
let servers = await serve();

async function serve() {
  const file = `node_modules/.cache/node/main-${PORT}.mjs`;
  const env = { ...process.env, BUNDLER };
  const started = spawn(process.execPath, ['--enable-source-maps', file], { stdio: 'inherit', env });
  while (!(await fetch(address).catch(() => undefined))) {
    if (started.exitCode !== null) throw Error('The stand-in servers have ended');
    await wait(200);
  }
  return started;
}
const windows = new Map<string, Window>();

/** Finds by text, label, placeholder or test id. Of several the last, which lies on top. */
function find(page: Page, words: string): Locator {
  const [, name = words, place] = /^(.*?)#(\d+)$/.exec(words) ?? [];
  const exact = { exact: true };
  const found = page
    .getByText(name, exact)
    .or(page.getByLabel(name, exact))
    .or(page.getByPlaceholder(name, exact))
    .or(page.getByTestId(name))
    .and(page.locator(':not([aria-hidden="true"] *)')) // hidden pages
    .filter({ visible: true });
  return place ? found.nth(Number(place) - 1) : found.last();
}

async function middle(page: Page, words: string[]) {
  const found = find(page, words.join(' '));
  await found.scrollIntoViewIfNeeded();
  const box = await found.boundingBox();
  if (!box) throw Error('It is not in sight');
  return [box.x + box.width / 2, box.y + box.height / 2] as const;
}

async function open(name: string, options: string[]) {
  await windows.get(name)?.page.context().close();
  const [, width, height] = options.map((option) => /^(\d+)x(\d+)$/.exec(option)).find(Boolean) ?? [];
  const query = new URLSearchParams(options.filter((option) => option.includes('=')).join('&'));
  const isAtHome = !query.has('lab');
  if (isAtHome) query.set('lab', 'home');
  query.set('as', name);
  const page = await phone(browser, 'about:blank');
  await page.addInitScript(drawSeldom);
  page.setDefaultTimeout(PATIENCE);
  const window: Window = { page, errors: [], touched: Date.now() };
  windows.set(name, window);
  page.on('pageerror', (error) => window.errors.push(String(error.stack ?? error)));
  page.on('console', (line) => {
    if (line.type() === 'error' || line.type() === 'warning') window.errors.push(line.text().slice(0, 600));
  });
  if (width) await page.setViewportSize({ width: Number(width), height: Number(height) });
  await page.goto(`${address}?${query}`, { timeout: 120_000 });
  if (!isAtHome) return 'open';
  await find(page, name).tap({ timeout: 120_000 });
  const home = page.getByRole('tab').first();
  await home.waitFor({ timeout: 60_000 });
  // Starts the app again without the lab page.
  query.delete('lab');
  await page.goto(`${address}?${query}`);
  await home.waitFor({ timeout: 60_000 });
  return 'at home';
}

/** Runs in the page: lists all that can be read or touched, from top to bottom. */
function inSight() {
  const lines = new Map<string, number>();
  for (const element of document.querySelectorAll<HTMLElement>('body *')) {
    const own = [...element.childNodes].filter((node) => node.nodeType === 3).map((node) => node.textContent);
    const field = element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement ? element : undefined;
    const label = element.getAttribute('aria-label');
    const words = field ? `[${field.placeholder}] ${field.value}` : own.join('').trim();
    if (!words && !label) continue;
    const { x, y, width, height } = element.getBoundingClientRect();
    const [middleX, middleY] = [x + width / 2, y + height / 2];
    const top = document.elementFromPoint(middleX, middleY);
    if (!width || !top || !(element.contains(top) || top.contains(element))) continue;
    const said = [words, label && label !== words && `(${label})`].filter(Boolean).join(' ');
    lines.set(`${Math.round(middleX)},${Math.round(middleY)}  ${said.slice(0, 120)}`, middleY);
  }
  return [...lines]
    .sort((one, other) => one[1] - other[1])
    .map(([line]) => line)
    .join('\n');
}

const acts: Record<string, (page: Page, words: string[], folder: string) => Promise<unknown>> = {
  tap: async (page, words) => page.touchscreen.tap(...(await middle(page, words))),
  at: (page, [x, y]) => page.touchscreen.tap(Number(x), Number(y)),
  async twice(page, [ms, ...words]) {
    await tapTwice(page, await middle(page, words), Number(ms));
  },
  async astray(page, [ms, x, y, ...words]) {
    await tapTwice(page, await middle(page, words), Number(ms), [Number(x), Number(y)]);
  },
  async hold(page, words) {
    const place = await middle(page, words);
    await drag(page, place, place, { pause: 1000 });
  },
  type: (page, [field = '', ...words]) => type(find(page, field), words.join(' ')),
  async choose(page, words, folder) {
    const tap = find(page, words.slice(0, -1).join(' ')).tap();
    const [gallery] = await Promise.all([page.waitForEvent('filechooser'), tap]);
    await gallery.setFiles(resolve(folder, words.at(-1) ?? ''));
  },
  drag: (page, words) => {
    const [x = 0, y = 0, x2 = 0, y2 = 0, ms = 200] = words.map(Number);
    return drag(page, [x, y], [x2, y2], { ms });
  },
  see: (page) => page.evaluate(inSight),
  async shot(page, [file = 'shot.png'], folder) {
    await page.screenshot({ path: resolve(folder, file), scale: 'css' });
    return resolve(folder, file);
  },
  wait: (page, words) =>
    words.length === 1 && Number(words[0])
      ? page.waitForTimeout(Number(words[0]))
      : find(page, words.join(' ')).waitFor({ timeout: 30_000 }),
  async slow(page, [rate]) {
    const session = await page.context().newCDPSession(page); // it lasts as long as the session
    await session.send('Emulation.setCPUThrottlingRate', { rate: Number(rate) });
  },
  back: pressBack,
  go: async (page, [path = '']) => void (await page.goto(address + path)),
  js: async (page, words) => JSON.stringify(await page.evaluate(words.join(' ')), null, 1),
};

/** `words` as a shell would part them. */
const part = (line: string) => [...line.matchAll(/'([^']*)'|"([^"]*)"|(\S+)/g)].map(([, a, b, c]) => a ?? b ?? c ?? '');

async function obey([first = '', ...rest]: string[], folder: string): Promise<unknown> {
  if (first === 'windows') return [...windows.keys()].join(' ') || 'no window is open';
  if (first === 'open') return open(rest[0] ?? '', rest.slice(1));
  if (first === 'lever') {
    const answer = await fetch(`${address}sandbox/${rest[0]}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: rest[1] ?? '{}',
    });
    return `${answer.status} ${await answer.text()}`;
  }
  if (first === 'do') {
    const answers = [];
    for (const line of rest) answers.push(await obey(part(line), folder));
    return answers.filter(Boolean).join('\n');
  }
  if (first === 'renew') {
    const ended = once(servers, 'exit');
    servers.kill();
    await ended;
    servers = await serve();
    return;
  }
  const window = windows.get(first);
  if (!window) throw Error(`No window is open as ${first}`);
  window.touched = Date.now();
  const [name = '', ...words] = rest;
  if (name === 'errors') return window.errors.splice(0).join('\n') || 'none';
  if (name === 'close') {
    windows.delete(first);
    return window.page.context().close();
  }
  const act = acts[name];
  if (!act) throw Error(`There is no "${name}"`);
  return act(window.page, words, folder).finally(() => (window.touched = Date.now()));
}

setInterval(() => {
  for (const [name, { page, touched }] of windows) {
    if (Date.now() - touched < IDLE) continue;
    windows.delete(name);
    void page.context().close();
  }
}, 10_000);

async function end() {
  rmSync(SOCKET, { force: true });
  servers.kill();
  await browser.close();
  process.exit();
}
process.on('SIGTERM', end);

rmSync(SOCKET, { force: true });
createServer(async (request, response) => {
  const { words, folder } = JSON.parse(await read(request));
  if (words[0] === 'down') {
    response.end('down\n');
    return end();
  }
  try {
    const said = await obey(words, folder);
    response.end(`${said ?? 'done'}\n`);
  } catch (error) {
    response.statusCode = 500;
    response.end(`${String(error).split('\n').slice(0, 12).join('\n').slice(0, 1500)}\n`);
  }
}).listen(SOCKET);
