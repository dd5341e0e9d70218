import { dynamicAction } from '#/api/dynamic_action';
import { BadgeManager } from '#/control/badge_manager';

/** How often others cared for the user's moments since he last looked. Unknown, the count stays. */
export async function countDynamicUnread() {
  const answer = await dynamicAction.doGetNoticeList(0);
  const count = answer.read((notices) => notices.length);
  if (count !== undefined) BadgeManager.instance.setBadgeCount('dynamicUnread', count);
}
