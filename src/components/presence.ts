import type { InRoomInfo, LiveInfoModel } from '#/model/live_info';
import type { UserInfo } from '#/model/user';
import { lookOf, type Onlive } from './kind_looks';

/** Whether a user is online or live, and whether others may see that. */

export const isLive = ({ liveinfo }: UserInfo) => liveinfo?.state === 1;

/** Whether others may see that the user is live, and enter the room. */
export const isSeenLive = (user: UserInfo) => isLive(user) && !user.isHidingNoble;

/** The look of a live user's avatar. None if the user hides, or the kind of room has none. */
export const onliveOf = (user: UserInfo): Onlive | undefined =>
  isSeenLive(user) ? lookOf(user.liveinfo?.roomType).onlive : undefined;

/** What the user does in the live room, in the words of each list. Undefined if the user hides. */
export const doingOf = (user: UserInfo) => (user.isHidingNoble ? undefined : lookOf(user.liveinfo?.roomType).doing);

const codeOf = ({ alinestatus, onlineStatus }: UserInfo) => (alinestatus === -1 ? onlineStatus : alinestatus);

export const isOnline = (user: UserInfo) => codeOf(user) === 0;

/** Online or recently online, in words; otherwise empty. */
export const presenceOf = (user: UserInfo) => ({ 0: '在线', 2: '刚刚在线' })[codeOf(user)] ?? '';

/** The room where others can join the user: the one being visited comes before the one where the user is live. */
export function openRoomOf(user: UserInfo): InRoomInfo | LiveInfoModel | undefined {
  if (user.isHidingNoble) return;
  return [user.inRoomInfo, user.liveinfo].find((room) => room?.state === 1 && room.roomId?.trim());
}
