import type { UserInfo } from './user';

export type RoomUserRole = 'host' | 'guest' | 'audience';

/** A user in the place that he has in a room. */
export interface RoomUser {
  user: UserInfo;
  role: RoomUserRole;
}
