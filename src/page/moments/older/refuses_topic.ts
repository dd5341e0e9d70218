import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import type { TopicInfo } from '#/model/topic';

/** True if the user may not post on a topic. A dialog says why. */
export function refusesTopic(topic: TopicInfo): boolean {
  const content = topic.refusalFor(Dadavav.instance.currentLogonUser?.role ?? 0);
  if (content) void showConfirmDialog({ title: '提示', content, singleButton: true, confirmText: '确认' });
  return !!content;
}
