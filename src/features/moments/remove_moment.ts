import { dynamicAction } from '#/api/dynamic_action';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { nav, type Route } from '#/base/navigation';
import { colors } from '#/base/theme';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import type { DynamicInfo } from '#/model/moment';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The id of a moment that the user has deleted. */
    delete_dynamic_from_topic_detail: string;
  }
}

const REMOVED = '动态删除成功';

const removing = new Act(({ id }: DynamicInfo) => dynamicAction.doPostDeleteDynamic(id), { to: ({ id }) => id });

/** For the author. `page`: the moment's own page, which closes after it was deleted. */
export async function offerToDelete(moment: DynamicInfo, page?: Route) {
  const answer = await askAndRemove(moment, '删除我的动态');
  if (!answer) return;
  if (answer.errorCode !== 0) return toastFailure(answer);
  emiter.emit('delete_dynamic_from_topic_detail', moment.id);
  if (page) nav.remove(page);
  showToastWidget(REMOVED);
}

/** For supervisors. The moment stays in lists until they are loaded again. */
export async function offerToTakeDown(moment: DynamicInfo) {
  const answer = await askAndRemove(moment, '督导工具');
  if (!answer) return;
  if (answer.errorCode === 0) showToastWidget(answer.errorMsg || REMOVED);
  else toastFailure(answer);
}

async function askAndRemove(moment: DynamicInfo, tips: string) {
  const remove = { title: '删除', textStyle: { color: colors.danger } };
  if (!(await showBottomPop({ tips, items: [remove] }))) return;
  const question = { title: '确定要删除该动态吗', confirmText: '确认', destructive: true };
  return (await showConfirmDialog(question)) ? removing.run(moment) : undefined;
}
