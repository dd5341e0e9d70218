import { resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { Route } from 'playwright-core';
import { fillStage } from '../sandbox/stage';
import { auctionOf } from '../sandbox/world/auctions';
import { drawSeldom, launch, phone } from './browser';
import { tapTwice } from './finger';
import { look } from './monkey/sight';
import { ownServices } from './services';

/**
 * Opens pages and rooms and taps their buttons while requests fail or are slow. Reports what the app shows then
 * although it can't know it, and what is still missing some seconds after requests work again.
 *
 *   npm run silence -- [TROUBLE] [PERSON …] [SIGHT …]     such as: slow 苏念 LIVE '/im_screen > 礼物'
 *                                                         requests work up to >>: '/im_screen > 视频通话 > 12s >> 挂断'
 *                                                         each button there: 'LIVE > *'
 * Without sights it takes hours.
 *
 *   says     shown only during the trouble, such as 0, "暂无" or a switch that is off. Error texts are left out
 *   lacks    missing afterwards, though it is always there otherwise
 *   keeps    still there afterwards, though it never is otherwise
 *   pays     more diamonds than the same tap costs without trouble, as a waiting user taps again
 *   waits    (slow) buttons that show nothing a second after the tap, though they do otherwise
 *
 * Some finds are harmless changes: check each. On a busy machine much comes late.
 */
const TROUBLES: Record<string, (request: Route) => Promise<unknown>> = {
  lost: (request) => request.abort(),
  /** The server handles the request, but its answer is lost. */
  done: (request) => request.fetch().then(() => request.abort()),
  slow: (request) => wait(4000).then(() => request.continue()),
  /** Requests work, but each tap comes twice. */
  twice: (request) => request.continue(),
};
/** Milliseconds between the two taps. */
const IMPATIENCE = 400;
/** The last is a new user without a portrait. */
const PEOPLE = ['陈默', '苏念', '红娘晓月', '路人'];
/** Tabs of the home page, opened by a start of the app. */
const TABS = ['暖柚', '消息', '关注', '我的'];
const ROOMS = ['LIVE', 'SEVENFRIEND', 'VOICE', 'ANGEL', 'ROOMPLAY', 'PRIVATE', 'PRIVATEVOICE', 'ROOMCHAT'];
/** Each button there, once of each name. */
const ALL = / >>? \*$/;
const BUSY = [...ROOMS, 'card', '/im_screen', '/corner_screen', '/user_data_page', '我的'].map(
  (place) => `${place} > *`,
);

const HONEST = /没有加载出来|没有更新|重试|服务器有点忙|网络|…/;
/** Requests that always work: without them no room opens. */
const ENTRY = /room\/(base_info|join_room)/;

const asked = process.argv.slice(2);
const trouble = asked.find((word) => word in TROUBLES) ?? 'lost';
const people = PEOPLE.filter((name) => asked.includes(name));
const wanted = asked.filter((word) => word !== trouble && !people.includes(word));

const browser = await launch();

async function visit(name: string) {
  const { address, world } = await ownServices({ port: 0, pages: resolve('node_modules/.cache/silence/app') });
  const home = `${address}?as=${name}`;
  const { id } = world.named(name) ?? Object.assign(world.settle(name), { portrait: '', default_portrait: 1 });
  fillStage(world);
  for (const room of world.rooms.all('ROOMPLAY')) Object.assign(auctionOf(room), { notice: '', noticeTitle: '' }); // covers it
  for (const friend of ['陈默', '苏念'].map((nick) => world.named(nick))) {
    if (!friend || friend.id === id) continue;
    world.rooms.leave(friend.id);
    world.follows.set(id, friend.id); // so that they can call each other
    world.follows.set(friend.id, id);
    for (const uid of [id, friend.id]) Object.assign(world.people.get(uid) ?? {}, { user_flag: 4 });
  }
  const balance = () => world.money.of(id, 'diamond').num;
  const page = await phone(browser, 'about:blank', { isBuilt: true });
  await page.addInitScript(drawSeldom);
  let isTroubled = false;
  /** Buttons of the last sight that showed nothing for a second after the tap. */
  let dead: string[] = [];
  await page.route(/\/(api|upload)\//, (request) =>
    isTroubled && !ENTRY.test(request.request().url())
      ? TROUBLES[trouble]?.(request).catch(() => {}) // its page has gone
      : request.continue(),
  );
  await begin();
  const names = await page.evaluate<string[]>('lab.names');
  const sights = wanted.length
    ? [...wanted]
    : [...TABS, ...ROOMS, 'card', ...names, ...BUSY, '/im_screen > 礼物 > 背包', '/im_screen > 视频通话 > 12s >> *'];
  const tried = new Set<string>();
  for (const sight of sights) {
    const visited = ALL.test(sight) ? findButtons(sight) : compare(sight);
    await visited.catch((error) => console.log(`\n${name}, ${sight}: ${String(error).split('\n', 1)}`));
  }

  async function findButtons(sight: string) {
    await see(sight.replace(ALL, ''));
    const { spots } = await page.evaluate(look);
    const labels = spots.map(({ label }) => label).filter((label) => !label.startsWith('<') && !tried.has(label));
    for (const label of labels) sights.push(sight.slice(0, -1) + label);
    for (const label of labels) tried.add(label);
  }

  async function begin() {
    await page.goto(`${home}&lab=pages`);
    await page.waitForFunction('globalThis.lab');
    await page.evaluate('lab.load()'); // on phones the code is part of the app
  }

  async function open(place: string) {
    if (TABS.includes(place)) {
      await page.goto(home);
      return page.getByRole('tab', { name: place }).tap();
    }
    const room = world.rooms.all().find(({ kind }) => kind === place);
    const about = room && { room_id: room.id, live_id: room.liveId, room_type: room.kind };
    await page.evaluate('lab.close()');
    await page.waitForTimeout(1000); // leaving a room takes a moment
    await page.evaluate(`lab.show(${JSON.stringify(place)}, ${JSON.stringify(about)})`);
  }

  async function tap(label: string) {
    if (/^\d+s$/.test(label)) return page.waitForTimeout(Number.parseInt(label, 10) * 1000);
    const find = async () => (await page.evaluate(look)).spots.find((one) => one.label === label);
    const spot = await find();
    if (!spot) throw `there is no "${label}", but ${(await page.evaluate(look)).words}`;
    if (isTroubled && trouble === 'twice') {
      await tapTwice(page, [spot.x, spot.y], IMPATIENCE);
      return rest();
    }
    const before = await page.evaluate(glance);
    await page.touchscreen.tap(spot.x, spot.y);
    await page.waitForTimeout(1000);
    if ((await page.evaluate(glance)) === before) dead.push(label);
    const still = isTroubled && (await find());
    if (still && still.x === spot.x && still.y === spot.y) await page.touchscreen.tap(spot.x, spot.y);
    await rest();
  }

  /** Waits until the page doesn't change any more. */
  async function rest() {
    for (let last = '', now = '…', looks = 0; now !== last && looks < 8; looks++) {
      await page.waitForTimeout(1000);
      [last, now] = [now, String(await page.evaluate(read))];
    }
  }

  /** Opens a sight and returns its texts. Trouble begins only with the last button. */
  async function see(sight: string, inTrouble = false) {
    const [way = '', last] = sight.split(sight.includes(' >> ') ? ' >> ' : / > (.*)/);
    const [place = '', ...taps] = way.split(' > ');
    isTroubled = false;
    if (!TABS.includes(place) && !(await page.evaluate('!!globalThis.lab'))) await begin();
    isTroubled = inTrouble && !last;
    await open(place).then(rest);
    for (const label of taps) await tap(label);
    isTroubled = inTrouble;
    dead = [];
    for (const label of last?.split(' > ') ?? []) await tap(label);
    return page.evaluate(read);
  }

  async function compare(sight: string) {
    const before = balance();

    const troubled = await see(sight, true);
    const waiting = trouble === 'slow' ? dead : [];
    isTroubled = false;
    await page.evaluate(() => void dispatchEvent(new Event('online')));
    await page.waitForTimeout(3000);
    await rest();
    const after = await page.evaluate(read);
    const spent = before - balance();
    const usual = [await see(sight), await see(sight)] as const;
    const price = (before - spent - balance()) / 2;
    const always = usual[0].filter((line) => usual[1].includes(line));

    const finds = {
      says: troubled.filter((line) => !usual.flat().includes(line) && !HONEST.test(line)),
      lacks: always.filter((line) => !after.includes(line)),
      keeps: after.filter((line) => !usual.flat().includes(line)),
      pays: spent > price ? [`${spent} for ${price}`] : [],
      waits: waiting.filter((label) => !dead.includes(label)),
    };
    const told = Object.entries(finds).filter(([, lines]) => lines.length);
    if (told.length)
      console.log(
        [`\n${name}, ${sight}`, ...told.map(([kind, lines]) => `  ${kind}: ${lines.join(' | ')}`)].join('\n'),
      );
  }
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

/** In the page: words, pictures and signs, without what counts by itself or is covered by another page. */
function glance(): string {
  const drawn = [...document.querySelectorAll('img, [role]')].filter((element) =>
    element.checkVisibility({ visibilityProperty: true }),
  );
  const told = ['role', 'aria-label', 'aria-checked', 'aria-selected', 'src'];
  const signs = drawn.flatMap((element) => told.map((name) => element.getAttribute(name)));
  // biome-ignore lint/performance/useDomNodeTextContent: only what is drawn can be read
  return [document.body.innerText, ...signs].join().replace(/\d/g, '');
}

await Promise.all((people.length ? people : PEOPLE).map(visit));
await browser.close();
process.exit();
