import { dynamicAction } from '#/api/dynamic_action';
import { BadgeManager } from '#/control/badge_manager';

/** How often others cared for the user's moments since he last looked. Unknown, the count stays. */
export async function countDynamicUnread() {
  const count = dynamicAction.doGetNoticeList(0).then((answer) => answer.read((notices) => notices.length));
  await BadgeManager.instance.learnBadgeCount('dynamicUnread', count);
}
