import type { InRoomInfo, LiveInfoModel } from '#/model/live_info';
import type { UserInfo } from '#/model/user';
import { lookOf, type Onlive } from './kind_looks';

/** Where a user is, and who may know. */

export const isLive = ({ liveinfo }: UserInfo) => liveinfo?.state === 1;

/** Whether others may see that, and follow him there. */
export const isSeenLive = (user: UserInfo) => isLive(user) && !user.isHidingNoble;

/** The look of a user who is live, unless he hides it or the room is of a kind that has none. */
export const onliveOf = (user: UserInfo): Onlive | undefined =>
  isSeenLive(user) ? lookOf(user.liveinfo?.roomType).onlive : undefined;

/** What he does in the room where he is, in the words of each list, unless he hides it. */
export const doingOf = (user: UserInfo) => (user.isHidingNoble ? undefined : lookOf(user.liveinfo?.roomType).doing);

const codeOf = ({ alinestatus, onlineStatus }: UserInfo) => (alinestatus === -1 ? onlineStatus : alinestatus);

export const isOnline = (user: UserInfo) => codeOf(user) === 0;

/** Whether he is there, in words; empty for somebody who has been away for a while. */
export const presenceOf = (user: UserInfo) => ({ 0: '在线', 2: '刚刚在线' })[codeOf(user)] ?? '';

/** The room into which a user can be followed. The one he visits comes before the one where he is live. */
export function openRoomOf(user: UserInfo): InRoomInfo | LiveInfoModel | undefined {
  if (user.isHidingNoble) return;
  return [user.inRoomInfo, user.liveinfo].find((room) => room?.state === 1 && room.roomId?.trim());
}
