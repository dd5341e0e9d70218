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
    const coming = friendAction.doGetContactNotice();
    const countOf = async (list: string) =>
      (await coming).read(({ [list]: count }) => (count === undefined ? undefined : int(0).read(count)));
    await Promise.all(
      Object.entries(LISTS).map(([list, badge]) => BadgeManager.instance.learnBadgeCount(badge, countOf(list))),
    );
    return (await coming).errorCode === 0;
  },
};
