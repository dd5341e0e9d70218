import type { InRoomInfo, LiveInfoModel } from '#/model/live_info';
import type { UserInfo } from '#/model/user';

/** Where a user is, and who may know. */

/** What a room of the kind looks like on the portrait of somebody who is live there. */
export interface Onlive {
  label: string;
  colors: readonly string[];
  svga: string;
  ground: string;
  /** The same for the newer home page. */
  newGround: string;
}

const three: Onlive = {
  label: '相亲中',
  colors: ['#ff7aa2', '#ff3f74'],
  svga: 'images/live_white.svga',
  ground: 'images/on_live_three_bg.png',
  newGround: 'images/home_blind_date.png',
};
const seven: Onlive = {
  label: '交友中',
  colors: ['#9d85ff', '#6f5bf5'],
  svga: 'images/seven_live.svga',
  ground: 'images/on_live_seven_bg.png',
  newGround: 'images/home_making_friends.png',
};
const ONLIVE: Record<string, Onlive | undefined> = {
  LIVE: three,
  PRIVATE: three,
  PRIVATEVOICE: three,
  SEVENROOM: seven,
  SEVENFRIEND: seven,
  VOICE: seven,
  ROOMPLAY: seven,
  ANGEL: seven,
  ROOMCHAT: { ...seven, label: '闲聊中' },
};

export const isLive = ({ liveinfo }: UserInfo) => liveinfo?.state === 1;

/** The look of a user who is live, unless he hides it or the room is of a kind that has none. */
export const onliveOf = (user: UserInfo): Onlive | undefined =>
  isLive(user) && !user.isHidingNoble ? ONLIVE[user.liveinfo?.roomType ?? ''] : undefined;

export const isOnline = ({ alinestatus, onlineStatus }: UserInfo) =>
  (alinestatus === -1 ? onlineStatus : alinestatus) === 0;

/** The room into which a user can be followed. The one he visits comes before the one where he is live. */
export function openRoomOf(user: UserInfo): InRoomInfo | LiveInfoModel | undefined {
  if (user.isHidingNoble) return;
  return [user.inRoomInfo, user.liveinfo].find((room) => room?.state === 1 && room.roomId?.trim());
}
