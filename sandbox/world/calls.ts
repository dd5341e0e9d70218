import { refuse } from '../refusal';
import { after } from './after';
import { runMeter } from './mic';
import { dateTime, type Person } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import { roomRecord } from './records';
import { type Room, streamOf } from './rooms';
import type { World } from './world';

/** What the two tell each other, and the server them. */
export const Action = { Call: 1, Cancel: 2, Refuse: 3, Answer: 4, Start: 5, TimeOut: 6, Busy: 7 } as const;

/** How a call ended: its number, and what the caller and the other read. */
const Outcome = {
  missed: [1, '对方未接听', '未接来电'],
  cancelled: [2, '已取消', '对方已取消'],
  refused: [3, '对方已拒绝', '已拒绝'],
  talked: [4, '', ''],
} as const;

export interface Call {
  id: number;
  caller: Person;
  receiver: Person;
  time: number;
  state: 'rings' | 'answered' | 'over';
  outcome: keyof typeof Outcome;
  /** Where the two are, once they see each other. */
  room?: Room;
}

const THINKING = 4000;
const RINGS = 60_000;
/** In diamonds. */
const MINUTE_PRICE = 50;
/** By whom somebody may want to be called. */
export const CALLERS = ['所有人', '我关注的人', '互相关注的人', '不接受来电'];

/** Video calls of two people. Men pay for them. */
export class Calls {
  /** By whom somebody wants to be called, counted from 1. */
  readonly choices = new Map<number, number>();
  readonly #world: World;
  readonly #all: Call[] = [];

  constructor(world: World) {
    this.#world = world;
  }

  /** The newest first. */
  of(uid: number): Call[] {
    return this.#all.filter(({ caller, receiver }) => [caller.id, receiver.id].includes(uid)).reverse();
  }

  ringing(uid: number): Call | undefined {
    return this.of(uid).find(({ receiver, state }) => receiver.id === uid && state === 'rings');
  }

  call(caller: Person, receiver: Person): Call {
    if (caller.gender === receiver.gender) throw refuse(1205, '只能和异性视频通话');
    if (!this.#isWelcome(caller.id, receiver.id)) throw refuse(1206, '对方设置了权限，暂时无法呼叫');
    const isElsewhere = this.#world.rooms.with(receiver.id) && !this.#roomOf(caller, receiver);
    if (isElsewhere || this.ringing(receiver.id)) throw refuse(1207, '对方在忙，请一会再试吧');
    const call = this.#write(caller, receiver);
    this.#tell(call, receiver, Action.Call);
    if (!this.#world.life.plays(receiver.id)) after(THINKING, () => this.#answerAsSample(call));
    after(RINGS, () => {
      if (call.state !== 'rings') return;
      call.state = 'over';
      for (const person of [caller, receiver]) this.#tell(call, person, Action.TimeOut);
    });
    return call;
  }

  answer(uid: number, id: number) {
    const call = this.#find(uid, id);
    if (call.state !== 'rings') throw refuse(1209, '通话已结束');
    call.state = 'answered';
    this.#tell(call, call.caller, Action.Answer);
  }

  /** Before the two have seen each other. */
  end(uid: number, id: number, action: number) {
    const call = this.#find(uid, id);
    if (call.state === 'over') throw refuse(1209, '通话已结束');
    const isCancelled = action === Action.Cancel;
    call.state = 'over';
    call.outcome = isCancelled ? 'cancelled' : 'refused';
    this.#tell(call, isCancelled ? call.receiver : call.caller, action);
  }

  /** Opens a room for both, or gives the one where they still are. The woman is the host. */
  start(host: Person, guest: Person, id: number, startWay = ''): Room {
    const { life, rooms } = this.#world;
    if (host.gender !== 1) throw refuse(1211, '请等待女嘉宾开启视频');
    const call = id ? this.#find(host.id, id) : this.#write(host, guest);
    if (id && call.state === 'rings') throw refuse(1208, '对方还没有接听');
    const about = { name: `${host.nick}的小屋`, game: 'company' };
    const room = this.#roomOf(host, guest) ?? rooms.open(host.id, 'ROOM_COMPANY', about);
    Object.assign(call, { state: 'answered', outcome: 'talked', room });
    const told = { room_info: roomRecord(this.#world, room), stream_id: streamOf(room, guest.id), start_way: startWay };
    this.#tell(call, guest, Action.Start, told);
    if (!life.plays(guest.id)) rooms.act(room, guest);
    if (!life.plays(host.id)) {
      rooms.actors.add(host.id);
      rooms.onAct(room, 0, host.id);
    }
    return room;
  }

  join(guest: Person, liveId: string) {
    const { money, rooms } = this.#world;
    const room = this.of(guest.id).find((call) => call.room?.liveId === liveId)?.room;
    if (!room || room.endedAt) throw refuse(1209, '通话已结束');
    if (room.owner === guest.id || room.seats.get(1) === guest.id) return;
    money.spend(guest.id, 'diamond', MINUTE_PRICE, '视频通话');
    money.earn(room.owner, 'coin', MINUTE_PRICE / 2, '视频通话', guest.id);
    rooms.sit(room, guest);
    runMeter(this.#world, room, guest.id, MINUTE_PRICE);
  }

  /** What a past call looks like to one of the two. */
  record({ caller, outcome, receiver, room, time }: Call, uid: number) {
    const isMine = caller.id === uid;
    const other = isMine ? receiver : caller;
    const [status, mine, theirs] = Outcome[outcome];
    const [start, end] = [room?.startedAt ?? 0, room?.endedAt || Date.now()];
    const seconds = room ? Math.floor((end - start) / 1000) : 0;
    const digits = (number: number) => String(Math.floor(number)).padStart(2, '0');
    return {
      uid: other.id,
      nick: other.nick,
      portrait: other.portrait,
      status,
      status_text: isMine ? mine : theirs,
      duration: `${digits(seconds / 60)}:${digits(seconds % 60)}`,
      money: ((room ? this.#earned(room.owner, start, end) : 0) / 25).toFixed(2),
      create_time: dateTime(time),
    };
  }

  /** Where the two are together. */
  #roomOf(one: Person, other: Person): Room | undefined {
    const calls = this.of(one.id).filter(({ caller, receiver }) => [caller, receiver].includes(other));
    return calls.find(({ room }) => room && !room.endedAt)?.room;
  }

  #earned(uid: number, start: number, end: number): number {
    const bills = this.#world.money
      .bills(uid)
      .filter(({ to_uid, to_money_kind }) => to_uid === uid && to_money_kind === 'coin');
    const during = bills.filter(({ trans_time: at }) => at >= dateTime(start) && at <= dateTime(end));
    return during.reduce((sum, { to_num }) => sum + to_num, 0);
  }

  #isWelcome(caller: number, receiver: number): boolean {
    const { blocks, follows } = this.#world;
    const choice = this.choices.get(receiver);
    if (blocks.has(receiver, caller) || choice === 4) return false;
    return choice === 3 ? follows.mutual(receiver, caller) : choice !== 2 || follows.has(receiver, caller);
  }

  #answerAsSample({ id, caller, receiver, state }: Call) {
    if (state !== 'rings') return;
    this.answer(receiver.id, id);
    if (receiver.gender === 1) after(THINKING, () => this.start(receiver, caller, id));
  }

  #write(caller: Person, receiver: Person): Call {
    const id = this.#all.length + 1;
    const call: Call = { id, caller, receiver, time: Date.now(), state: 'rings', outcome: 'missed' };
    this.#all.push(call);
    return call;
  }

  #tell({ id, caller, receiver }: Call, to: Person, action: number, more: object = {}) {
    const from = to === caller ? receiver : caller;
    const extra = { action_type: action, company_record_id: String(id), ...more };
    tellUser(this.#world, to.id, PrivateCtrl.CallAction, extra, from.id);
  }

  #find(uid: number, id: number): Call {
    const call = this.of(uid).find((one) => one.id === id);
    if (!call) throw refuse(1209, '通话已结束');
    return call;
  }
}
