import { Bonds } from './bonds';
import type { Person } from './person';
import { rowsOf } from './table';

export type RoomKind =
  | 'LIVE'
  | 'PRIVATE'
  | 'PRIVATEVOICE'
  | 'SEVENROOM'
  | 'SEVENFRIEND'
  | 'VOICE'
  | 'ANGEL'
  | 'ROOMPLAY'
  | 'ROOMCHAT'
  | 'ROOM_COMPANY';

export interface Room {
  id: string;
  /** Of the present broadcast. */
  liveId: string;
  kind: RoomKind;
  name: string;
  notice: string;
  /** "chat" or "ktv" in a chat room. */
  game: string;
  /** Empty where the host's portrait stands for the room. */
  picture: string;
  owner: number;
  /** Who is on the mic, by seat; the host has seat 0. */
  seats: Map<number, number>;
  audience: Set<number>;
  /** Everybody who has been here, the host apart. */
  visitors: Set<number>;
  startedAt: number;
  /** 0 while it runs. */
  endedAt: number;
  /** Until when the room leads the lists: `hotUntil` by a card, `topUntil` because it was pinned. */
  hotUntil: number;
  topUntil: number;
  /** Whether it celebrates a birthday; undefined until the host has chosen. */
  isBirthday?: boolean;
}

/** What a feature keeps about each room, until the room is gone. */
export function perRoom<T>(make: (room: Room) => T): (room: Room) => T {
  const kept = new WeakMap<Room, T>();
  return (room) => {
    const value = kept.get(room) ?? make(room);
    kept.set(room, value);
    return value;
  };
}

const SEATS: Partial<Record<RoomKind, number>> = {
  SEVENROOM: 7,
  SEVENFRIEND: 7,
  VOICE: 7,
  ANGEL: 7,
  ROOMPLAY: 9,
  ROOMCHAT: 6,
  ROOM_COMPANY: 2,
};

/** Kind, host, name, notice, then who is on the mic. */
const ROOMS = rowsOf(`
LIVE | 红娘晓月 | 西湖晚风，遇见你 | 今晚想认识杭州和周边的朋友，先听听彼此的声音。 | 苏念 | 陈默
LIVE | 红娘婉秋 | 慢慢聊，不着急 | 女嘉宾喜欢评弹和桂花糕，上麦前想好第一句话。 | 夏初见
LIVE | 月老老周 | 巴适的龙门阵 | 川渝老乡优先，外地朋友也欢迎。 | 小雨不打伞 | 赵长风
LIVE | 红娘春丽 | 实在人的相亲角 | 有啥说啥，别藏着掖着。 | 韩东升
LIVE | 红娘静姝 | 三十岁以后的心动 | 聊聊生活习惯，比聊条件更重要。 | 许知意 | 顾北
LIVE | 红娘佳慧 | 中原姻缘一线牵 | 男嘉宾会做烩面，女嘉宾你来评评。 | 冯小满
LIVE | 红娘若溪 | 山城夜话 | 江边的灯亮了，适合说心里话。 | 李小棠
LIVE | 红娘知夏 | 津津有味的缘分 | 保准乐呵，进来听听。
SEVENFRIEND | 红娘小满 | 今晚谁来讲故事 | 每人一个小时候的故事，笑点低的请坐后排。 | 江一舟 | 孟小七 | 马小北
SEVENFRIEND | 月老大刘 | 东北唠嗑大舞台 | 不冷场是我的本事，敢上麦是你的勇气。 | 姜小鱼 | 白露
SEVENFRIEND | 红娘桃子 | 湘江边的歌会 | 想唱就唱，跑调也鼓掌。 | 唐果 | 邵阳
VOICE | 红娘安然 | 海风电台 | 关灯，戴耳机，听陌生人说晚安。 | 杨帆 | 叶蓁蓁
VOICE | 红娘诗雨 | 雨天适合听你说话 | 今天的话题：你收到过最好的礼物。 | 吴海生
ANGEL | 红娘云姐 | 春城天使屋 | 猜猜谁是你的守护天使。 | 杜若 | 程远
ROOMPLAY | 月老阿诚 | 羊城心愿派对 | 说出一个小心愿，看看谁愿意陪你实现。 | 温如言 | 阿杰爱做饭
PRIVATE | 月老书恒 | 长安一对一 | 想安静聊聊的，来这里。
PRIVATE | 红娘兰芝 | 认真的两个人 | 一次只陪两位，慢慢了解。 | 方晴
PRIVATEVOICE | 红娘美玲 | 只听声音的约会 | 先喜欢声音，再见面。
ROOMCHAT | 红娘雪梅 | 热炕头闲聊 | 瓜子花生备好了。 | 石磊 | 云朵朵
ROOMCHAT | 月老子谦 | 下班以后唱会儿歌 | 点歌排队，主唱有水喝。 | 魏然`);

/** Every room of the world and who is in it. Nobody is in two rooms at once. */
export class Rooms {
  /** Sample people on a mic, until an app logs in as them. */
  readonly actors = new Set<number>();
  /** Called when a sample person comes to a mic, and when they leave it. */
  onAct: (room: Room, seat: number, uid: number) => void = () => {};
  onRelease: (uid: number) => void = () => {};
  /** Called when a seat was taken or left. */
  onSeats: (room: Room) => void = () => {};
  /** Who was on whose mic. */
  readonly turns = new Bonds();
  readonly #rooms = new Map<string, Room>();
  readonly #ended: Room[] = [];
  #made = 0;

  constructor(people: Person[]) {
    const idOf = (nick: string) => people.find((person) => person.nick === nick)?.id ?? 0;
    for (const [kind, host = '', name = '', notice, ...guests] of ROOMS) {
      const room = this.open(idOf(host), kind as RoomKind, {
        name,
        notice,
        game: name.includes('歌') ? 'ktv' : 'chat',
      });
      for (const nick of guests) {
        const guest = people.find((person) => person.nick === nick);
        if (guest) this.sit(room, guest);
      }
      for (const uid of room.seats.values()) this.actors.add(uid);
    }
  }

  /** Takes a sample person off the mic because an app has logged in as them. A host's room closes. */
  release(uid: number) {
    if (!this.actors.has(uid)) return;
    const room = this.with(uid);
    if (room?.owner === uid) this.close(room.id);
    else this.leave(uid);
  }

  /** Puts a sample person on the mic. False if every seat is taken. */
  act(room: Room, person: Person): boolean {
    const seat = this.sit(room, person);
    if (seat === undefined) return false;
    this.actors.add(person.id);
    this.onAct(room, seat, person.id);
    return true;
  }

  #dismiss(uid: number) {
    if (this.actors.delete(uid)) this.onRelease(uid);
  }

  /** Pushed ones first; of the others, the newest last. */
  all(...kinds: RoomKind[]): Room[] {
    const rooms = [...this.#rooms.values()].filter((room) => !kinds.length || kinds.includes(room.kind));
    return rooms.sort((a, b) => Number(isPushed(b)) - Number(isPushed(a)));
  }

  /** The running room of each owner, or else the last one. */
  latest(kind: RoomKind): Room[] {
    const rooms = [...this.#ended, ...this.#rooms.values()].filter((room) => room.kind === kind);
    return [...new Map(rooms.map((room) => [room.owner, room])).values()];
  }

  get(id: string): Room | undefined {
    return this.#rooms.get(id);
  }

  /** The room of a broadcast, also of one that has just ended. */
  live(liveId: string): Room | undefined {
    return [...this.#rooms.values(), ...this.#ended].findLast((room) => room.liveId === liveId);
  }

  /** The room in which a user is, on the mic or listening. */
  with(uid: number): Room | undefined {
    return this.all().find((room) => isIn(room, uid));
  }

  /** `by`: the user who opens it, if that isn't the owner. */
  open(owner: number, kind: RoomKind, about: Partial<Room>, by = owner): Room {
    if (kind !== 'ROOM_COMPANY') this.leave(by); // the host of a call room joins it once it is open
    const number = 880001 + this.#made++;
    const room: Room = {
      id: String(number),
      liveId: `${number}01`,
      kind,
      name: '',
      notice: '',
      game: '',
      picture: '',
      owner,
      seats: new Map(by === owner ? [[0, owner]] : []),
      audience: new Set(by === owner ? [] : [by]),
      visitors: new Set(),
      startedAt: Date.now(),
      endedAt: 0,
      hotUntil: 0,
      topUntil: 0,
      ...about,
    };
    this.#rooms.set(room.id, room);
    return room;
  }

  close(id: string) {
    const room = this.#rooms.get(id);
    if (!room) return;
    room.endedAt = Date.now();
    this.#ended.push(room);
    if (this.#ended.length > KEPT) this.#ended.shift();
    for (const uid of room.seats.values()) this.#dismiss(uid);
    this.#rooms.delete(id);
  }

  enter(room: Room, uid: number) {
    if (seatOf(room, uid) !== undefined) return;
    this.leave(uid);
    room.audience.add(uid);
    room.visitors.add(uid);
  }

  /** From the mic into the audience. */
  stepDown(room: Room, uid: number) {
    if ((uid === room.owner && !outlivesHost(room)) || seatOf(room, uid) === undefined) return;
    this.leave(uid);
    this.enter(room, uid);
  }

  leave(uid: number) {
    for (const room of this.#rooms.values()) {
      room.audience.delete(uid);
      const seat = seatOf(room, uid);
      if (seat === undefined || (seat === 0 && !outlivesHost(room))) continue;
      room.seats.delete(seat);
      this.#dismiss(uid);
      this.onSeats(room);
    }
  }

  /** Returns the seat, or undefined if none is free. */
  sit(room: Room, person: Person, wanted = guestSeats(room, person.gender)): number | undefined {
    const seat = wanted.find((number) => !room.seats.has(number));
    if (seat === undefined || (seat === 0 && person.id !== room.owner)) return;
    this.leave(person.id);
    room.seats.set(seat, person.id);
    room.visitors.add(person.id);
    if (room.kind !== 'ROOM_COMPANY') this.turns.set(person.id, room.owner);
    this.onSeats(room);
    return seat;
  }
}

/** How many ended rooms are kept for their statistics. */
const KEPT = 50;

/** Whether a room stays open while its host is away. */
export const outlivesHost = ({ kind }: Room) => kind === 'ROOMCHAT';

export const isPushed = ({ hotUntil, topUntil }: Room) => Math.max(hotUntil, topUntil) > Date.now();

/** The seats for a guest. In rooms for three there is one for each gender. */
export function guestSeats({ kind }: Room, gender = 0): number[] {
  const seats = SEATS[kind];
  return seats ? Array.from({ length: seats - 1 }, (_, i) => i + 1) : [gender];
}

/** Hosts can be in two rooms: their own, and one that they visit. */
export const isIn = (room: Room, uid: number) => room.audience.has(uid) || seatOf(room, uid) !== undefined;

export function seatOf(room: Room, uid: number): number | undefined {
  for (const [seat, id] of room.seats) if (id === uid) return seat;
}

/** The stream that a user on the mic publishes. */
export const streamOf = (room: Room, uid: number) => `${room.liveId}_${uid}`;
