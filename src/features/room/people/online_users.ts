import { Controller } from '#/base/controller';
import { settings } from '#/config/settings';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import type { RoomController } from '../room_controller';

interface Visitor {
  user: UserInfo;
  /** In milliseconds. */
  since: number;
}

/** Milliseconds between two drawings: large rooms change all the time. */
const PACE = 1000;

/** The users in a room, and those that its list shows. */
export class RoomOnlineUsersController extends Controller {
  /** By id, in the order of their arrival. */
  readonly #users = new Map<number, Visitor>();
  /** In the order of the list: each new user is inserted, nothing is sorted. */
  readonly #shown: Visitor[] = [];

  constructor(readonly room: RoomController) {
    super();
  }

  get allOnlineUsers(): UserInfo[] {
    return [...this.#users.values()].map(({ user }) => user);
  }

  /** Nobles first, the highest rank before the others; then by arrival, the latest first. */
  get onlineUsers(): UserInfo[] {
    return this.#shown.map(({ user }) => user);
  }

  findOnlineUser(uid: number): UserInfo | undefined {
    return this.#users.get(uid)?.user;
  }

  addOnlineUser(user: UserInfo) {
    if (user.id <= 0 || this.#users.has(user.id)) return;
    const visitor = { user, since: Date.now() };
    this.#users.set(user.id, visitor);
    this.#show(visitor);
    this.#changed();
  }

  /** For senders of messages: they are in the room. */
  handleReAddOnlineUser(user: UserInfo) {
    if (isVisitor(user, this.room.roomInfo)) this.addOnlineUser(user);
  }

  removeOnlineUserById(uid: number) {
    const visitor = this.#users.get(uid);
    if (!visitor) return;
    this.#users.delete(uid);
    this.#hide(visitor);
    this.#changed();
  }

  handleUserInfoUpdate(user: UserInfo) {
    const visitor = this.#users.get(user.id);
    if (!visitor) return;
    this.#hide(visitor);
    visitor.user = user;
    this.#show(visitor);
    this.#changed();
  }

  #show(visitor: Visitor) {
    if (!shouldShownInOnlineUserList(visitor.user, this.room.roomInfo)) return;
    const next = this.#shown.findIndex((other) => compare(visitor, other) <= 0);
    this.#shown.splice(next < 0 ? this.#shown.length : next, 0, visitor);
  }

  #hide(visitor: Visitor) {
    const at = this.#shown.indexOf(visitor);
    if (at >= 0) this.#shown.splice(at, 1);
  }

  readonly #changed = this.paced(() => {
    this.update();
    return PACE;
  });
}

const rankOf = ({ user: { nobleInfo } }: Visitor) => (nobleInfo ? nobleInfo.noble : -1);
const compare = (a: Visitor, b: Visitor) => rankOf(b) - rankOf(a) || b.since - a.since;

/** Nobles can hide, except in private rooms. */
export function shouldShownInOnlineUserList(user: UserInfo, room: RoomInfo): boolean {
  return isVisitor(user, room) && (!user.isHidingNoble || room.kind.isPrivate);
}

/** Staff and the host aren't visitors, except for hosts of rooms that go on without them. */
function isVisitor({ id, userFlag }: UserInfo, room: RoomInfo): boolean {
  const isHost = id === room.creatorId && !room.kind.outlivesHost;
  return id !== settings.officialAccount && !isHost && !(userFlag & UserFlag.administrator);
}
