import { friendAction } from '#/api/friend_action';
import { int } from '#/base/record';
import { BadgeManager, type BadgeType } from './badge_manager';

/** By the server's name of each list of the friends page, where its news counts. */
const LISTS: Record<string, BadgeType> = {
  friend: 'contactFriend',
  follow: 'contactFollow',
  fans: 'contactFans',
  group: 'contactMakeWife',
  close_friend: 'contactMiFriend',
};

/** What is new in the lists of the friends page. */
export const ContactRedDotManager = {
  all: Object.values(LISTS) as readonly BadgeType[],

  /** Tells whether the server has answered. */
  async getContactPoolCount(): Promise<boolean> {
    const counts = (await friendAction.doGetContactNotice()).read((data) => data);
    for (const [list, badge] of Object.entries(LISTS))
      if (counts?.[list] !== undefined) BadgeManager.instance.setBadgeCount(badge, int(0).read(counts[list]));
    return !!counts;
  },
};
