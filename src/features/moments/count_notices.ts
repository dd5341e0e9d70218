import { dynamicAction } from '#/api/dynamic_action';
import { BadgeManager } from '#/control/badge_manager';

/** How often others cared for the user's moments since he last looked. Unknown, the count stays, and it gives false. */
export function countDynamicUnread(): Promise<boolean> {
  const count = dynamicAction.doGetNoticeList(0).then((answer) => answer.read((notices) => notices.length));
  return BadgeManager.instance.learnBadgeCount('dynamicUnread', count);
}
