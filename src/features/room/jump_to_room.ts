import type { CompanyUser } from '#/model/listed_users';
import type { RoomInfo } from '#/model/room';

export interface JumpOptions {
  /** Of the way into the room; goes with the moment of the entry. */
  actionToken?: string;
  /** Of the room's card or the invitation. */
  token?: string;
  /** More about the way. */
  sourceParam?: string;

  beInvitedByHost?: boolean;
  /** The user accepts an invitation to the mic, or goes back to a mic. */
  acceptInvite?: boolean;
  /** The user follows a host who has turned a live room into a private one. */
  convertPrivate?: boolean;
  /** Of the invitation or request that is answered. */
  requestTime?: number;

  /** The other user in a companion room, and the stream to publish there. */
  companyUser?: CompanyUser;
  publishStreamId?: string;

  /** A live room opens its gifts after `openGiftWrapDelayed` milliseconds. */
  showGiftWrap?: boolean;
  giftWrapType?: number;
  selectedGiftId?: number;
  openGiftWrapDelayed?: number;
}

let rooms: typeof import('./enter_room') | undefined;

/** The code for rooms, loaded with the first entry. */
export async function loadRooms() {
  rooms ??= await import('./enter_room');
  return rooms;
}

/**
 * The one way into a room of any kind. True if its page has opened; otherwise the user was told why not. One entry runs at a
 * time, and calls meanwhile are ignored. `jumpSource` names the way for the server's statistics.
 */
export async function jumpToRoom(room: RoomInfo, jumpSource: string, options: JumpOptions = {}): Promise<boolean> {
  return (rooms ?? (await loadRooms())).enterRoom({ ...options, room, jumpSource });
}
