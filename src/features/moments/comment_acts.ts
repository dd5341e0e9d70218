import { dynamicAction } from '#/api/dynamic_action';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { nav, type Route } from '#/base/navigation';
import { colors } from '#/base/theme';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import type { CommentInfo } from '#/model/comment';
import { Dadavav } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import { ReportModel } from '#/model/report';
import { showToastWidget } from '#/utils/toast/toast_util';
import { tellLists } from './changes';

declare module '#/base/events' {
  interface AppEvents {
    /** The id of a deleted comment. */
    delete_comment: number;
  }
}

type Deed = Act<[DynamicInfo, CommentInfo]>;
const to = (_: DynamicInfo, { commentId }: CommentInfo) => commentId;

export const commentRemovals: Deed = new Act(
  async (moment, { commentId = 0, commentUser }) => {
    const answer = await dynamicAction.doDeleteComment({ type: 2, id: commentId, owner_uid: commentUser?.id });
    if (answer.errorCode !== 0) return answer;
    moment.commentNum = Math.max(0, moment.commentNum - 1);
    tellLists(moment);
    emiter.emit('delete_comment', commentId);
    return answer;
  },
  { to },
);

const reporting: Deed = new Act(
  (_, { commentId, commentUser }) =>
    userAction.reportBack(new ReportModel({ toUid: commentUser?.id ?? 0, reportScene: 6, commentId })),
  { to },
);

/** Does something to a comment after a question. `choices`: the sheet that offered it, which closes as well. */
const afterQuestion =
  (title: string, deed: Deed, done: string) => (moment: DynamicInfo, comment: CommentInfo, choices?: Route) =>
    void showConfirmDialog({
      title,
      destructive: true,
      // After a refusal, the question stays open.
      async onConfirm(question) {
        const answer = await deed.run(moment, comment);
        if (!answer) return;
        if (answer.errorCode !== 0) return toastFailure(answer);
        nav.remove(question);
        if (choices) nav.remove(choices);
        showToastWidget(done);
      },
    });

export const offerToDeleteComment = afterQuestion('确定删除评论吗？', commentRemovals, '删除评论成功');
const offerToReportComment = afterQuestion('确定举报该评论吗？', reporting, '感谢您的反馈');

/** Offers to report a comment, and to delete it if the user may. */
export function offerCommentActs(moment: DynamicInfo, comment: CommentInfo) {
  const me = Dadavav.instance.currentLogonUser?.id;
  const mayDelete = Dadavav.instance.isAdminUser() || [moment.user?.id, comment.commentUser?.id].includes(me);
  const remove = {
    title: '删除',
    textStyle: { color: colors.danger },
    callback: (sheet: Route) => offerToDeleteComment(moment, comment, sheet),
  };
  const report = { title: '举报', callback: (sheet: Route) => offerToReportComment(moment, comment, sheet) };
  void showBottomPop({ tips: '对本条评论操作', items: mayDelete ? [remove, report] : [report] });
}
