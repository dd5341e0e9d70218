import type { InboxItem } from '#/platform/im/wire';
import { Faults } from '../faults';
import { Messages } from '../im/messages';
import { Scenes } from '../im/scenes';
import { StreamRooms } from '../stream/stream_rooms';
import { Accounts } from './accounts';
import { Affinities, meetOnMic, tellAffinity } from './affinities';
import { countForAngels } from './angel_games';
import type { Pledge } from './auctions';
import { Backpacks } from './backpacks';
import { Bonds } from './bonds';
import { BurstLamps } from './burst_lamps';
import { Calls } from './calls';
import { Cards } from './cards';
import { sampleCircle } from './close_friends';
import { type Club, sampleClubs } from './clubs';
import { Covers } from './covers';
import { DiamondShop } from './diamond_shop';
import { Dice } from './dice';
import { Evaluations } from './evaluations';
import { GiftShop } from './gift_shop';
import { announceGift } from './headlines';
import { Invitations } from './invitations';
import { freeSlotUnlessBack, tellChatRoom } from './karaoke_rooms';
import { removeSongsOfAbsent } from './ktv';
import { growLevel } from './levels';
import { Life } from './life';
import { tellLiveRank } from './live_ranks';
import { Looks } from './looks';
import { Manners } from './manners';
import { MarriageCards } from './marriage_cards';
import { Matches } from './matches';
import { Memberships } from './memberships';
import { beginTurn } from './mic';
import { Moments } from './moments';
import { Money } from './money';
import { NewcomerGifts } from './newcomer_gifts';
import { PaidGreetings } from './paid_greetings';
import { FIRST_NEW_ID, makePerson, newcomer, type Person } from './person';
import { Presents } from './presents';
import { noticeOf, PrivateCtrl, tellOfMoment } from './private_messages';
import { Rewards, tellTasks } from './rewards';
import { adminsOf, isShutOut } from './room_order';
import { Rooms } from './rooms';
import { GUESTS, MATCHMAKERS, type Row } from './sample_people';
import { tellSayLove } from './say_love';
import { SignIns } from './sign_ins';
import { sampleSongs, tellSingers } from './song_requests';
import { Vendors } from './vendors';
import { VipShop } from './vip_shop';
import { Visits } from './visits';
import { tellWish } from './wishes';
import { Withdrawals } from './withdrawals';

export type { Person } from './person';

/** An SMS that was never sent anywhere: its code can be read at /sandbox/. */
interface TextMessage {
  id: string;
  phone: string;
  code: string;
  time: number;
  used: boolean;
}

/** Kept over a restart of the server, so that logins stay valid and waiting messages arrive. */
interface Memory {
  people: Person[];
  sessions: [string, number][];
  tokens: [string, number][];
  phones: [string, number][];
  accounts?: [string, number][];
  waiting?: [number, InboxItem[]][];
}

/** May close rooms and lock accounts. */
const SUPERVISOR = '红娘云姐';
/** The mentor has recruited the apprentice, and is an administrator of all auction rooms. */
const [MENTOR, APPRENTICE] = ['红娘晓月', '红娘小满'];
/** Blocked by two users with an older version of the app. */
const BLOCKED = '罗家明';
const FRIENDS = ['周慕白', '方晴', '唐果', '宋暖', '魏然', '叶蓁蓁'];
const FIRST_ID = 100001;
const NEW_HERE = ['浙江·杭州', '浙江·杭州', '产品', '170', '本科', '刚来这里，想认识新朋友。'];

/** All that the stand-in services know. It is kept in memory and made anew at each start. */
export class World {
  readonly people = new Map<number, Person>();
  readonly faults = new Faults();
  readonly money = new Money();
  readonly presents = new Presents(this.money);
  readonly giftShop = new GiftShop();
  readonly diamondShop = new DiamondShop(this);
  readonly backpacks = new Backpacks();
  readonly affinities = new Affinities(this.presents);
  readonly accounts = new Accounts();
  readonly signIns = new SignIns();
  readonly evaluations: Evaluations;
  readonly likes = new Bonds(noticeOf(this, PrivateCtrl.LikeMe));
  readonly follows = new Bonds(noticeOf(this, PrivateCtrl.FollowMe));
  readonly closeFriends = new Bonds();
  readonly visits = new Visits(noticeOf(this, PrivateCtrl.Visitor));
  readonly blocks = new Bonds();
  /** Blocks of older versions of the app, which told only the message service. */
  readonly oldBlocks = new Bonds();
  /** Who follows whose auction and chat rooms. */
  readonly roomFollows = new Bonds();
  /** Who wrote to whom. The first message after a like is announced like the like itself. */
  readonly letters = new Bonds((from, to) => {
    if (this.likes.has(from, to) && !this.letters.has(from, to)) noticeOf(this, PrivateCtrl.LikeMe)(from, to);
  });
  /** Users who were only liked by the other, but want to see the conversation. */
  readonly unhidden = new Bonds();
  /** When each user last opened the lists of likes, visitors and so on. */
  readonly looks = new Looks();
  readonly invitations = new Invitations();
  readonly cards = new Cards();
  readonly pledges: Pledge[] = [];
  readonly rooms: Rooms;
  readonly clubs: Club[];
  /** Users who have turned off the notices of clubs. */
  readonly clubNoticesOff = new Set<number>();
  readonly marriageCards: MarriageCards;
  readonly memberships: Memberships;
  readonly newcomerGifts = new NewcomerGifts(this);
  readonly moments: Moments;
  readonly messages = new Messages(this);
  readonly scenes = new Scenes();
  readonly burstLamps = new BurstLamps(this.scenes);
  readonly streaming = new StreamRooms();
  readonly life = new Life(this);
  readonly manners = new Manners(this);
  readonly matches = new Matches(this);
  readonly paidGreetings = new PaidGreetings(this);
  readonly calls = new Calls(this);
  readonly rewards = new Rewards(this);
  readonly vendors = new Vendors();
  readonly vipShop = new VipShop(this);
  readonly withdrawals = new Withdrawals(this.money);
  readonly texts: TextMessage[] = [];
  /** Entries of the remote configuration that were changed at /sandbox/. */
  readonly config = new Map<string, object>();
  /** Uploads, by name. */
  readonly files = new Map<string, Buffer>();
  /** The last analytics events. */
  readonly events: Record<string, unknown>[] = [];
  /** Pictures for their rooms, by host. */
  readonly covers = new Covers();
  /** Hosts who signed the agreement. */
  readonly agreed = new Set<number>();
  /** Who has got the card with which newcomers are greeted. */
  readonly welcomed = new Set<number>();
  /** What users complained of. */
  readonly reports: Record<string, unknown>[] = [];
  /** The gift that each user wants for a close friendship. */
  readonly closeFriendGifts = new Map<number, number>();
  /** The gift that each singer wants for a song. */
  readonly songGifts = new Map<number, number>();
  /** Who registered with which number. */
  readonly phones = new Map<string, number>();
  /** Requests that nothing here answers. */
  readonly unanswered = new Set<string>();
  /** Requests whose answer is always the same. */
  readonly idle = new Set<string>();
  /** Takes one line for each request. */
  log: (line: string) => void = () => {};

  readonly #sessions = new Map<string, number>();
  readonly #tokens = new Map<string, number>();

  constructor() {
    const house = (row: Row, i: number, role: 0 | 1) =>
      this.people.set(FIRST_ID + i, makePerson(FIRST_ID + i, row, role));
    MATCHMAKERS.forEach((row, i) => void house(row, i, 1));
    GUESTS.forEach((row, i) => void house(row, MATCHMAKERS.length + i, 0));
    for (const { id } of this.people.values()) this.phones.set(`8613800${id}`, id);
    Object.assign(this.named(SUPERVISOR) ?? {}, { user_flag: 4 + 8 }); // certified, an administrator
    Object.assign(this.named(APPRENTICE) ?? {}, { recommend_uid: this.named(MENTOR)?.id });
    for (const name of ['陈默', '苏念']) this.oldBlocks.set(this.named(name)?.id ?? 0, this.named(BLOCKED)?.id ?? 0);
    this.#connectPeople();
    sampleCircle(this, FRIENDS);
    const everybody = [...this.people.values()];
    this.rooms = new Rooms(everybody);
    for (const room of this.rooms.all('ROOMPLAY')) adminsOf(room).add(this.named(MENTOR)?.id ?? 0);
    sampleSongs(this);
    this.evaluations = new Evaluations(everybody);
    this.clubs = sampleClubs(everybody);
    this.marriageCards = new MarriageCards(everybody);
    this.memberships = new Memberships(everybody);
    this.moments = new Moments(everybody);
    this.#connectParts();
  }

  get guests(): Person[] {
    return [...this.people.values()].filter((person) => !person.role);
  }

  named(nick: string): Person | undefined {
    return [...this.people.values()].find((person) => person.nick === nick);
  }

  /** Whether a user may join the streams and messages of a room. */
  isOpenTo(roomId: string, uid: number): boolean {
    const room = this.rooms.get(roomId);
    return !room || !isShutOut(this, room, uid);
  }

  /** A new user with nothing but a name. */
  register(nick: string, gender: Person['gender'] = 0): Person {
    const id = Math.max(FIRST_NEW_ID - 1, ...this.people.keys()) + 1;
    const person = newcomer(id, nick, gender);
    this.people.set(id, person);
    return person;
  }

  /** A new user with a complete profile, for lab pages and tests. */
  settle(nick: string, gender: 1 | 2 = 2, role: 0 | 1 = 0): Person {
    const { id } = this.register(nick);
    const person = makePerson(id, [nick, gender === 1 ? 'f' : 'm', '28', ...NEW_HERE], role);
    this.people.set(id, person);
    return person;
  }

  /** A new session with which this person's app makes its requests. */
  logIn(id: number): string {
    const session = crypto.randomUUID();
    this.#sessions.set(session, id);
    return session;
  }

  /** Ends all sessions of a user. */
  logOut(id: number) {
    for (const [session, owner] of this.#sessions) if (owner === id) this.#sessions.delete(session);
  }

  personOfSession(session: string): Person | undefined {
    return this.people.get(this.#sessions.get(session) ?? 0);
  }

  /** A new token with which this person's app enters the message services. */
  issueToken(id: number): string {
    const token = crypto.randomUUID();
    this.#tokens.set(token, id);
    return token;
  }

  personOfToken(token: string): Person | undefined {
    return this.people.get(this.#tokens.get(token) ?? 0);
  }

  remember(): Memory {
    return {
      people: [...this.people.values()].filter(({ id }) => id >= FIRST_NEW_ID),
      sessions: [...this.#sessions],
      tokens: [...this.#tokens],
      phones: [...this.phones],
      accounts: [...this.accounts.owners],
      waiting: this.messages.waiting(),
    };
  }

  recall({ people, sessions, tokens, phones, accounts = [], waiting = [] }: Memory) {
    for (const person of people) this.people.set(person.id, person);
    for (const [session, id] of sessions) this.#sessions.set(session, id);
    for (const [token, id] of tokens) this.#tokens.set(token, id);
    for (const [phone, id] of phones) this.phones.set(phone, id);
    for (const [account, id] of accounts) this.accounts.owners.set(account, id);
    this.messages.recall(waiting);
  }

  /** What happens in one part of the world shows in the others. */
  #connectParts() {
    this.rooms.onSeats = (room) => {
      tellChatRoom(this, room, 'slots');
      removeSongsOfAbsent(this, room);
      tellSingers(this, room);
    };
    this.moments.onNotice = (notice) => tellOfMoment(this, notice);
    this.streaming.on('publish', ({ userId, extraInfo }, roomId) => {
      const room = this.rooms.get(roomId);
      if (room) {
        beginTurn(room, Number(userId), extraInfo);
        meetOnMic(this, room, Number(userId));
        tellTasks(this, room);
      }
      this.calls.onPublish(roomId, Number(userId));
    });
    this.streaming.on('unpublish', ({ userId }, roomId) => this.calls.onUnpublish(roomId, Number(userId)));
    this.streaming.on('logout', (userId, roomId) => this.calls.onLogout(roomId, Number(userId)));
    this.streaming.on('leave', (userId, roomId) => {
      this.calls.onLeave(roomId, Number(userId));
      freeSlotUnlessBack(this, roomId, Number(userId));
    });
    this.streaming.mayEnter = (roomId, userId) => this.isOpenTo(roomId, Number(userId));
    this.presents.onGiven = (from, to, gift, num) => {
      tellAffinity(this, from, to, gift.price * num);
      tellWish(this, from, to, gift, num);
      announceGift(this, from, to, gift, num);
      tellLiveRank(this, from, to);
      countForAngels(this, to);
      tellSayLove(this, to, gift, num);
      growLevel(this, from, gift.price * num);
      this.calls.onGift(from, to, gift, num);
      const room = this.rooms.with(to);
      if (room?.owner === to) tellTasks(this, room);
    };
  }

  /** Sample people follow, like and visit each other. */
  #connectPeople() {
    const dice = new Dice('mingle');
    const everybody = [...this.people.values()];
    for (const { id, gender } of everybody) {
      const others = everybody.filter((other) => other.gender !== gender);
      for (const other of dice.some(others, 6)) this.follows.set(id, other.id);
      for (const other of dice.some(others, 5)) this.likes.set(id, other.id);
      for (const other of dice.some(others, 8)) this.visits.pretend(id, other.id);
    }
  }
}
