import { SONGS } from '../cast/songs';
import { refuse } from '../refusal';
import type { Person } from './person';
import { perRoom, type Room, seatOf } from './rooms';
import type { World } from './world';

/** Messages about song requests, by the codes of the long connection. */
enum Told {
  Turned = 105,
  Song,
  Count,
  QueueCard,
  Prices,
  Singers,
  Countdown,
}

/** A song that a user has asked a singer for. */
interface SongRequest {
  id: string;
  singer: number;
  song: string;
  by: number;
  /** In diamonds. The host may change it. */
  score: number;
  /** Who has paid how much for it. */
  paid: Map<number, number>;
  /** Whether the price for a place in front was paid. */
  hasJumped: boolean;
}

const MODES = [
  { id: 1, name: '固定价' },
  { id: 2, name: '递增价' },
];
const RISING = 2;
const LOW_PRICE = 100;

export const songHallOf = perRoom(() => ({
  isOn: false,
  singing: undefined as SongRequest | undefined,
  /** When the last song began or ended, in milliseconds. */
  changedAt: 0,
  /** In the order in which they will be sung. */
  waiting: [] as SongRequest[],
  low: LOW_PRICE,
  price: LOW_PRICE,
  mode: 1,
  made: 0,
  askers: new Set<number>(),
}));

const tell = (world: World, room: Room, ctrl: Told, extra: object) =>
  world.scenes.broadcast(room.id, { body: { ctrl, extra: JSON.stringify(extra) } });

export function turnSongs(world: World, room: Room, by: number, isOn: boolean) {
  const hall = songHallOf(room);
  hall.isOn = isOn;
  if (!isOn) hall.singing = undefined;
  tell(world, room, Told.Turned, { live_id: room.liveId, send_id: by, status: isOn ? 1 : 2 });
}

export const countDown = (world: World, room: Room, by: number) =>
  tell(world, room, Told.Countdown, { live_id: room.liveId, send_id: by, type: 1 });

// The queue.

export function requestSong(world: World, room: Room, by: number, singer: number, song: string, price = 0) {
  const hall = songHallOf(room);
  const id = `${room.liveId}_${++hall.made}`;
  const request: SongRequest = { id, singer, song, by, score: 0, paid: new Map(), hasJumped: false };
  hall.waiting.push(request);
  hall.askers.add(by);
  if (price) pay(world, room, request, by, price);
  else tellSingers(world, room);
  tell(world, room, Told.Count, countOf(room));
}

/** Adds a payment, which can move the request forward. */
export function pay(world: World, room: Room, request: SongRequest, by: number, diamonds: number) {
  const hall = songHallOf(room);
  request.paid.set(by, (request.paid.get(by) ?? 0) + diamonds);
  request.score += diamonds;
  if (request === hall.singing) return;
  tellSingers(world, room, jumpIfPaid(world, room, request));
}

/**
 * Moves a request forward once it has reached the price: at a fixed one behind earlier payers, at a rising one to the
 * front.
 */
function jumpIfPaid(world: World, room: Room, request: SongRequest): boolean {
  const hall = songHallOf(room);
  if (request.hasJumped || request.score < hall.price) return false;
  const others = hall.waiting.filter((other) => other !== request);
  const place = hall.mode === RISING ? 0 : others.filter(({ hasJumped }) => hasJumped).length;
  const wasFirst = hall.waiting[0] === request;
  hall.waiting = others.toSpliced(place, 0, request);
  request.hasJumped = true;
  if (hall.mode === RISING) {
    hall.price = request.score + hall.low;
    for (const other of others) other.hasJumped = false;
    tell(world, room, Told.Prices, pricesOf(room));
  }
  return place === 0 && !wasFirst;
}

/** A request that waits or is being sung. */
export function requestOf(room: Room, id: string): SongRequest {
  const { singing, waiting } = songHallOf(room);
  const request = [singing, ...waiting].find((one) => one?.id === id);
  if (!request) throw refuse(1201, '这首歌已经不在歌单里了');
  return request;
}

export function sing(world: World, room: Room, request: SongRequest) {
  const hall = songHallOf(room);
  if (!hall.waiting.includes(request)) throw refuse(1201, '这首歌已经不在等待了');
  if (seatOf(room, request.singer) === undefined) throw refuse(1202, '歌手不在麦上');
  hall.waiting = hall.waiting.filter((other) => other !== request);
  Object.assign(hall, { singing: request, changedAt: Date.now() });
  tell(world, room, Told.Song, { type: 1, song_info: requestRecord(world, request) });
  tellSingers(world, room);
  const people = [request.singer, hall.waiting[0]?.singer].map((uid = 0) => {
    const { id = 0, nick = '', portrait = '' } = world.people.get(uid) ?? {};
    return { id, nick, portrait };
  });
  tell(world, room, Told.QueueCard, { rank_list: people, rank_jump_type: 0, rank_jump_url: '', user_jump_type: 0 });
}

/** The length of a song, and of the pause after it, in milliseconds. */
const SONG = 60_000;
const APPLAUSE = 6000;

/** Begins and ends the songs in rooms of sample hosts. */
export function leadSongs(world: World, room: Room) {
  const { changedAt, isOn, singing, waiting } = songHallOf(room);
  if (!isOn || world.life.isUser(room.owner) || Date.now() - changedAt < (singing ? SONG : APPLAUSE)) return;
  const next = waiting.find(({ singer }) => seatOf(room, singer) !== undefined);
  if (singing) endSong(world, room, singing.id);
  else if (next) sing(world, room, next);
}

/** Ignored for a song that isn't being sung, as when a request is repeated. */
export function endSong(world: World, room: Room, id: string) {
  const hall = songHallOf(room);
  if (hall.singing?.id !== id) return;
  Object.assign(hall, { singing: undefined, changedAt: Date.now() });
  tell(world, room, Told.Song, { type: 2 });
  tellSingers(world, room);
}

export function dropRequest(world: World, room: Room, request: SongRequest) {
  const hall = songHallOf(room);
  hall.waiting = hall.waiting.filter((other) => other !== request);
  tellSingers(world, room);
}

export function setScore(world: World, room: Room, request: SongRequest, score: number) {
  request.score = score;
  tellSingers(world, room, jumpIfPaid(world, room, request));
}

/** A new base price, a new mode or a reset clears all payments. */
export function setPrices(world: World, room: Room, { low = 0, mode = 0, price = 0, resets = false }) {
  const hall = songHallOf(room);
  if (resets || low || mode) {
    Object.assign(hall, { low: low || hall.low, mode: mode || hall.mode });
    hall.price = hall.low;
    for (const request of hall.waiting) Object.assign(request, { score: 0, hasJumped: false });
  }
  if (price) hall.price = price;
  tell(world, room, Told.Prices, pricesOf(room));
  tellSingers(world, room);
}

// Records for the app.

export const requestRecord = ({ people }: World, { id, singer, song, by, score }: SongRequest) => {
  const [sings, asks] = [people.get(singer), people.get(by)];
  return {
    record_id: id,
    sing_uid: singer,
    sing_nick: sings?.nick,
    sing_portrait: sings?.portrait,
    song,
    song_score: score,
    record_uid: by,
    record_nick: asks?.nick,
    record_portrait: asks?.portrait,
  };
};

export const pricesOf = (room: Room) => {
  const { low, price, mode } = songHallOf(room);
  return { low_price: low, cur_price: price, mode_array: MODES, select_mode: mode };
};
export const countOf = (room: Room) => {
  const { askers, made } = songHallOf(room);
  return { people: askers.size, song: made };
};

/** Status 1: free, 2: has requests, 3: is next, 4: sings. */
export function singersOf(room: Room) {
  const { singing, waiting } = songHallOf(room);
  return [...room.seats.values()].map((uid) => {
    const own = waiting.filter(({ singer }) => singer === uid);
    const status = singing?.singer === uid ? 4 : waiting[0]?.singer === uid ? 3 : own.length ? 2 : 1;
    return { uid, status, schedule: Math.max(0, ...own.map(({ score }) => score)) };
  });
}

/** `hasJumped`: the first place was bought. */
export function tellSingers(world: World, room: Room, hasJumped = false) {
  if (songHallOf(room).isOn) tell(world, room, Told.Singers, { users: singersOf(room), pos: hasJumped ? 1 : 0 });
}

/** One sample room begins with song requests. */
export function sampleSongs(world: World) {
  const room = world.rooms.all('SEVENFRIEND').find(({ name }) => name.includes('歌会'));
  if (!room) return;
  const [, ...singers] = room.seats.values();
  songHallOf(room).isOn = true;
  [...world.people.values()].slice(-4).forEach(({ id }, i) => {
    requestSong(world, room, id, singers[i % singers.length] ?? room.owner, SONGS[i]?.title ?? '', 66 - 10 * i);
  });
  const [first] = songHallOf(room).waiting;
  if (first) sing(world, room, first);
}

// The songs that each person can sing.

export interface OwnSong {
  song: string;
  song_id: number;
}
const songLists = new WeakMap<Person, OwnSong[]>();

/** Sample people know a few songs. */
export function songListOf(person: Person): OwnSong[] {
  const first = person.id % 5;
  const known = SONGS.slice(first, first + 3 + (person.id % 4)).map(({ title }, i) => ({
    song: title,
    song_id: i + 1,
  }));
  return songLists.get(person) ?? known;
}
export const setSongList = (person: Person, songs: OwnSong[]) => songLists.set(person, songs);
