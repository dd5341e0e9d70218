import { friendAction } from '#/api/friend_action';
import type { BadgeType } from '#/control/badge_manager';
import { ContactRedDotManager } from '#/control/contact_red_dots';
import { Dadavav } from '#/model/dadavav';

/** The server's names for the lists of the friends page. */
const LISTS: Partial<Record<BadgeType, string>> = {
  contactFriend: 'friend',
  contactFollow: 'follow',
  contactFans: 'fans',
  contactMakeWife: 'corner',
  contactMiFriend: 'close_friend',
};

/** When the user last saw each list from its beginning, in the server's seconds. */
const times = new Map<string, number>();

/** Tells the server when the user last looked at each list: only later news count for its red dot. */
export const FriendItemManager = {
  setRefreshEventTime(badge: BadgeType) {
    const list = LISTS[badge];
    if (list) times.set(list, Dadavav.instance.getServerTimestampInSeconds());
  },

  /** Called when the friends page closes. What the server doesn't accept is sent again the next time. */
  async uploadServerTimes() {
    const told = Object.fromEntries(times);
    if (!(await friendAction.clearContactNotice(told))) return;
    for (const [list, time] of Object.entries(told)) if (times.get(list) === time) times.delete(list);
    await ContactRedDotManager.getContactPoolCount();
  },

  /** At logout. */
  clearRefreshMap: () => times.clear(),
};
