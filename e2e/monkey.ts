import { existsSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { startServices } from '../sandbox/services';
import { fillStage } from '../sandbox/stage';
import type { World } from '../sandbox/world/world';
import { launch } from './browser';
import { openIn, tracksIn } from './leftovers';
import { Diary } from './monkey/diary';
import { Player } from './monkey/player';
import { SCENES } from './monkey/scenes';
import { look } from './monkey/sight';
import { Watch } from './monkey/watch';
import { PEOPLE, Whims } from './monkey/whims';

/**
 * Several simulated users use the app at random. Reports what no user should see. `npm run monkey -- …`
 *
 *   [SEED [MINUTES]]      seed after seed, ten minutes long
 *   SEED MINUTES hasty    on slow phones, with most taps done twice
 *   FILE                  repeats the diary of a seed, from which lines can be deleted to narrow a find down
 */
const [what = String(Date.now() % 100_000), minutes = '10', manner] = process.argv.slice(2);
const isHasty = manner === 'hasty' || (existsSync(what) && / twice \d/.test(readFileSync(what, 'utf8')));

const TWIN = '陈默2';
const NEWCOMER = '小新';
/** Acts of each player before all rest: about forty seconds. */
const ACTS = 80;

async function begin(diaryName: string) {
  const services = await startServices({ port: 0, pages: resolve('node_modules/.cache/monkey/app') });
  services.world.life.begin();
  fillStage(services.world);
  const browser = await launch();
  const diary = new Diary(diaryName);
  const players: Player[] = [];

  const join = async (name: string, title?: string) => {
    const player = new Player(services, diary, name, title, isHasty);
    players.push(player);
    await player.start(browser);
    return player;
  };
  const end = async () => {
    const finds = diary.close();
    await browser.close();
    await services.server.close();
    return finds;
  };
  await Promise.all(Object.keys(PEOPLE).map((name) => join(name)));
  befriend(services.world, players);
  const watch = new Watch(players);
  void watch.begin();
  return { players, join, watch, end };
}

/** Lets the players call each other, with diamonds to pay for it. */
function befriend({ follows, money, people }: World, players: readonly Player[]) {
  for (const { id } of players) {
    Object.assign(people.get(id) ?? {}, { user_flag: 4 });
    money.earn(id, 'diamond', 20_000, '充值');
    for (const other of players) follows.set(id, other.id);
  }
}

/**
 * Plays one seed. Returns the number of finds. One seed in three has a second window of an account, one in three a new
 * user.
 */
async function wander(seed: number) {
  const { players, join, watch, end } = await begin(`seed-${seed}`);
  if (seed % 3 === 0) await join('陈默', TWIN);
  if (seed % 3 === 1) await join(NEWCOMER);
  for (const round of [0, 1]) {
    await act(SCENES[(2 * seed + round) % SCENES.length] ?? [], players);
    await Promise.all(players.map((player, i) => play(new Whims(player, players, seed * 1000 + round * 10 + i + 1))));
    for (const player of players) if (!player.isGone) await comeBack(player);
    watch.isResting = true;
    await wait(14_000);
    watch.isResting = false;
  }
  for (const player of players) {
    if (player.isGone || (seed % 3 === 0 && player.name === '陈默')) continue; // of two windows one is logged out
    await leadHome(player);
    await wait(1500);
    let { connections, cameras } = await openIn(player.page);
    if (connections) {
      await wait(16_000); // connections prepared for a room stay open for 15 s
      ({ connections, cameras } = await openIn(player.page));
    }
    if (!connections && !cameras) continue;
    const tracks = await tracksIn(player.page);
    player.diary.find(player, 'kept open', `${connections} connections, ${cameras} cameras: ${tracks.join(', ')}`);
  }
  const friends = seed % 3 ? players.slice(0, 3).filter(({ isGone }) => !isGone) : [];
  for (const one of friends) for (const other of friends) if (one.id < other.id) await compareChats(one, other);
  return end();
}

/** Checks that both have the same messages in their chat. */
async function compareChats(one: Player, other: Player) {
  await Promise.all([
    one.do(`follow im_screen?target_id=${other.id}`),
    other.do(`follow im_screen?target_id=${one.id}`),
  ]);
  await wait(5000);
  const read = async ({ page }: Player) => (await page.evaluate(look)).secrets;
  const [mine, theirs] = await Promise.all([read(one), read(other)]);
  const lost = [
    ...mine.slice(-3).filter((words) => !theirs.includes(words)),
    ...theirs.slice(-3).filter((words) => !mine.includes(words)),
  ];
  if (lost.length) one.diary.find(one, 'lost words', `${lost}; ${one.title} reads ${mine}, ${other.title} ${theirs}`);
}

async function play(whims: Whims) {
  for (let acts = 0; acts < ACTS && !whims.player.isGone; acts++) {
    // The target may be gone by now.
    await whims
      .next()
      .then((line) => whims.player.do(line))
      .catch(() => wait(500));
    await wait(whims.between(60, 400));
  }
}

/** Ends all failures, and brings the player back to the app. What is wrong afterwards is a find. */
async function comeBack(player: Player) {
  player.services.world.faults.clear();
  const way = { here: '', offline: 'online', hidden: 'show', away: 'return' }[player.state];
  if (way) await player.do(way);
}

/** Buttons that lead out of pages and dialogs, the likeliest first. */
const LEADS_OUT = [
  ...['关闭直播', '忍痛离开', '残忍离开', '断开连麦', '立即挂断', '挂断', '确认结束', '继续退出', '离开房间'],
  ...['确认', '确定', '退出房间', '我再看看', '放弃', '不保存', '取消', '关闭'],
];

/** Checks that the back key and such buttons lead to the home page. */
async function leadHome(player: Player) {
  let looks = 0;
  for (let tries = 0; tries < 25; tries++) {
    const { spots, isHome, dialogs, words } = await player.page.evaluate(look);
    if (words.includes('本机号码一键登录')) return; // logged out
    if (isHome && !dialogs.length) {
      if (++looks === 2) return;
      await wait(3000); // a room may be about to open
      continue;
    }
    looks = 0;
    const out = LEADS_OUT.flatMap((word) => spots.filter(({ label }) => label === word))[0];
    await player.do(out && tries % 3 ? `tap "${out.label}"` : 'back').catch(() => {}); // the button is gone
    await wait(500);
  }
  player.diary.find(player, 'no way home', (await player.page.evaluate(look)).words);
}

async function repeat(file: string) {
  const { players, join, end } = await begin('repeated');
  const lines = readFileSync(file, 'utf8').split('\n');
  if (lines.some((line) => line.startsWith(TWIN))) await join('陈默', TWIN);
  if (lines.some((line) => line.startsWith(NEWCOMER))) await join(NEWCOMER);
  await act(lines, players);
  return end();
}

/** Performs the lines of a diary, as far as possible. `{苏念}` stands for that user's id. */
async function act(lines: readonly string[], players: readonly Player[]) {
  const { world } = (players[0] as Player).services;
  for (const line of lines) {
    const [, title, rest = ''] = line.match(/^(\S+) (.+)$/) ?? [];
    const player = players.find((one) => one.title === title);
    if (!player || player.isGone) continue;
    player.patience = 60;
    await player
      .do(rest.replace(/\{(.+?)\}/, (_, name) => String(world.named(name)?.id)))
      .catch(({ message }) => console.log(message));
    player.patience = 1;
    await wait(300);
  }
}

async function wanderOn(seed: number) {
  const end = Date.now() + Number(minutes) * 60_000;
  let finds = 0;
  for (let next = seed; next === seed || Date.now() < end; next++) finds += await wander(next);
  return finds;
}

process.exit((await (existsSync(what) ? repeat(what) : wanderOn(Number(what)))) ? 1 : 0);
