/*
 * Makes rooms look lively while somebody is online. Requests reach `see`, which notes the visitor
 * and starts a timer once `begin` was called. Each beat then leads the songs and picks one action
 * by chance: talk, a gift, a move or a comment. With no visitor left, the timer stops until the
 * next request. The server acts just for people without an app, so a login takes a person out of
 * its hands.
 */
import { Dice } from './dice';
import { gifts } from './gifts';
import { Ctrl, tellRoom } from './room_messages';
import { isShutOut, termOf } from './room_order';
import type { Room } from './rooms';
import { leadSongs } from './song_requests';
import type { World } from './world';

const BEAT = 3000;
/** A user without requests for so long is offline. */
const GONE = 90_000;

const TALK = [
  '大家晚上好呀',
  '刚进来，聊到哪儿了？',
  '主持人声音真好听',
  '这位嘉宾笑起来好温柔',
  '第一次来，请多关照',
  '哈哈哈哈笑到邻居敲门',
  '有没有同城的朋友？',
  '先听一会儿，有点紧张',
  '说得好真诚，鼓掌',
  '今天下班早，来坐坐',
  '外面下雨了，屋里很暖',
  '可以上麦唱首歌吗？',
  '我也喜欢爬山！',
  '这首歌我妈妈常听',
  '慢慢来，缘分不赶时间',
  '记笔记了，原来要这样聊天',
];
const HOSTING = [
  '欢迎刚进来的朋友，找个舒服的位置坐',
  '想认识台上嘉宾的，可以申请上麦哦',
  '我们先聊聊最近开心的一件小事',
  '不着急，慢慢说，大家都在听',
  '有没有人想为嘉宾唱一首？',
  '喜欢就大方一点，害羞也没关系',
];
const COMMENTS = [
  '拍得真好看',
  '读完心里暖暖的',
  '我也想去！',
  '生活就该这样',
  '抱抱你',
  '这也太有意思了',
  '羡慕，明天也试试',
];

/** What sample people do while a user is online: they come and go, write, give gifts and comment. */
export class Life {
  readonly #world: World;
  readonly #dice = new Dice('life');
  /**
   * User id to the time of the last request, in milliseconds.
   */
  readonly #visitors = new Map<number, number>();
  /** Sample people who move from room to room. */
  readonly #strollers = new Set<number>();
  /**
   * How many lines each list has given so far, with the array itself as the key.
   */
  readonly #turns = new Map<string[], number>();
  #begun = false;
  #timer: NodeJS.Timeout | undefined;

  constructor(world: World) {
    this.#world = world;
  }

  begin() {
    this.#begun = true;
  }

  /** Called for each request of an app. */
  see(uid: number) {
    this.#visitors.set(uid, Date.now());
    this.#world.rooms.release(uid);
    // Just those whom the server has moved into a room are taken out. Users who entered by
    // themselves aren't in this set and stay.
    if (this.#strollers.delete(uid)) this.#takeOut(uid);
    // One timer serves all visitors, as `??=` starts none while another runs.
    if (this.#begun) this.#timer ??= setInterval(() => this.#beat(), BEAT);
  }

  /** Whether an app is logged in as this person. Otherwise the server acts for them. */
  isUser(uid: number): boolean {
    return this.#visitors.has(uid) || this.#world.messages.isHere(uid);
  }

  #beat() {
    for (const [uid, time] of this.#visitors) if (Date.now() - time > GONE) this.#visitors.delete(uid);
    if (!this.#visitors.size) {
      clearInterval(this.#timer);
      this.#timer = undefined;
      return;
    }
    for (const room of this.#world.rooms.all('SEVENFRIEND')) leadSongs(this.#world, room);
    const rooms = this.#world.rooms.all();
    if (!rooms.length) return;
    // Talk and gifts go to rooms where a visitor can see them.
    const watched = rooms.filter((one) => inside(one).some((uid) => this.#visitors.has(uid)));
    const room = watched.length ? this.#dice.pick(watched) : undefined;
    const chance = this.#dice.roll();
    // A roll of 0.3 talks, 0.55 gives, 0.7 moves somebody and 0.9 comments. With no visitor in a
    // room, the first two cases fall through, so all below 0.85 is a move, in a room picked from
    // all.
    if (room && chance < 0.5) this.#talk(room);
    else if (room && chance < 0.6) this.#give(room);
    else if (chance < 0.85) this.#move(room ?? this.#dice.pick(rooms));
    else this.#comment();
  }

  #talk(room: Room) {
    const speakers = this.#sampleIn(room).filter((uid) => !termOf(room, 'mute', uid));
    if (!speakers.length) return;
    const speaker = this.#dice.pick(speakers);
    const content = this.#next(speaker === room.owner ? HOSTING : TALK);
    const extra = { live_id: room.liveId, action_token: '' };
    this.#world.messages.sendRoom(room.id, speaker, 'RC:TxtMsg', { content, extra });
  }

  #give(room: Room) {
    if (!room.seats.size) return;
    const person = this.#world.people.get(this.#dice.pick([...room.seats.values()]));
    // Neither the receiver nor the owner gives. If nobody else is there, `from` is undefined and
    // the beat passes without a gift.
    const [from] = this.#dice.some(
      this.#sampleIn(room).filter((uid) => uid !== person?.id && uid !== room.owner),
      1,
    );
    if (!from || !person) return;
    const gift = this.#dice.pick(gifts.all.filter(({ price, lucky_gift }) => price < 200 && !lucky_gift));
    // Pays in the exact price first, so that giving doesn't depend on what the sample person has
    // left.
    this.#world.money.earn(from, 'diamond', gift.price, '充值');
    this.#world.presents.give(from, [person.id], gift);
    const extra = {
      gift: JSON.stringify(gift),
      gift_count: 1,
      recipient_name: person.nick,
      recipient_gender: person.gender,
      recipient_id: person.id,
      isFindGift: false,
      uuid: crypto.randomUUID(),
    };
    tellRoom(this.#world, room, Ctrl.Gift, extra, { from, target: person.id });
  }

  /** A sample person enters the room, or leaves it. */
  #move(room: Room) {
    const { rooms, guests } = this.#world;
    // Seated people stay where they are; only listeners and those outside all rooms move.
    const free = guests.filter(
      (guest) => !this.isUser(guest.id) && !rooms.all().some((other) => onMic(other, guest.id)),
    );
    if (!free.length) return;
    const { id } = this.#dice.pick(free);
    // Read before `#takeOut`, after which the old room can't be found any more.
    const left = rooms.with(id);
    this.#strollers.delete(id);
    this.#takeOut(id);
    // For somebody who was in this very room, the move was to leave it. Others have left their old
    // room by now, even if they can't enter this one.
    if (left === room || /PRIVATE|COMPANY/.test(room.kind) || isShutOut(this.#world, room, id)) return;
    rooms.enter(room, id);
    this.#strollers.add(id);
    tellRoom(this.#world, room, Ctrl.Join, { is_newbie: false, source: 'Android' }, { from: id });
  }

  #takeOut(uid: number) {
    const { rooms } = this.#world;
    const room = rooms.with(uid);
    // Told before leaving, while the room is still known.
    if (room) tellRoom(this.#world, room, Ctrl.Leave, {}, { from: uid });
    rooms.leave(uid);
  }

  #comment() {
    const { moments, guests } = this.#world;
    const writers = guests.filter((guest) => !this.isUser(guest.id));
    if (!writers.length) return;
    // One of the first ten moments in the list. It gets a like each time and a comment on top in
    // some cases.
    const moment = this.#dice.pick(moments.list().slice(0, 10));
    const { id } = this.#dice.pick(writers);
    moments.like(moment, id);
    if (this.#dice.chance(0.4)) moments.comment(moment, id, this.#next(COMMENTS));
  }

  /** The lines in turn, so that none is repeated soon. */
  #next(lines: string[]): string {
    // Starts over after the last line: with the 6 of `HOSTING`, turns 0 to 5 give each one once
    // and turn 6 the first again. All rooms share the count.
    const turn = this.#turns.get(lines) ?? 0;
    this.#turns.set(lines, turn + 1);
    return lines[turn % lines.length] ?? '';
  }

  /** The sample people in a room. */
  #sampleIn(room: Room): number[] {
    return inside(room).filter((uid) => !this.isUser(uid));
  }
}

/**
 * Both helpers read the room as it is now, so their results are fresh arrays that go stale once
 * somebody moves.
 */
const inside = ({ seats, audience }: Room) => [...seats.values(), ...audience];
const onMic = ({ seats }: Room, uid: number) => [...seats.values()].includes(uid);
