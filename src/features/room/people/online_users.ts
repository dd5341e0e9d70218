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

/** Milliseconds between two drawings: in a large room somebody comes or goes all the time. */
const PACE = 1000;

/** Everybody in a room, and those of them whom its list shows. */
export class RoomOnlineUsersController extends Controller {
  /** By id, in the order of their coming. */
  readonly #users = new Map<number, Visitor>();
  /** In the order of the list. Of a thousand who come, each is put in his place; nothing is sorted. */
  readonly #shown: Visitor[] = [];

  constructor(readonly room: RoomController) {
    super();
  }

  get allOnlineUsers(): UserInfo[] {
    return [...this.#users.values()].map(({ user }) => user);
  }

  /** Nobles first, the highest before the others; then whoever came last. */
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

  /** Whoever shows a sign of life is there. */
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

/** A noble may hide, except where people are among themselves. */
export function shouldShownInOnlineUserList(user: UserInfo, room: RoomInfo): boolean {
  return isVisitor(user, room) && (!user.isHidingNoble || room.kind.isPrivate);
}

/** The house's people are no visitors, nor is the host, except where his room does without him. */
function isVisitor({ id, userFlag }: UserInfo, room: RoomInfo): boolean {
  const isHost = id === room.creatorId && !room.kind.outlivesHost;
  return id !== settings.officialAccount && !isHost && !(userFlag & UserFlag.administrator);
}
