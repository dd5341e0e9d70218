import { keepingOf } from '#/platform/im/keeping';
import type { ConversationType } from '#/platform/im/types';
import { type Calls, Code, type InboxItem, type ServerFrame, type WireMessage } from '#/platform/im/wire';
import { onPrivateMessage } from '../world/affinities';
import { onClubMessage } from '../world/club_chests';
import type { World } from '../world/world';
import { Inbox } from './inbox';
import { contentOf, OFFICIAL } from './sender';

/** The kinds of conversation, by their numbers in messages. */
export const Kind = { Private: 1, Group: 3, Room: 4, System: 6 } as const;

/** An app that is logged in. */
export interface Device {
  readonly user: number;
  /** A device keeps its id over breaks. */
  readonly id: string;
  /** The position up to which it has received messages, stored or not. */
  seen?: number;
  send(frame: ServerFrame): void;
  close(): void;
}

interface ChatRoom {
  readonly devices: Set<Device>;
  readonly history: WireMessage[];
  /** Whether a device has ever joined. Before, anybody can write into it. */
  visited: boolean;
}

const KICKED = 2;
const ROOM_HISTORY = 50;
const GROUP_HISTORY = 500;
/** More chat messages than `count` within so many milliseconds are refused. */
const FLOOD = { count: 20, within: 2000 };

/** All messages between people, and from the server to them. */
export class Messages {
  readonly #world: World;
  readonly #devices = new Map<number, Device>();
  readonly #lastDevices = new Map<number, string>();
  readonly #inboxes = new Map<number, Inbox>();
  /** Devices that haven't confirmed the last package yet. The next one waits for that. */
  readonly #busy = new WeakSet<Device>();
  readonly #rooms = new Map<string, ChatRoom>();
  readonly #groups = new Map<string, WireMessage[]>();
  /** Until when users are silenced, by "type_target_user". */
  readonly #silenced = new Map<string, number>();
  /** The conversations whose notices each user has turned off. */
  readonly #muted = new Map<number, string[]>();
  /** When the messages of apps came, by their ids. */
  readonly #taken = new Map<string, number>();
  /** When each user has written lately. */
  readonly #lately = new Map<number, number[]>();
  #lastTime = 0;

  constructor(world: World) {
    this.#world = world;
  }

  /** Sends a message in a user's name, with `from` 0 in that of the official account. `body`: see `contentOf`. */
  sendPrivate(from: number, to: number, objectName: string, body: object) {
    this.say(Kind.Private, String(to), from, objectName, body);
  }

  /** The same, but the message also appears in the sender's own chat. */
  sendToBoth(from: number, to: number, objectName: string, body: object) {
    this.#put(from, { message: this.say(Kind.Private, String(to), from, objectName, body) });
  }

  sendGroup(groupId: number | string, from: number, objectName: string, body: object) {
    this.say(Kind.Group, String(groupId), from, objectName, body);
  }

  /** Sends a message to a group, also to its sender. */
  sendGroupAndSender(groupId: number, from: number, objectName: string, body: object) {
    this.#put(from, { message: this.say(Kind.Group, String(groupId), from, objectName, body) });
  }

  /** Reaches everybody in the room, `from` too. */
  sendRoom(roomId: string, from: number, objectName: string, body: object) {
    this.say(Kind.Room, roomId, from, objectName, body);
  }

  sendSystem(to: number, objectName: string, body: object) {
    this.say(Kind.System, String(to), OFFICIAL.id, objectName, body);
  }

  /** A `body` that is a text goes out as it stands, well-formed or not. */
  say(type: ConversationType, target: string, from: number, objectName: string, body: object | string): WireMessage {
    const sender = this.#world.people.get(from) ?? OFFICIAL;
    const content = typeof body === 'string' ? body : contentOf(sender, target, objectName, body);
    const time = this.#now();
    const uid = `${sender.id}-s${time.toString(36)}`;
    const message = { type, target, from: String(sender.id), uid, time, objectName, content };
    this.#route(message);
    return message;
  }

  /** Forbids a user to write into a group or a chat room for a while; 0 allows it again. */
  silence(type: 3 | 4, target: string, user: number, ms: number) {
    this.#silenced.set(`${type}_${target}_${user}`, Date.now() + ms);
  }

  /** The users who are silenced there now. */
  silencedIn(type: 3 | 4, target: string): number[] {
    const place = `${type}_${target}_`;
    const those = [...this.#silenced].filter(([key, until]) => key.startsWith(place) && until > Date.now());
    return those.map(([key]) => Number(key.slice(place.length)));
  }

  /** Logs a device in, and back into the chat rooms in which it was before a break. Returns a code. */
  enter(device: Device, { again, rooms }: Pick<Calls['login']['ask'], 'again' | 'rooms'>): number {
    const last = this.#lastDevices.get(device.user);
    if (again && last && last !== device.id) return Code.OtherDevice;
    const older = this.#devices.get(device.user);
    if (older && older.id !== device.id) older.send({ over: KICKED });
    older?.close();
    this.#busy.add(device); // until it tells what it has
    this.#devices.set(device.user, device);
    this.#lastDevices.set(device.user, device.id);
    for (const room of rooms) this.join(device, room);
    return Code.Ok;
  }

  leave(device: Device) {
    for (const { devices } of this.#rooms.values()) devices.delete(device);
    if (this.#devices.get(device.user) === device) this.#devices.delete(device.user);
  }

  /** Ends the connection of one user, or all, as a bad network does. */
  cut(user?: number) {
    for (const device of [...this.#devices.values()]) if (!user || device.user === user) device.close();
  }

  isHere(user: number): boolean {
    return this.#devices.has(user);
  }
  /** Whether an app has ever logged in as this user. If it is offline, messages wait for it. */
  hasApp(user: number): boolean {
    return this.#lastDevices.has(user);
  }

  seen(device: Device, position: number, isUnstored = false) {
    const inbox = this.#inbox(device.user);
    if (isUnstored) inbox.keep(position);
    else inbox.seen(position);
    device.seen = position;
    this.#busy.delete(device);
    this.#flush(device.user);
  }

  /** Takes a message from an app. One that is sent again after a break counts once. */
  take(device: Device, { type, target, key, objectName, content }: Calls['send']['ask']) {
    const texts = [target, key, objectName, content];
    if (!texts.every((text) => typeof text === 'string' && text) || !/^\w{1,64}$/.test(key))
      return { code: Code.Invalid };
    const uid = `${device.user}-${key}`;
    const before = this.#taken.get(uid);
    if (before) return { code: Code.Ok, time: before };
    const code = this.#refusal(device, type, target, objectName);
    if (code) return { code };
    const time = this.#now();
    this.#taken.set(uid, time);
    this.#react(device.user, type, target, objectName, content);
    this.#route({ type, target, from: String(device.user), uid, time, objectName, content }, device);
    return { code: Code.Ok, time };
  }

  /** Has the sample world react to a message of an app. */
  #react(from: number, type: ConversationType, target: string, objectName: string, content: string) {
    const world = this.#world;
    const { counted } = keepingOf(objectName);
    const to = Number(target);
    if (type === Kind.Private) {
      world.letters.set(from, to);
      world.newcomerGifts.onMessage(from, to);
      if (counted) world.matches.onMessage(from, to);
      if (counted) onPrivateMessage(world, from, to);
      world.paidGreetings.onMessage(from, to, objectName);
      if (objectName === 'QV:PrivateCtrlMsg') world.manners.onPrivateMessage(to, from, content);
    }
    if (type === Kind.Group && counted) onClubMessage(world, to, from);
    if (objectName === 'QV:RoomCtrlMsg') world.manners.onRoomMessage(target, from, content);
  }

  #refusal(device: Device, type: ConversationType, target: string, objectName: string): number {
    const { user } = device;
    if (keepingOf(objectName).counted && this.#floods(user)) return Code.TooFrequent;
    if (type === Kind.Private || type === Kind.Group) return this.refusalIn(type, target, user);
    if (type !== Kind.Room) return Code.Invalid;
    const room = this.#rooms.get(target);
    if (room?.visited && !room.devices.has(device)) return Code.NotInRoom;
    const isControl = objectName === 'QV:RoomCtrlMsg'; // muted users still announce that they join and leave
    const isSilent = !isControl && this.#isSilenced(type, target, user);
    return isSilent ? Code.MutedInRoom : Code.Ok;
  }

  /** The code with which a user's message to another user or a club is refused, if it is. */
  refusalIn(type: 1 | 3, target: string, user: number): number {
    const { blocks, oldBlocks } = this.#world;
    const isBlocked = () => [blocks, oldBlocks].some((list) => list.has(Number(target), user));
    if (type === Kind.Private) return isBlocked() ? Code.BlackListed : Code.Ok;
    if (!this.#members(target).includes(user)) return Code.NotInGroup;
    return this.#isSilenced(type, target, user) ? Code.MutedInGroup : Code.Ok;
  }

  #isSilenced(type: 3 | 4, target: string, user: number): boolean {
    return (this.#silenced.get(`${type}_${target}_${user}`) ?? 0) > Date.now();
  }

  #floods(user: number): boolean {
    const since = Date.now() - FLOOD.within;
    const lately = (this.#lately.get(user) ?? []).filter((time) => time > since);
    this.#lately.set(user, [...lately, Date.now()]);
    return lately.length >= FLOOD.count;
  }

  receipt(device: Device, target: string, time: number) {
    this.#put(Number(target), { receipt: { from: String(device.user), time } });
  }

  /** Returns the last messages, the oldest first; undefined if the user may not enter. */
  join(device: Device, roomId: string, count = 0): WireMessage[] | undefined {
    if (!this.#world.isOpenTo(roomId, device.user)) return;
    const room = this.#room(roomId);
    room.visited = true;
    room.devices.add(device);
    return count > 0 ? room.history.slice(-count) : [];
  }

  /** Returns whether the user was still in the room. */
  expel(user: number, roomId: string): boolean {
    const device = this.#devices.get(user);
    return !!device && this.#room(roomId).devices.delete(device);
  }

  quit(device: Device, roomId: string) {
    this.#room(roomId).devices.delete(device);
  }

  /** The newest first; `before` 0 begins with the newest. */
  history(device: Device, groupId: string, before: number, count: number): WireMessage[] | undefined {
    if (!this.#members(groupId).includes(device.user)) return;
    const all = this.#groups.get(groupId) ?? [];
    return all
      .filter(({ time }) => !before || time < before)
      .slice(-Math.min(count, 100))
      .reverse();
  }

  mutedOf(user: number): string[] | undefined {
    return this.#muted.get(user);
  }

  mute(user: number, conversations: string[]) {
    this.#muted.set(user, conversations);
  }

  /** What hasn't reached its receivers yet. */
  waiting(): [number, InboxItem[]][] {
    return [...this.#inboxes].filter(([, { items }]) => items.length).map(([user, { items }]) => [user, items]);
  }

  recall(waiting: [number, InboxItem[]][]) {
    for (const [user, items] of waiting) this.#inboxes.set(user, new Inbox(items));
  }

  /** No two messages have the same time, so that their order is plain. */
  #now(): number {
    this.#lastTime = Math.max(this.#lastTime + 1, Date.now());
    return this.#lastTime;
  }

  #members(groupId: string): number[] {
    return [...(this.#world.clubs.find(({ gid }) => String(gid) === groupId)?.members.keys() ?? [])];
  }

  #route(message: WireMessage, sender?: Device) {
    const { type, target, from } = message;
    if (type === Kind.Room) {
      const { devices, history } = this.#room(target);
      history.push(message);
      if (history.length > ROOM_HISTORY) history.shift();
      for (const device of devices) if (device !== sender) device.send({ room: message });
    } else if (type === Kind.Group) {
      const history = this.#groups.get(target) ?? [];
      if (keepingOf(message.objectName).kept) this.#groups.set(target, [...history.slice(1 - GROUP_HISTORY), message]);
      for (const member of this.#members(target)) if (String(member) !== from) this.#put(member, { message });
    } else {
      this.#put(Number(target), { message: { ...message, target: from } });
    }
  }

  #room(id: string): ChatRoom {
    const room = this.#rooms.get(id) ?? { devices: new Set(), history: [], visited: false };
    this.#rooms.set(id, room);
    return room;
  }

  #inbox(user: number): Inbox {
    const inbox = this.#inboxes.get(user) ?? new Inbox();
    this.#inboxes.set(user, inbox);
    return inbox;
  }

  #put(user: number, { message, receipt }: Omit<InboxItem, 'seq'>) {
    const offline = !this.#devices.has(user);
    this.#inbox(user).put(message ? { message: { ...message, offline } } : { receipt });
    this.#flush(user);
  }

  #flush(user: number) {
    const device = this.#devices.get(user);
    if (!device || this.#busy.has(device)) return;
    const next = this.#inbox(user).next(device.seen);
    if (!next) return;
    this.#busy.add(device);
    device.send(next);
  }
}
