import { dynamicAction } from '#/api/dynamic_action';
import { BadgeManager } from '#/control/badge_manager';
import { NoticeMessageModel } from '#/model/moment_notice';
import { readEach } from '#/utils/read_each';

export const noticesOf = (notices: unknown) => readEach(notices ?? [], NoticeMessageModel);

/** Counts the unread notices. Gives false if the server didn't answer: the count stays as it was. */
export function countDynamicUnread(): Promise<boolean> {
  const count = dynamicAction.doGetNoticeList(0).then((answer) => answer.read((notices) => noticesOf(notices).length));
  return BadgeManager.instance.learnBadgeCount('dynamicUnread', count);
}
