import { Controller } from '#/base/controller';
import { settings } from '#/config/settings';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';

/** Hears of everybody who comes and goes. */
export interface OnLineUserChangedListener {
  onlineUserChanged(): void;
}

const ADMINISTRATOR = 8;

/** Everybody in a room, and those of them whom its list shows. */
export class RoomOnlineUsersController extends Controller {
  /** By id, in the order of their coming. */
  readonly #users = new Map<number, { user: UserInfo; since: number }>();
  readonly #listeners = new Set<OnLineUserChangedListener>();

  constructor(readonly room: RoomController) {
    super();
  }

  get allOnlineUsers(): UserInfo[] {
    return [...this.#users.values()].map(({ user }) => user);
  }

  /** Nobles first, the highest before the others; then whoever came last. */
  get onlineUsers(): UserInfo[] {
    const rank = ({ nobleInfo }: UserInfo) => (nobleInfo ? nobleInfo.noble : -1);
    return [...this.#users.values()]
      .reverse()
      .filter(({ user }) => shouldShownInOnlineUserList(user, this.room.roomInfo))
      .sort((a, b) => rank(b.user) - rank(a.user) || b.since - a.since)
      .map(({ user }) => user);
  }

  findOnlineUser(uid: number): UserInfo | undefined {
    return this.#users.get(uid)?.user;
  }

  /** In milliseconds, 0 for somebody who isn't there. */
  getOnlineUserJoinedRoomTimestamp(uid: number): number {
    return this.#users.get(uid)?.since ?? 0;
  }

  addOnlineUser(user: UserInfo) {
    if (user.id <= 0 || this.#users.has(user.id)) return;
    this.#users.set(user.id, { user, since: Date.now() });
    this.#changed();
  }

  /** Whoever shows a sign of life is there. */
  handleReAddOnlineUser(user: UserInfo) {
    if (isVisitor(user, this.room.roomInfo)) this.addOnlineUser(user);
  }

  removeOnlineUserById(uid: number) {
    if (this.#users.delete(uid)) this.#changed();
  }

  handleUserInfoUpdate(user: UserInfo) {
    const known = this.#users.get(user.id);
    if (!known) return;
    known.user = user;
    this.#changed();
  }

  registerOnLineUserChangedListener(listener: OnLineUserChangedListener) {
    this.#listeners.add(listener);
  }
  unregisterOnLineUserChangedListener(listener: OnLineUserChangedListener) {
    this.#listeners.delete(listener);
  }

  #changed() {
    for (const listener of [...this.#listeners]) listener.onlineUserChanged();
    this.update();
  }
}

/** A noble may hide, except where people are among themselves. */
export function shouldShownInOnlineUserList(user: UserInfo, room: RoomInfo): boolean {
  return isVisitor(user, room) && (!user.isHidingNoble || room.isPrivateRoom);
}

/** The house's people are no visitors, nor is the host, except in a chat room. */
function isVisitor({ id, userFlag }: UserInfo, room: RoomInfo): boolean {
  const isHost = id === room.creatorId && !room.isChatRoom;
  return id !== settings.officialAccount && !isHost && !(userFlag & ADMINISTRATOR);
}
