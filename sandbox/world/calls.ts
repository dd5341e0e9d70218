import { refuse } from '../refusal';
import { after } from './after';
import type { Gift } from './gifts';
import { isMetered, runMeter, stopMeter } from './mic';
import { YUAN } from './money';
import { dateTime, type Person } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import { roomRecord } from './records';
import { Ctrl, tellRoom } from './room_messages';
import { perRoom, type Room, seatOf, streamOf } from './rooms';
import type { World } from './world';

/** The steps of a call, by the server's numbers. */
export const Action = { Call: 1, Cancel: 2, Refuse: 3, Answer: 4, Start: 5, TimeOut: 6, Busy: 7 } as const;

/** How a call ended: the server's numbers for it in the list of calls and in a chat, and the texts for both users. */
const Outcome = {
  missed: { inList: 1, inChat: 3, forCaller: '对方未接听', forReceiver: '未接来电' },
  cancelled: { inList: 2, inChat: 2, forCaller: '已取消', forReceiver: '对方已取消' },
  refused: { inList: 3, inChat: 4, forCaller: '对方已拒绝', forReceiver: '已拒绝' },
  talked: { inList: 4, inChat: 1, forCaller: '', forReceiver: '' },
  busy: { inList: 1, inChat: 5, forCaller: '对方忙线中', forReceiver: '未接来电' },
} as const;

export interface Call {
  id: number;
  caller: Person;
  receiver: Person;
  time: number;
  state: 'rings' | 'answered' | 'over';
  outcome: keyof typeof Outcome;
  /** Opened by the woman's app. */
  room?: Room;
  /** Since when both streams run; undefined while one is missing. */
  together?: number;
  /** Milliseconds in which both ran before; undefined if they never did. */
  talked?: number;
}

const THINKING = 4000;
const RINGS = 60_000;
/** Time from the answer to the open room. */
const OPENS = 30_000;
/** A call is cancelled when the caller's app has been offline for so long. */
const GONE = 6000;
/** How long a room waits for a lost stream to come back. */
const PATIENCE = 40_000;
/** In diamonds. */
export const MINUTE_PRICE = 50;
/** The settings for who may call a user. */
export const CALLERS = ['所有人', '我关注的人', '互相关注的人', '不接受来电'];

/** Video calls of two people. Men pay for them. */
export class Calls {
  /** Each user's choice among `CALLERS`, counted from 1. */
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

  /** The call in which a user is, ringing or answered. */
  liveOf(uid: number): Call | undefined {
    return this.of(uid).find(({ state }) => state !== 'over');
  }

  call(caller: Person, receiver: Person): Call {
    if (caller.gender === receiver.gender) throw refuse(1205, '只能和异性视频通话');
    if (!this.#isWelcome(caller.id, receiver.id)) throw refuse(1206, '对方设置了权限，暂时无法呼叫');
    const before = this.liveOf(caller.id);
    if (before?.caller === receiver && before.state === 'rings') throw refuse(1207, '对方正在呼叫你');
    // The caller's app was restarted.
    if (before?.caller === caller && !before.room) this.#finish(before, 'cancelled', Action.Cancel);
    const call = this.#write(caller, receiver);
    if (!this.together(caller.id, receiver.id) && this.#isBusy(receiver.id, call)) {
      this.#finish(call, 'busy');
      throw refuse(1207, '对方在忙，请一会再试吧');
    }
    this.#tell(call, receiver, Action.Call);
    if (!this.#world.life.isUser(receiver.id)) after(THINKING, () => this.#answerAsSample(call));
    after(RINGS, () => call.state === 'rings' && this.#finish(call, 'missed', Action.TimeOut));
    this.#watch(call);
    return call;
  }

  answer(uid: number, id: number) {
    const call = this.#find(uid, id);
    if (call.state !== 'rings' || call.receiver.id !== uid) throw refuse(1209, '通话已结束');
    call.state = 'answered';
    this.#tell(call, call.caller, Action.Answer);
    after(OPENS, () => call.room || this.#finish(call, 'cancelled', Action.TimeOut));
  }

  /** The caller cancels, or the called user refuses. `id` 0: the caller's app doesn't know it yet. */
  end(uid: number, id: number, action: number) {
    const call = this.#find(
      uid,
      id || this.of(uid).find(({ caller, state }) => caller.id === uid && state === 'rings')?.id,
    );
    if (call.state === 'over') throw refuse(1209, '通话已结束');
    const isCancelled = action === Action.Cancel;
    this.#finish(call, isCancelled ? 'cancelled' : 'refused', action);
  }

  /** Opens a room for both, or returns the one that is still open. The woman is the host. */
  start(host: Person, guest: Person, id: number, startWay = ''): Room {
    const { life, rooms } = this.#world;
    if (host.gender !== 1) throw refuse(1211, '请等待女嘉宾开启视频');
    const call = id ? this.#find(host.id, id) : this.#write(host, guest);
    if (call.state === 'over') throw refuse(1209, '通话已结束');
    if (id && call.state === 'rings') throw refuse(1208, '对方还没有接听');
    const about = { name: `${host.nick}的小屋`, game: 'company' };
    const room = this.#roomOf(host, guest) ?? rooms.open(host.id, 'ROOM_COMPANY', about);
    Object.assign(call, { state: 'answered', room });
    const told = { room_info: roomRecord(this.#world, room), stream_id: streamOf(room, guest.id), start_way: startWay };
    this.#tell(call, guest, Action.Start, told);
    if (!life.isUser(guest.id)) rooms.act(room, guest);
    if (!life.isUser(host.id)) {
      rooms.actors.add(host.id);
      rooms.onAct(room, 0, host.id);
    }
    after(OPENS, () => this.#isEmpty(room) && this.#close(room));
    return room;
  }

  join(guest: Person, liveId: string) {
    const room = this.of(guest.id).find((call) => call.room?.liveId === liveId)?.room;
    if (!room || room.endedAt) throw refuse(1209, '通话已结束');
    if (room.owner !== guest.id && room.seats.get(1) !== guest.id) this.#world.rooms.sit(room, guest);
  }

  /** A user's stream has started. Minutes are paid while both run. */
  onPublish(roomId: string, uid: number) {
    const room = this.#world.rooms.get(roomId);
    if (room?.kind !== 'ROOM_COMPANY') return;
    const streams = streamsIn(room).add(uid);
    const call = this.liveOf(room.owner);
    if (!call) return;
    const partner = call.caller.id === room.owner ? call.receiver : call.caller;
    if (uid === partner.id) this.#world.rooms.sit(room, partner); // after a restart of the app
    const guest = room.seats.get(1);
    if (!guest || !streams.has(guest) || !streams.has(room.owner)) return;
    call.talked ??= 0;
    call.together ??= Date.now();
    if (!isMetered(room, guest)) runMeter(this.#world, room, guest, MINUTE_PRICE, { isPaidAhead: true });
  }

  /** A user's stream has ended. The room waits for it to come back. */
  onUnpublish(roomId: string, uid: number) {
    const room = this.#world.rooms.get(roomId);
    if (room?.kind !== 'ROOM_COMPANY') return;
    const streams = streamsIn(room);
    streams.delete(uid);
    const call = this.liveOf(room.owner);
    if (call) stopClock(call);
    if (uid !== room.owner) {
      stopMeter(room, uid);
      this.#world.rooms.leave(uid);
    }
    after(PATIENCE, () => streams.has(uid) || this.#close(room));
  }

  /** The room closes when the woman leaves. */
  onLeave(roomId: string, uid: number) {
    const room = this.#world.rooms.get(roomId);
    if (room?.kind === 'ROOM_COMPANY' && room.owner === uid) this.#close(room);
  }

  /** Hanging up ends the call for both. The user's stream and seat are gone by then. */
  onLogout(roomId: string, uid: number) {
    const room = this.#world.rooms.get(roomId);
    if (room && this.of(uid).some((call) => call.room === room)) this.#close(room);
  }

  /** Shows a gift in the room of a call. */
  onGift(from: number, to: number, { id, name, icon, price }: Gift, num: number) {
    const room = this.#world.rooms.with(to);
    if (room?.kind !== 'ROOM_COMPANY' || seatOf(room, from) === undefined) return;
    const part = (uid: number) => (uid === room.owner ? 1 : 2);
    const gift = { id, name, icon, price, num };
    tellRoom(this.#world, room, Ctrl.CallGift, { gift, sender: part(from), receiver: part(to) });
  }

  /** The server's record of a past call, as one of the two sees it. */
  record(call: Call, uid: number) {
    const { caller, outcome, receiver, room, time } = call;
    const isMine = caller.id === uid;
    const other = isMine ? receiver : caller;
    const { inList, forCaller, forReceiver } = Outcome[outcome];
    const [start, end] = [room?.startedAt ?? 0, room?.endedAt || Date.now()];
    const seconds = secondsOf(call);
    const digits = (number: number) => String(Math.floor(number)).padStart(2, '0');
    return {
      uid: other.id,
      nick: other.nick,
      portrait: other.portrait,
      status: inList,
      status_text: isMine ? forCaller : forReceiver,
      duration: `${digits(seconds / 60)}:${digits(seconds % 60)}`,
      money: ((room ? this.#earned(room.owner, start, end) : 0) / YUAN.coin).toFixed(2),
      create_time: dateTime(time),
    };
  }

  /** Whether the two have an open call room. */
  together = (one: number, other: number) =>
    this.of(one).some(({ caller, receiver, room }) => [caller.id, receiver.id].includes(other) && isOpen(room));

  /** How long the two users of a call room have seen each other; undefined for other rooms. */
  secondsIn(room: Room): number | undefined {
    const call = this.of(room.owner).find((one) => one.room === room);
    return call && secondsOf(call);
  }

  /** On a mic, or in another call. Users who only listen in a room can be called. */
  #isBusy(uid: number, except: Call): boolean {
    const room = this.#world.rooms.with(uid);
    const isOnMic = !!room && seatOf(room, uid) !== undefined;
    return isOnMic || this.of(uid).some((call) => call !== except && call.state !== 'over');
  }

  /** Ends a call, tells both users, and leaves a record in their chat. */
  #finish(call: Call, outcome: Call['outcome'], action?: number) {
    if (call.state === 'over') return;
    Object.assign(call, { state: 'over', outcome });
    stopClock(call);
    const { caller, receiver, room } = call;
    const told = { [Action.Cancel]: [receiver], [Action.Refuse]: [caller] }[action ?? 0] ?? [caller, receiver];
    if (action) for (const person of told) this.#tell(call, person, action);
    if (isOpen(room)) this.#close(room);
    const extra = { status: Outcome[outcome].inChat, duration: secondsOf(call) };
    const record = { ctrl: PrivateCtrl.CallRecord, extra };
    this.#world.messages.sendToBoth(caller.id, receiver.id, 'QV:PrivateCtrlMsgPC', record);
  }

  /** Closes the room and tells the users in it. */
  #close(room: Room) {
    if (room.endedAt) return;
    const command = { command: 'close_live_room', room_id: room.id, live_id: room.liveId };
    this.#world.streaming.sendCommand(room.id, undefined, JSON.stringify(command));
    this.#world.rooms.close(room.id);
    for (const call of this.#all.filter((one) => one.room === room))
      this.#finish(call, call.talked === undefined ? 'cancelled' : 'talked');
  }

  #isEmpty = (room: Room) => !room.endedAt && !streamsIn(room).size;

  /** Cancels the call if the caller's app stays offline. */
  #watch(call: Call, wasHere = this.#world.messages.isHere(call.caller.id)) {
    after(GONE / 2, () => {
      if (call.state === 'over' || call.room) return;
      const isHere = this.#world.messages.isHere(call.caller.id);
      if (wasHere && !isHere) return after(GONE / 2, () => this.#cancelIfGone(call));
      this.#watch(call, isHere);
    });
  }

  #cancelIfGone(call: Call) {
    if (call.room || this.#world.messages.isHere(call.caller.id)) return this.#watch(call);
    this.#finish(call, 'cancelled', Action.Cancel);
    this.#tell(call, call.caller, Action.TimeOut); // for when the app is back
  }

  /** The open room of the two. */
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

  /** Whether the receiver's choice among `CALLERS` lets the caller through. */
  #isWelcome(caller: number, receiver: number): boolean {
    const { blocks, follows } = this.#world;
    const choice = this.choices.get(receiver);
    if (blocks.has(receiver, caller) || choice === 4) return false;
    return choice === 3 ? follows.mutual(receiver, caller) : choice !== 2 || follows.has(receiver, caller);
  }

  #answerAsSample(call: Call) {
    if (call.state !== 'rings') return;
    const { id, caller, receiver } = call;
    this.answer(receiver.id, id);
    if (receiver.gender === 1) after(THINKING, () => call.state !== 'over' && this.start(receiver, caller, id));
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

  #find(uid: number, id?: number): Call {
    const call = this.of(uid).find((one) => one.id === id);
    if (!call) throw refuse(1209, '通话已结束');
    return call;
  }
}

const isOpen = (room?: Room): room is Room => !!room && !room.endedAt;
/** The users whose streams run. */
const streamsIn = perRoom(() => new Set<number>());

/** Stops counting the time of the two. */
function stopClock(call: Call) {
  if (call.together) call.talked = (call.talked ?? 0) + Date.now() - call.together;
  call.together = undefined;
}

const secondsOf = ({ talked = 0, together }: Call) =>
  Math.floor((talked + (together ? Date.now() - together : 0)) / 1000);
