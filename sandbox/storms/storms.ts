import { expect, test, vi } from 'vitest';
import { kindOf as roomKindOf } from '#/model/room_kind';
import { startServices } from '../services';
import { connectTo, TestNetwork, TROUBLES, wait } from '../test_network';
import { TestPeer } from '../test_peers';
import { auctionOf, ranked, recordId } from '../world/auctions';
import type { Club } from '../world/clubs';
import { idOf as songIdOf, songsOf, waitingSongs } from '../world/ktv_queue';
import { isMetered } from '../world/mic';
import { certify, type Person } from '../world/person';
import { adminsOf } from '../world/room_order';
import { type Room, seatOf } from '../world/rooms';
import { songHallOf } from '../world/song_requests';
import { cutOff } from '../world/supervision';
import type { World } from '../world/world';
import { type Step, TALES } from './tales';

/**
 * Evenings of four people, each with the whole app, whose networks are slow, break and fall silent, and whose apps die,
 * while they do things at random (`deeds.ts`). Time runs fast. In the end the apps must agree with the servers and with
 * each other, and a moment after each break everybody sees and hears just those on the mic: what is otherwise is told once,
 * with the shortest list of events that leads to it.
 * `npm run storms -- [SEED [EVENINGS]]`; with `ONLY='room$|bid'` before it, people do nothing else of what `DEEDS` names,
 * and with `HOW=trouble,down` nothing else fails. `KIND=private` is for evenings in such rooms alone.
 *
 * `TALE=date npm run storms` tells one of `tales.ts`, each time with a break at another moment: what comes out otherwise is
 * told with its evening. `BREAK=silent:15` is for how long, and how. Both can be lists: `'date,his call'`. `PACE` is
 * the time between two moments, and `SPAN` how long after a step the last of them comes. `LAG` is how long the servers
 * don't know of a broken line. `CUT`, as it is told, does so at that moment alone, with what the apps log; `CUT=5` at all
 * of that step, and `CUT=1` as people still come into a room.
 * `asleep:40` is a phone in a pocket, that lets its app run for another 3 s.
 * `silent /im:15` loses the messages alone, `/api` the requests, `/stream` pictures and sound; `silent /:15` all of them,
 * and the phone doesn't say either when they are back.
 * More can happen at a break: with `down:5+1:down:9@500+0:hangs up@1000` the line of the next person breaks half a second
 * later, and after another half the first one does one of `DEEDS`. `down:2+0:slow:60@2000` is somebody who leaves his house,
 * `weak:60` somebody in a basement: answers take five seconds, and one in five is lost.
 */
const { SEED = '1', EVENINGS = '20', HOW = 'down,down,down,down,silent,silent,away,dead,refused' } = process.env;
const { TALE = '', BREAK = 'down:1', PACE = '150', SPAN = '3300', LAG = '3000', CUT } = process.env;

type Phone = typeof import('./phone');
interface Event {
  /** In milliseconds. */
  at: number;
  who: number;
  /** Which of the things that can be done then. Without it, something fails for so many seconds. */
  chance?: number;
  seconds: number;
  /**
   * His network does, without the phone's knowledge where it is silent, or is slow; he looks at something else, or puts his
   * phone away, and it sleeps: no timer runs, and on waking all that was due comes at once; his app dies;
   * or the servers begin anew, or are in trouble: half of what is asked gets no good answer, or a late one.
   */
  how: 'down' | 'silent' | 'slow' | 'weak' | 'away' | 'asleep' | 'dead' | 'refused' | 'trouble';
}

interface App {
  phone: Phone;
  network: TestNetwork;
}

const calm: TestNetwork['trouble'] = (_path, ask) => ask();
/** Always answered: who gives up opening a room without an answer leaves one behind. */
const OPENING = '/api/room/create_room';

/** Whoever is on his way somewhere has arrived, and all breaks are over. */
const CALM = 130;
/** So long the servers wait for somebody whose app has died. */
const PATIENCE = 60;
/** So many seconds phones let an app go on that nobody looks at. */
const DROWSY = 3;
/** So many milliseconds more one way through a slow network takes, or through one that also loses answers. */
const [SLOW, WEAK] = [1200, 2500];
/** So long they may take to hear that he has left. */
const UNAWARE = 25;
/** And to see each other. In evenings, some have a slow network. */
const BLIND = TALE ? 7 : 12;

/** As the wallet calls what is paid once for each deed, and what goes on by itself. */
const BILLS = {
  送出玫瑰: ['gives a rose', 'gives a rose in a chat', 'pays for a song', 'pays to have a song sung sooner', 'bids'],
  发红包: ['gives a red packet'],
};
const BY_THE_MINUTE = ['视频通话', '私密相亲'];
/** In everybody's backpack. */
const ROSES = 12;

/** What an app loads on its way takes none of this time. */
async function pass(seconds: number) {
  for (let left = seconds; left > 0; left -= 2) {
    await vi.advanceTimersByTimeAsync(Math.min(left, 2) * 1000);
    await vi.dynamicImportSettled();
  }
}
const pick = <T>(list: readonly T[]) => list[Math.floor(Math.random() * list.length)] as T;

/** From now on all that is random comes again with the same seed. */
function sow(seed: number) {
  let state = (seed * 48271) % 2147483647 || 1;
  vi.spyOn(Math, 'random').mockImplementation(() => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  });
}

function plan(seed: number): Event[] {
  sow(seed);
  let at = 0;
  return Array.from({ length: 6 + Math.floor(Math.random() * 14) }, () => {
    at += pick([50, 300, 1000, 2500, 5000, 8000, 12_000]);
    return {
      at,
      who: Math.floor(Math.random() * NAMES.length),
      chance: Math.random() < 0.7 ? Math.random() : undefined,
      seconds: pick([0.3, 1, 3, 8, 15, 25, 40, 75]),
      how: pick(HOW.split(',')) as Event['how'],
    };
  });
}

async function begin() {
  const { server, world } = await startServices({ port: 0 });
  const evening = new Evening(world);
  connectTo(server, (host) => evening.networks.get(host) as TestNetwork);
  await evening.begin();
  return evening;
}

/** In milliseconds after a step. */
const MOMENTS = Array.from({ length: Number(SPAN) / Number(PACE) }, (_, i) => i * Number(PACE) + 25);

test.runIf(TALE)('tales', { timeout: 24 * 3600_000 }, async () => {
  const evening = await begin();
  const others = [];
  for (const name of TALE.split(',')) others.push(...(await tellOf(evening, name)));
  expect(others).toEqual([]);
});

/** Gives what comes out otherwise, each with what people read of it. */
async function tellOf(evening: Evening, name: string): Promise<string[]> {
  const tale = TALES[name] ?? [];
  await evening.live(0, [], { tale }); // loads what would take time in the others
  const well = [...(await evening.live(0, [], { tale })), ...evening.outcome];
  console.log([`\n${name}`, ...well, ...evening.diary].join('\n'));
  const ends = new Set<string>();
  const cast = NAMES.flatMap((_, who) => (tale.some(([one, , whom]) => who === one || who === whom) ? who : []));
  const meeting = tale[0]?.[4]?.startsWith('private') ? /^opens/ : /^opens|^enters/;
  const first = tale.findIndex(([, deed]) => !meeting.test(deed));
  for (const how of BREAK.split(','))
    for (let step = first; step < tale.length; step++)
      for (const who of cast)
        for (const at of MOMENTS) {
          if (CUT && !CUT.split(' ').some((one: string) => `${step},${who},${at},`.startsWith(`${one},`))) continue;
          const faults = await evening.live(0, [], { tale, cut: { step, who, at, how } });
          const changed = [...faults, ...evening.outcome].filter((line) => !well.includes(line));
          const words = evening.diary.filter((line) => line.includes(' reads: '));
          const end = [...new Set([...changed, ...words].map(kindOf))].join('\n');
          if (!changed.length || ends.has(end)) continue;
          ends.add(end);
          console.log(`\nTALE='${name}' BREAK=${how} CUT=${step},${who},${at}`);
          console.log([...changed, ...evening.diary].join('\n'));
        }
  return [...ends];
}

test.skipIf(TALE)('evenings', { timeout: 24 * 3600_000 }, async () => {
  const evening = await begin();
  await evening.live(0, plan(0)); // loads what would take time in the others

  const told = new Set<string>();
  for (let seed = Number(SEED); seed < Number(SEED) + Number(EVENINGS); seed++) {
    let events = plan(seed);
    let faults = await evening.live(seed, events);
    const kind = kindOf(faults[0]);
    if (!kind || told.has(kind)) continue;
    told.add(kind);
    let { diary } = evening;
    for (const event of [...events].reverse()) {
      const fewer = events.filter((other) => other !== event);
      const again = await evening.live(seed, fewer);
      if (again.some((fault) => kindOf(fault) === kind)) [events, faults, diary] = [fewer, again, evening.diary];
    }
    console.log(`\nSeed ${seed}\n${[...faults, ...diary].join('\n')}`);
  }
  console.log(evening.done);
  expect([...told]).toEqual([]);
});

function karaokeIn(room: Room, id: number) {
  const isKtv = room.game === 'ktv';
  const [turn] = isKtv ? songsOf(room).queue : [];
  return {
    isKtv,
    sings: turn?.uid ?? 0,
    song: turn ? songIdOf(turn.song) : 0,
    waiting: isKtv ? waitingSongs(room) : 0,
    slots: [...room.seats].sort(([a], [b]) => a - b).map(([, uid]) => uid),
    managers: [...adminsOf(room)],
    isHeard: turn?.uid === id,
  };
}

/** How chats tell of photos and voices. */
const FILES = ['[图片]', '[语音]'];
/** Most tales do without the last one. */
const NAMES = ['host', 'man', 'woman', 'rival'];
const byPerson = ([, one]: readonly number[], [, other]: readonly number[]) => (one ?? 0) - (other ?? 0);
/** However often he has paid. */
const kindOf = (fault = '') => fault.replace(/\d+/g, 'N').replace(/([^ ,]+ -?N)(,\1)+/g, '$1');

interface Told {
  tale: readonly Step[];
  /** Whose line breaks, when after which step has begun, and how, as in `BREAK`. */
  cut?: { step: number; who: number; at: number; how: string };
}

class Evening {
  /** By the names under which their apps ask for the servers. */
  readonly networks = new Map<string, TestNetwork>();
  /** By person: the app in his hand, and those that are opened when it has died: one that has would remember. */
  readonly #apps: App[][] = [];
  /** How often somebody's app has died this evening. */
  readonly #died = new Map<number, number>();
  /** Whose app isn't open again. */
  readonly #gone = new Set<number>();
  people: Person[] = [];
  diary: string[] = [];
  /** How often each deed was done. */
  readonly done: Record<string, number> = {};
  /** Whose phones sleep, or are about to. */
  readonly #asleep = new Set<number>();
  #since = 0;
  /** For how many seconds somebody has been seen, and the like, without knowing. */
  readonly #unaware = new Map<string, number>();
  /** Where each of them is in the end, and what he has paid and earned. */
  outcome: string[] = [];
  /** All are in the first one. The second is the host's. */
  clubs: Club[] = [];

  constructor(readonly world: World) {}

  async begin() {
    const deaths = TALE
      ? BREAK.split(',').map((one: string) => one.split('dead').length - 1)
      : [HOW.includes('dead') ? 1 : 0];
    for (const name of NAMES) {
      const apps: App[] = [];
      for (let i = 0; i <= Math.max(...deaths); i++) apps.push(await this.#install(`${name}${i || ''}`));
      this.#apps.push(apps);
    }
    vi.useFakeTimers();
    for (const [i, apps] of this.#apps.entries())
      for (const app of apps)
        app.phone.switchOn(
          app.network,
          (what) => this.#note(i, what),
          (order) => this.world.vendors.pay(order),
        );
  }

  async #install(name: string): Promise<App> {
    const network = new TestNetwork();
    this.networks.set(name, network);
    vi.stubGlobal('location', new URL(`http://${name}`));
    const own = `./phone.ts?app=${name}`;
    return { phone: await import(/* @vite-ignore */ own), network };
  }

  get phones(): Phone[] {
    return this.#apps.flatMap(([app]) => app?.phone ?? []);
  }

  #note(who: number, what: string) {
    if (!/[:\d]/.test(what)) this.done[what] = (this.done[what] ?? 0) + 1;
    this.diary.push(`${((Date.now() - this.#since) / 1000).toFixed(1)} ${NAMES[who]} ${what}`);
  }

  /** Gives what is wrong in the end. */
  async live(seed: number, events: readonly Event[], told?: Told): Promise<string[]> {
    const { world } = this;
    sow(seed);
    this.diary = [];
    this.#died.clear();
    this.#gone.clear();
    this.#since = Date.now();
    const isFour = !told || told.tale.some(([who]) => who === 3);
    this.people = [world.settle('红娘', 1, 1), world.settle('男', 2), world.settle('女', 1)];
    if (isFour) this.people.push(world.settle('友', 2));
    const [owner = 0, ...others] = this.people.map(({ id }) => id);
    const club = { ...(world.clubs[0] as Club), gid: 1e6 + owner, applicants: new Map() };
    const members = new Map(this.people.map(({ id }) => [id, 1] as const));
    this.clubs = [
      { ...club, members },
      { ...club, gid: 2e6 + owner, owner, members: new Map([[owner, 2]]) },
    ];
    world.clubs.push(...this.clubs);
    for (const uid of others) {
      world.marriageCards.publish(uid, { pictures: 'a', aboutMe: '', aboutYou: '' }, false);
      world.marriageCards.judge(uid, true);
    }
    for (const [i, person] of this.people.entries()) {
      certify(person);
      world.withdrawals.accounts.set(person.id, `${person.id}`);
      world.phones.set(`8613800${person.id}`, person.id);
      world.money.earn(person.id, 'diamond', 1000, '充值');
      const slow = pick([0.3, 1, 1, 4]);
      const delay = () => (told ? 50 : (20 + Math.random() * Math.random() * 400) * slow);
      for (const app of this.#apps[i] ?? [])
        Object.assign(app.network, { delay, lag: () => (told ? Number(LAG) : pick([0, 0, 3000, 12_000])) });
      void this.phones[i]?.login(world.logIn(person.id), world.issueToken(person.id));
    }
    await pass(6);
    const answering = setInterval(() => {
      for (const who of this.people.keys()) {
        told ? this.#follow([who, '', (who + 1) % 2, 0]) : this.#act(who);
        this.#watch(who);
      }
    }, 1000);
    if (told) await this.#tell(told);
    // Two evenings in three begin in a room, the others with calls.
    for (const who of seed % 3 ? this.people.keys() : []) {
      this.#act(who, 0);
      await pass(5);
    }
    const begin = Date.now();
    for (const { at, who, chance, seconds, how } of events) {
      await pass((begin + at - Date.now()) / 1000);
      if (chance !== undefined) this.#act(who, chance);
      else this.#fail(who, how, seconds);
    }
    while (this.#asleep.size) await pass(2);
    await pass(CALM);
    clearInterval(answering);
    for (const who of this.#died.keys()) this.#giveUp(who);
    await pass(CALM / 3);
    const faults = (await Promise.all(this.people.map((_, who) => this.#compare(who)))).flat();
    this.outcome = this.people.map((_, who) => this.#sumUp(who));
    for (const phone of this.phones) void phone.logout();
    await pass(15);
    for (const room of this.#rooms) world.rooms.close(room.id);
    return faults;
  }

  /** Whoever reads that the network has failed does it again. */
  async #tell({ tale, cut }: Told) {
    for (const [i, step] of tale.entries()) {
      if (cut?.step === i) setTimeout(() => this.#strike(cut.who, cut.how), cut.at);
      const [{ network }] = this.#apps[step[0]] as [App];
      for (let times = 0; times < 2; times++) {
        const before = this.diary.length;
        for (let tries = 0; !this.#follow(step) && (tries < 20 || this.#asleep.size); tries++) await pass(1);
        await pass(step[3] + network.slowness / 200); // he waits for what comes of it
        const hasFailed = (line: string) =>
          line.includes(` ${NAMES[step[0]]} reads: `) && /网络|超时|(?<!正在)重试/.test(line);
        if (!this.diary.slice(before).some(hasFailed)) break;
      }
    }
    if (cut) await pass(cut.at / 1000); // it may come after the last step
  }

  /** `how`: as in `BREAK`. */
  #strike(first: number, how: string) {
    for (const one of how.split('+')) {
      const [, next = '0', what = '', seconds, at = '0'] =
        /^(?:(\d):)?([^:@]+)(?::([\d.]+))?(?:@(\d+))?$/.exec(one) ?? [];
      const who = (first + Number(next)) % this.people.length;
      const happen = () =>
        seconds
          ? this.#fail(who, what as Event['how'], Number(seconds))
          : this.#follow([who, what, who === 1 ? 2 : 1, 0]);
      setTimeout(happen, Number(at));
    }
  }

  /** Nobody is filmed, seen, or pays by the minute for long, whose app doesn't have him on a mic. */
  #watch(who: number) {
    const { id } = this.people[who] as Person;
    const [{ phone, network }] = this.#apps[who] as [App];
    const { rooms, stream, waits } = phone.shown([]);
    const others = this.world.rooms.all().filter((room) => !stream || room.id !== rooms[0]);
    const isSeen = (room: Room) => this.world.streaming.streamsOf(room.id).some(({ userId }) => userId === `${id}`);
    const wrong = {
      'is filmed': waits.includes('camera'),
      'thinks himself unheard': waits.includes('looks closed'),
      'is seen': others.some(isSeen),
      pays: others.some((room) => isMetered(room, id) && seatOf(room, id) !== undefined),
    };
    const isReached = network.isUp && !this.#died.has(who);
    for (const [what, isSo] of Object.entries(wrong))
      this.#judge(who, `${what} without being on a mic`, isSo && isReached, UNAWARE);
    this.#judge(who, 'misses somebody on the mic', this.#misses(who, rooms[0]), BLIND);
    this.#judge(who, 'is unasked on the mic with somebody whom he has blocked', this.#bears(who), BLIND);
  }

  /** Notes what is wrong for so many seconds. */
  #judge(who: number, what: string, isWrong: boolean, patience: number) {
    const key = `${who} ${what}`;
    const seconds = isWrong ? (this.#unaware.get(key) ?? 0) + 1 : 0;
    this.#unaware.set(key, seconds);
    if (seconds === patience) this.#note(who, `fails: ${what}`);
  }

  /** Somebody on the mic isn't seen and heard on his phone, though both have a good network. */
  #misses(who: number, roomId = ''): boolean {
    const streams = this.world.streaming.streamsOf(roomId);
    const seen = this.#seenBy(who);
    const isWell = (one: number) => {
      const [{ network }] = this.#apps[one] as [App];
      return network.isUp && !network.slowness && !this.#gone.has(one);
    };
    const isHere = (one: number) => isWell(one) && this.phones[one]?.shown([]).rooms[0] === roomId;
    const isMissing = ({ id }: Person, i: number) =>
      i !== who && !seen.includes(id) && streams.some(({ userId }) => userId === `${id}`) && isHere(i);
    return isWell(who) && this.people.some(isMissing);
  }

  /** Two guests talk, of whom he has blocked the other, and nothing has asked him whether he wants to. */
  #bears(who: number): boolean {
    const { id } = this.people[who] as Person;
    const isHere = ({ id: roomId, owner, kind }: Room) => {
      const people = this.world.streaming.streamsOf(roomId).map(({ userId }) => Number(userId));
      const isBeside = people.some((uid) => uid !== owner && this.world.blocks.has(id, uid));
      return roomKindOf(kind).seating === 'pair' && id !== owner && people.includes(id) && isBeside;
    };
    return this.#rooms.some(isHere) && !this.diary.some((line) => line.includes(`${NAMES[who]} is asked: 你拉黑的`));
  }

  /** Who is seen and heard on his phone. */
  #seenBy(who: number): number[] {
    const [{ network }] = this.#apps[who] as [App];
    const ownerOf = (phone: TestNetwork) => this.#apps.findIndex((apps) => apps.some((app) => app.network === phone));
    return TestPeer.shownOn(network)
      .map((phone) => this.people[ownerOf(phone)]?.id ?? 0)
      .sort();
  }

  #follow([who, deed, whom, , kind]: Step) {
    const open = this.#rooms.find((room) => room.kind !== 'ROOM_COMPANY');
    return !!this.phones[who]?.follow(deed, kind, this.people[whom], open, this.clubs);
  }

  #sumUp(who: number): string {
    const { id } = this.people[who] as Person;
    const bills = this.world.money.bills(id).map(({ from_uid, from_num, to_num, source_title }) => {
      if (source_title === '收到红包') return source_title; // by chance
      return `${source_title} ${from_uid === id ? -from_num : to_num}`;
    });
    const likes = this.world.moments.list(({ likes }) => likes.has(id)).length;
    const friends = this.people.filter((one) => this.world.closeFriends.has(id, one.id)).length;
    const matches = this.world.matches.of(id).length;
    const clubs = this.clubs.filter(({ members }) => members.has(id)).length;
    const more = Object.entries({ likes, friends, matches, clubs, words: this.#momentsOf(id).length });
    const others = more.flatMap(([what, count]) => (count ? `; ${count} ${what}` : [])).join('');
    const { rooms = [], devices = [] } = this.phones[who]?.shown([]) ?? {};
    const open = devices.map((one) => `, ${one}`).join('');
    return `${NAMES[who]}: in ${rooms.length} rooms${open}; ${bills.sort()}${others}`;
  }

  /** What somebody has said in moments, and below them. */
  #momentsOf(id: number): string[] {
    const said = this.world.moments.list().flatMap((moment) => [moment, ...moment.comments]);
    return said.flatMap(({ uid, text }) => (uid === id ? text : []));
  }

  #fail(who: number, what: Event['how'], seconds: number) {
    const [how, path] = what.split(' ') as [Event['how'], string?];
    const [app, ...others] = this.#apps[who] as [App, ...App[]];
    const { phone, network } = app;
    const deaths = this.#died.get(who) ?? 0;
    if (how === 'away') phone.lookAway(seconds);
    else if (how === 'asleep') {
      if (!network.isUp || this.#asleep.has(who)) return;
      this.#note(who, `puts his phone away for ${seconds} s`);
      phone.lookAway(pick([DROWSY + 1, seconds])); // on waking, it tells of its user's return first, or last
      void this.#sleep(who, seconds);
    } else if (how === 'slow') {
      this.#note(who, `has a slow network for ${seconds} s`);
      network.slowness = SLOW;
      setTimeout(() => Object.assign(network, { slowness: 0 }), seconds * 1000);
    } else if (how === 'weak') {
      this.#note(who, `has a weak signal for ${seconds} s`);
      const lose = TROUBLES['done, but the answer is lost'];
      const trouble: typeof calm = (path, ask) => (Math.random() < 0.8 || path === OPENING ? ask() : lose(ask));
      Object.assign(network, { slowness: WEAK, trouble });
      setTimeout(() => Object.assign(network, { slowness: 0, trouble: calm }), seconds * 1000);
    } else if (how === 'refused') {
      this.#note(who, `finds no servers for ${seconds} s, like the others`);
      for (const [one] of this.#apps) if (one?.network.isUp) void one.network.cut(seconds, how, path);
    } else if (how === 'trouble') {
      this.#note(who, `finds servers in trouble for ${seconds} s, like the others`);
      for (const [{ network }] of this.#apps as [App][]) {
        network.trouble = (path, ask) =>
          Math.random() < 0.5 || path === OPENING ? ask() : pick(Object.values(TROUBLES))(ask);
        setTimeout(() => {
          network.trouble = calm;
        }, seconds * 1000);
      }
    } else if (how !== 'dead' && network.isUp) {
      const isKnown = how !== 'silent' && !path;
      this.#note(who, `has no ${path ?? 'network'} for ${seconds} s${isKnown ? '' : ', and no phone that says so'}`);
      void network.cut(seconds, how, path);
    } else if (how === 'dead' && deaths < others.length) {
      this.#note(who, `loses his app for ${seconds} s`);
      this.#died.set(who, deaths + 1);
      this.#gone.add(who);
      this.#apps[who] = [...others, app];
      const kept = phone.keep();
      void network.cut(CALM, 'silent');
      void phone.logout(); // nobody hears of it
      setTimeout(async () => {
        await others[0]?.phone.reopen(await kept);
        this.#gone.delete(who);
      }, seconds * 1000);
      setTimeout(() => this.#giveUp(who), PATIENCE * 1000);
    }
  }

  async #sleep(who: number, seconds: number) {
    const [{ phone, network }] = this.#apps[who] as [App];
    this.#asleep.add(who);
    await wait(DROWSY);
    phone.sleep();
    const isGivenUp = setTimeout(() => this.#giveUp(who, true), PATIENCE * 1000);
    setTimeout(phone.wake, (seconds - DROWSY) * 1000 + pick([-1, 1])); // before it hears of its lines, or after
    await network.cut(seconds - DROWSY, 'asleep');
    this.#asleep.delete(who);
    clearTimeout(isGivenUp);
    this.#note(who, 'looks at his phone again');
  }

  /**
   * Whoever doesn't want to go on where his app has died: the servers wait for him no longer. One whose phone sleeps only
   * loses the mic.
   */
  #giveUp(who: number, sleeps = false) {
    const { id } = this.people[who] as Person;
    const room = this.world.rooms.with(id);
    if (!room || (!sleeps && this.phones[who]?.shown([]).rooms.includes(room.id))) return;
    if (room.owner === id && room.kind !== 'ROOMCHAT') cutOff(this.world, room, '主播已离开');
    else if (sleeps) this.world.rooms.stepDown(room, id);
    else this.world.rooms.leave(id);
  }

  get #rooms() {
    return this.world.rooms.all().filter(({ owner }) => this.people.some(({ id }) => id === owner));
  }

  /** Without a chance he answers what others want of him. */
  #act(who: number, chance?: number) {
    const other = pick(this.people.filter((_, one) => one !== who));
    const open = this.#rooms.find(({ kind }) => !(process.env.KIND ? /COMPANY/ : /PRIVATE|COMPANY/).test(kind));
    this.phones[who]?.act(chance, other, open, this.clubs);
  }

  /** How often somebody has done something, and how often he has heard that it was done. */
  #count(...deeds: string[]): [tried: number, given: number] {
    const times = (end: string) =>
      this.diary.filter((line) => deeds.some((deed) => line.endsWith(` ${deed}${end}`))).length;
    return [times(''), times(': given')];
  }

  async #compare(who: number): Promise<string[]> {
    const { world, people, diary } = this;
    const { id } = people[who] as Person;
    const name = NAMES[who];
    const shown = { ...(this.phones[who] as Phone).shown(people.map(({ id }) => id)), sees: this.#seenBy(who) };
    const isIn = ({ id: roomId, kind, seats, audience }: Room) =>
      audience.has(id) ||
      [...seats.values()].includes(id) ||
      (kind === 'ROOMCHAT' && world.streaming.usersOf(roomId).some(({ userId }) => userId === `${id}`));
    const room = this.#rooms.find(isIn);
    const rooms = room ? [room.id] : [];
    const streams = world.streaming.streamsOf(room?.id ?? '');
    const host = (this.phones[0] as Phone).shown([]);
    const isGuest = who > 0 && !!room && host.rooms[0] === room.id;
    const bills = world.money.bills(id).filter(({ from_uid }) => from_uid === id);
    const auction = room?.kind === 'ROOMPLAY' ? auctionOf(room) : undefined;
    const { auctioneer, v1, v2, v3 } = auction?.roles ?? {};
    const known: typeof shown = {
      auction: room &&
        auction && [
          recordId(room),
          auction.isSold ? 1 : 0,
          ...[auctioneer, v1, v2, v3].map((uid = 0) => uid),
          ...ranked(auction).map(([uid]) => uid),
        ],
      karaoke: room?.kind === 'ROOMCHAT' ? karaokeIn(room, id) : undefined,
      blocked: people
        .map((one) => one.id)
        .filter((uid) => world.blocks.has(id, uid) && (!this.#died.has(who) || shown.blocked.includes(uid))),
      clubs: this.clubs.flatMap(({ gid, members }) => (members.has(id) ? gid : [])),
      matches: world.matches
        .of(id)
        .flatMap(({ pair, unlocked }) => (unlocked ? [] : pair.filter((uid) => uid !== id)))
        .sort(),
      paidTalks: world.paidGreetings
        .of(id)
        .map(({ uid }) => uid)
        .sort(),
      isMember: world.people.get(id)?.vip_info.svip.status === 1,
      turns: shown.turns === undefined ? undefined : (world.memberships.find(room?.owner ?? 0, id)?.turns ?? 0),
      rooms,
      pages: rooms,
      seats: [...((room?.kind !== 'ROOMCHAT' && room?.seats) || [])].sort(([a], [b]) => a - b),
      applicants: isGuest ? host.applicants.filter((uid) => uid === id) : shown.applicants,
      devices: shown.devices,
      stream: streams.some(({ userId }) => userId === `${id}`),
      sees: streams.flatMap(({ userId }) => (userId === `${id}` ? [] : Number(userId))).sort(),
      songs: room ? songHallOf(room).made : 0,
      diamonds: world.money.of(id, 'diamond').num,
      waits: '',
    };
    // Sample people come to empty seats, and what is paid by the minute is asked for where it is shown.
    for (const view of [shown, known]) view.seats = view.seats.filter(([, id]) => people.some((one) => one.id === id));
    // In auctions a place is only for a stream.
    if (auction)
      for (const view of [shown, known]) view.seats = view.seats.map(([, id]) => [0, id] as const).sort(byPerson);
    if (bills.some(({ source_title }) => BY_THE_MINUTE.includes(source_title))) shown.diamonds = known.diamonds;
    const faults = Object.keys(known).flatMap((key) => {
      const [mine, real] = [shown, known].map((view) => JSON.stringify(view[key as keyof typeof known]));
      return mine === real ? [] : `${name}: ${key} ${mine}, not ${real}`;
    });
    faults.push(...diary.filter((line) => line.includes(`${name} fails: `)));
    faults.push(...(await this.#compareChats(who)));
    const { written = [], unsaid = [] } = this.phones[who]?.ofMoments() ?? {};
    const moments = [...this.#momentsOf(id), ...unsaid];
    for (const words of written) {
      const times = moments.filter((one) => one === words).length;
      const isDeleted = !times && diary.some((line) => / deletes .* comment/.test(line));
      if (times !== 1 && !isDeleted) faults.push(`${name} in moments: ${words} stands there ${times} times`);
    }
    const [tried, given] = this.#count(`${name} gives a rose out of the backpack`, `${name} bids`);
    const taken =
      ROSES - world.backpacks.of(id).reduce((sum, { gift, num }) => sum + (gift.name === '玫瑰' ? num : 0), 0);
    if (taken < given || taken > tried) faults.push(`${name} backpack: tried ${tried}, given ${given}, taken ${taken}`);
    for (const [title, deeds] of Object.entries(BILLS)) {
      const [tried, given] = this.#count(...deeds.map((deed) => `${name} ${deed}`));
      const paid = bills.filter(({ source_title }) => source_title === title).length;
      if (paid < given || paid > tried) faults.push(`${name} ${title}: tried ${tried}, given ${given}, paid ${paid}`);
    }
    return faults;
  }

  /** Whoever talks with others reads what they read, and what he has said stands there once, or lies before him still. */
  async #compareChats(who: number): Promise<string[]> {
    const { id } = this.people[who] as Person;
    const faults: string[] = [];
    for (const [i, other] of this.people.entries()) {
      if (i === who) continue;
      for (const [mine, theirs] of [
        [`1_${other.id}`, `1_${id}`],
        [`3_${this.clubs[0]?.gid}`, `3_${this.clubs[0]?.gid}`],
      ] as const) {
        const here = await this.phones[who]?.talk(mine);
        const { read = [], unsaid = [], own = [] } = here ?? {};
        const there = await this.phones[i]?.talk(theirs);
        // Without an answer it isn't known whether they have arrived: they are marked, and go out once.
        const isSure = (line: string) => !unsaid.includes(line) && !there?.unsaid.includes(line);
        const [readHere, readThere] = [read.filter(isSure), there?.read.filter(isSure) ?? []];
        const at = readHere.findIndex((line, place) => line !== readThere[place]);
        const about = `${NAMES[who]} ${mine[0] === '3' ? 'in the club' : `to ${NAMES[i]}`}`;
        if (here?.isOpen && here.news) faults.push(`${about}: ${here.news} count as new in an open chat`);
        if (mine[0] === '1' && there?.isOpen && here?.unread) faults.push(`${about}: ${here.unread} look unread`);
        if (at >= 0) faults.push(`${about}: reads ${readHere[at]}, and ${NAMES[i]} reads ${readThere[at]}`);
        const said = (this.#apps[who] ?? []).flatMap((app) => app?.phone.written.get(mine) ?? []);
        const all = own.join('\n').split('\n');
        for (const words of new Set(said)) {
          const countIn = (some: readonly string[]) => some.filter((one) => one === words).length;
          const [times, tried] = [countIn(all), countIn(said)];
          const isLost = times < tried && !FILES.includes(words); // one of those can still stand there without being sent
          if (times > tried || isLost) faults.push(`${about}: ${words} stands there ${times} times, not ${tried}`);
        }
      }
    }
    return faults.slice(0, 1);
  }
}
