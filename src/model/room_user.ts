import type { UserInfo } from './user';

export type RoomUserRole = 'host' | 'guest' | 'audience';

/** A user with the role in a room. */
export interface RoomUser {
  user: UserInfo;
  role: RoomUserRole;
}
