import { existsSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { startServices } from '../sandbox/services';
import { fillStage } from '../sandbox/stage';
import { launch } from './browser';
import { openIn, tracksIn } from './leftovers';
import { Diary } from './monkey/diary';
import { Player } from './monkey/player';
import { look } from './monkey/sight';
import { Watch } from './monkey/watch';
import { PEOPLE, Whims } from './monkey/whims';

/**
 * Several people use the app at random, and what no user should see is told. `npm run monkey -- …`
 *
 *   [SEED [MINUTES]]   seed after seed, ten minutes long
 *   FILE               does what its lines say: the diary of a seed, in which a find is shortened by taking lines away
 */
const [what = String(Date.now() % 100_000), minutes = '10'] = process.argv.slice(2);

const TWIN = '陈默2';
/** What each does before all rest for a while: about forty seconds. */
const ACTS = 80;

async function begin(name: string) {
  const services = await startServices({ port: 0, pages: resolve('node_modules/.cache/monkey/app') });
  services.world.life.begin();
  fillStage(services.world);
  const browser = await launch();
  const diary = new Diary(name);
  const players: Player[] = [];

  const join = async (name: string, title?: string) => {
    const player = new Player(services, diary, name, title);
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
  const watch = new Watch(players);
  void watch.begin();
  return { players, join, watch, end };
}

/** Gives the number of finds. Every third seed has two windows of one account. */
async function wander(seed: number) {
  const { players, join, watch, end } = await begin(`seed-${seed}`);
  if (seed % 3 === 0) await join('陈默', TWIN);
  for (const round of [0, 1]) {
    await Promise.all(players.map((player, i) => play(new Whims(player, seed * 1000 + round * 10 + i + 1))));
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
      await wait(16_000); // what is prepared for a room that somebody doesn't enter stays for 15 s
      ({ connections, cameras } = await openIn(player.page));
    }
    if (!connections && !cameras) continue;
    const tracks = await tracksIn(player.page);
    player.diary.find(player, 'kept open', `${connections} connections, ${cameras} cameras: ${tracks.join(', ')}`);
  }
  return end();
}

async function play(whims: Whims) {
  for (let acts = 0; acts < ACTS && !whims.player.isGone; acts++) {
    // What he wanted to touch may have gone meanwhile.
    await whims
      .next()
      .then((line) => whims.player.do(line))
      .catch(() => wait(500));
    await wait(whims.between(60, 400));
  }
}

/** The servers are well and he is there: what is wrong now stays so. */
async function comeBack(player: Player) {
  player.services.world.faults.clear();
  const way = { here: '', offline: 'online', hidden: 'show', away: 'return' }[player.state];
  if (way) await player.do(way);
}

/** What questions on the way home offer, the likeliest first. */
const LEADS_OUT = [
  ...['关闭直播', '忍痛离开', '残忍离开', '断开连麦', '立即挂断', '挂断', '确认结束', '继续退出', '离开房间'],
  ...['确认', '确定', '退出房间', '我再看看', '放弃', '不保存', '取消', '关闭'],
];

/** Nobody is ever caught: the back key and the buttons that it offers lead home. */
async function leadHome(player: Player) {
  let looks = 0;
  for (let tries = 0; tries < 25; tries++) {
    const { spots, isHome, dialogs } = await player.page.evaluate(look);
    if (isHome && !dialogs.length) {
      if (++looks === 2) return;
      await wait(3000); // he may be on his way into a room
      continue;
    }
    looks = 0;
    const out = LEADS_OUT.flatMap((word) => spots.filter(({ label }) => label === word))[0];
    await player.do(out && tries % 3 ? `tap "${out.label}"` : 'back');
    await wait(500);
  }
  player.diary.find(player, 'no way home', (await player.page.evaluate(look)).words);
}

async function repeat(file: string) {
  const { players, join, end } = await begin('repeated');
  for (const line of readFileSync(file, 'utf8').split('\n')) {
    const [, title, act] = line.match(/^(\S+) (.+)$/) ?? [];
    if (!act) continue;
    const player = players.find((one) => one.title === title) ?? (await join('陈默', TWIN));
    player.patience = 20;
    await player.do(act).catch(({ message }) => console.log(message));
    await wait(300);
  }
  return end();
}

async function wanderOn(seed: number) {
  const end = Date.now() + Number(minutes) * 60_000;
  let finds = 0;
  for (let next = seed; next === seed || Date.now() < end; next++) finds += await wander(next);
  return finds;
}

process.exit((await (existsSync(what) ? repeat(what) : wanderOn(Number(what)))) ? 1 : 0);
