import { setTimeout as wait } from 'node:timers/promises';
import type { Browser, CDPSession, Page } from 'playwright-core';
import { isIn, type Room } from '../../sandbox/world/rooms';
import { drawSeldom, phone, pressBack } from '../browser';
import { drag, tapTwice } from '../finger';
import type { Services } from '../journey';
import { countTimers } from '../leftovers';
import type { Diary } from './diary';
import { look, type Sight, type Spot } from './sight';

/** Errors of the network, also for code, which a browser loads page by page. */
const EXPECTED = /Failed to load|ERR_|Failed to fetch|Loading module|is not valid JSON|网络连接失败|请求超时/;
/** Errors in the app's code. It also logs the failures that were ordered here. */
const OWN = /(Type|Range|Reference)Error|React error/;

/** Lines of the app's log that stay in memory. */
const LOGGED = 1500;

/** A page that doesn't answer for so long counts as hung. */
const HANGS = 60_000;

/** A simulated user with a phone, who performs lines such as `tap "申请相亲"`. */
export class Player {
  page!: Page;
  #debugger!: CDPSession;
  state: 'here' | 'offline' | 'hidden' | 'away' = 'here';
  /** Since when network and window have been undisturbed. */
  calmSince = Date.now();
  /** The rooms that the window was in when it was closed or loaded anew: the server wasn't told. */
  crashedIn: readonly Room[] = [];
  /** The page has stopped answering. */
  isGone = false;
  readonly id: number;
  sight?: Sight;
  /** The times of the last acts, the newest first. */
  acts: readonly number[] = [];
  /** The last lines of the app's log. */
  readonly log: string[] = [];
  /** How often to look for a target. */
  patience = 1;

  constructor(
    readonly services: Services,
    readonly diary: Diary,
    readonly name: string,
    readonly title: string = name,
    /** Has a slow phone, and taps most things twice. */
    readonly isHasty = false,
  ) {
    const { world } = services;
    this.id = (world.named(name) ?? world.register(name)).id; // the nick may change later
  }

  /** The room in which the server has the user. */
  get room() {
    return this.services.world.rooms.with(this.id);
  }
  /** A host can visit another room while the own one waits. Then only the app knows which one is shown. */
  get isInSeveral() {
    return this.#rooms.length > 1;
  }
  get #rooms() {
    return this.services.world.rooms.all().filter((room) => isIn(room, this.id));
  }
  get #address() {
    return `${this.services.address}?${new URLSearchParams({ as: this.name })}`;
  }

  async start(browser: Browser) {
    this.page = await phone(browser, 'about:blank', { isBuilt: true });
    await this.page.context().addInitScript(drawSeldom);
    await this.page.goto(`${this.#address}&lab=home`);
    await this.#attend();
    await this.page.getByText(this.name, { exact: true }).first().tap();
    await this.page.getByRole('tab', { name: '消息' }).or(this.page.getByText('要如何介绍你呢？')).waitFor();
    await countTimers(this.page);
  }

  async #attend() {
    this.page.setDefaultTimeout(15_000);
    this.#listen();
    this.#debugger = await this.page.context().newCDPSession(this.page);
    await this.#debugger.send('Debugger.enable'); // a page that hangs couldn't do it any more
  }

  #listen() {
    const { page, diary } = this;
    page.on('request', (request) => diary.reach(new URL(request.url()).pathname));
    page.on('filechooser', (gallery) => gallery.setFiles('sandbox/photos/fig.jpg').catch(() => {}));
    page.on('pageerror', ({ message, stack }) => {
      if (!EXPECTED.test(message)) diary.find(this, 'uncaught', `${message}\n${stack}`);
    });
    let isCaught = false;
    page.on('console', (message) => {
      const text = message.text();
      diary.reach(text.match(/"position":"([^"]+)"/)?.[1]);
      this.log.push(`${new Date().toISOString().slice(11, 23)} ${text.slice(0, 500)}`);
      if (this.log.length > LOGGED) this.log.shift();
      if (!EXPECTED.test(text)) {
        if (message.type() === 'error' && OWN.test(text)) diary.find(this, 'error', text);
        else if (isCaught) diary.find(this, 'view failed', text); // the line after the one that announces it
      }
      isCaught = text.includes('EXCEPTION CAUGHT');
    });
    page.on('crash', () => diary.find(this, 'crash', 'the page is gone'));
  }

  async do(line: string) {
    this.diary.write(`${this.title} ${line}`);
    this.acts = [Date.now(), ...this.acts.slice(0, 20)];
    const [, verb = '', rest = ''] = line.match(/^(\S+) ?(.*)$/s) ?? [];
    const act = this.#acts[verb];
    if (!act) throw new Error(`Nobody can "${line}"`);
    const hangs = wait(HANGS).then(() => HANGS);
    if ((await Promise.race([act(rest), hangs])) !== HANGS) return;
    const draws = await soon(this.page.evaluate(() => new Promise(requestAnimationFrame)));
    if (draws && (await soon(this.page.mouse.click(1, 1)))) return this.#feelAgain();
    this.diary.find(this, 'hangs', `${line}\n${await this.#code()}`);
    this.isGone = true;
    await this.page.close();
  }

  /** Chromium can stop handling touches in a tab when a frame disappears under a finger. Then another tab is opened. */
  async #feelAgain() {
    if (await soon(this.page.touchscreen.tap(1, 1))) return;
    this.diary.write(`${this.title} takes another tab`);
    const context = this.page.context();
    await this.page.close();
    this.page = await context.newPage();
    await this.#attend();
    await this.#open();
  }

  /** What the page is busy with. */
  async #code() {
    const stack = new Promise<string>((done) =>
      this.#debugger.once('Debugger.paused', ({ callFrames }) =>
        done(callFrames.map(({ functionName, location: at }) => `${functionName} ${at.columnNumber}`).join(' < ')),
      ),
    );
    this.#debugger.send('Debugger.pause').catch(() => {});
    return Promise.race([stack, wait(5000).then(() => 'No code runs.')]);
  }

  readonly #acts: Record<string, (rest: string) => unknown> = {
    tap: (what) => this.#touch(what),
    twice: (what) => this.#tapTwice(what),
    type: (what) => this.#touch(what),
    point: (place) => {
      const [x = 0, y = 0] = place.split(',').map(Number);
      return this.page.touchscreen.tap(x, y);
    },
    swipe: (places) => {
      const [x = 0, y = 0, toX = 0, toY = 0] = places.split(',').map(Number);
      return drag(this.page, [x, y], [toX, toY]);
    },
    back: () => pressBack(this.page),
    reload: () => this.#open(),
    follow: (path) => this.#open(`&link=${encodeURIComponent(`quelvar://com.tesmar.morva/${path}`)}`),
    away: () => {
      this.#change('away');
      return this.page.goto('about:blank');
    },
    return: () => this.#open(),
    hide: () => this.#show('hidden'),
    show: () => this.#show('visible'),
    offline: async () => {
      await this.#databaseIsThere();
      this.#change('offline');
      await this.page.context().setOffline(true);
      // Chromium lets open sockets live.
      for (const at of ['im', 'stream', 'conn'])
        this.services.world.faults.order({ at, action: 'cut', user: String(this.id) });
    },
    online: () => {
      this.#change('here');
      return this.page.context().setOffline(false);
    },
    fail: (fault) => this.services.world.faults.order(JSON.parse(fault)),
    wait: (seconds) => wait(Number(seconds) * 1000),
    tell: () => this.#tell(),
  };

  #change(state: Player['state']) {
    if (['away', 'here'].includes(state) && this.state !== 'offline') this.crashedIn = this.#rooms;
    this.state = state;
    this.calmSince = Date.now();
  }

  async #open(more = '') {
    this.#change('here');
    await this.page.context().setOffline(false); // the app comes over the network here
    await this.page.goto(this.#address + more);
    await countTimers(this.page);
  }

  /** Waits until the browser has loaded the database: offline it would never come. On phones it is part of the app. */
  async #databaseIsThere() {
    const isLoaded = () => performance.getEntriesByType('resource').some(({ name }) => name.endsWith('.wasm'));
    for (let tries = 0; tries < 20; tries++) {
      const engines = this.page.workers().map((worker) => worker.evaluate(isLoaded).catch(() => false));
      if ((await Promise.all(engines)).includes(true)) return;
      await wait(250);
    }
  }

  #show(visibility: 'hidden' | 'visible') {
    this.#change(visibility === 'hidden' ? 'hidden' : 'here');
    return this.page.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, visibility);
  }

  /** `"label" @x,y words`: the nearest of that name. If no label is equal, it may contain the text. */
  async #touch(what: string, again?: number) {
    const [, label = '', x, y, words] = what.match(/^"(.*?)"(?: @(\d+),(\d+))?(?: (.*))?$/s) ?? [];
    const distance = (spot: Spot) => (x ? Math.hypot(spot.x - Number(x), spot.y - Number(y)) : 0);
    for (let tries = 0; tries < this.patience; tries++) {
      if (tries) await wait(250);
      const { spots } = await this.page.evaluate(look);
      const exact = spots.filter((one) => one.label === label);
      const fits = exact.length ? exact : spots.filter((one) => one.label.includes(label));
      const [spot] = fits.sort((a, b) => distance(a) - distance(b));
      if (!spot) continue;
      if (again) await tapTwice(this.page, [spot.x, spot.y], again);
      else await this.page.touchscreen.tap(spot.x, spot.y);
      if (words) await this.page.keyboard.type(words);
      return;
    }
    throw new Error(`${this.title} finds no "${label}"`);
  }

  /** `700 "label"`: taps twice, 700 ms apart, on a slowed phone. */
  async #tapTwice(what: string) {
    const [ms = ''] = what.split(' ', 1);
    const slow = (rate: number) => this.#debugger.send('Emulation.setCPUThrottlingRate', { rate });
    await slow(6);
    await this.#touch(what.slice(ms.length + 1), Number(ms)).finally(() => wait(800).then(() => slow(1)));
  }

  async #tell() {
    const { words, audience } = await this.page.evaluate(look);
    const { people, money } = this.services.world;
    const { room } = this;
    const nicks = (uids: Iterable<number> = []) => [...uids].map((uid) => people.get(uid)?.nick).join(' ');
    console.log(`${this.title} (${money.of(this.id, 'diamond').num} diamonds, ${audience} users) sees ${words}`);
    console.log(
      `  The server: ${room?.name}; on the mic ${nicks(room?.seats.values())}; audience ${nicks(room?.audience)}`,
    );
  }
}

const soon = (what: Promise<unknown>) =>
  Promise.race([
    what.then(
      () => true,
      () => false,
    ),
    wait(10_000).then(() => false),
  ]);
