import { dynamicAction } from '#/api/dynamic_action';
import { BadgeManager } from '#/control/badge_manager';
import { NoticeMessageModel } from '#/model/moment_notice';
import { readEach } from '#/utils/read_each';

/** What others did about the user's moments. */
export const noticesOf = (notices: unknown) => readEach(notices ?? [], NoticeMessageModel);

/** How often others cared for the user's moments since he last looked. Unknown, the count stays, and it gives false. */
export function countDynamicUnread(): Promise<boolean> {
  const count = dynamicAction.doGetNoticeList(0).then((answer) => answer.read((notices) => noticesOf(notices).length));
  return BadgeManager.instance.learnBadgeCount('dynamicUnread', count);
}
