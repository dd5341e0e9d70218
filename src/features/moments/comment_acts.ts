import { dynamicAction } from '#/api/dynamic_action';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { change } from '#/base/learn';
import type { Route } from '#/base/navigation';
import { colors } from '#/base/theme';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { isMissing, removal } from '#/control/removal';
import { CommentInfo } from '#/model/comment';
import { Dadavav } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import { ReportModel } from '#/model/report';
import { closeAnywhere } from '#/utils/dialog_util';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The comment with this id is gone. */
    delete_comment: number;
  }
}

type Deed = Act<[DynamicInfo, CommentInfo]>;
const to = (_: DynamicInfo, { commentId }: CommentInfo) => commentId;

export const commentRemovals: Deed = removal(
  (_, { commentId = 0, commentUser }) =>
    dynamicAction.doDeleteComment({ type: 2, id: commentId, owner_uid: commentUser?.id }),
  {
    to,
    isGone: ({ id }, { commentId = 0 }) =>
      isMissing(commentId, async (from) => {
        const answer = await dynamicAction.doGetCommentList({ feed_id: id, comment_id: from });
        const ids = answer.read(({ comment }) => readEach(comment ?? [], CommentInfo).map((one) => one.commentId ?? 0));
        return ids && { ids, next: answer.json.has_more === 1 ? ids.at(-1) : undefined };
      }),
    done(moment, { commentId = 0 }) {
      const commentNum = Math.max(0, moment.commentNum - 1);
      change(moment, () => Object.assign(moment, { commentNum: Math.min(moment.commentNum, commentNum) }));
      emiter.emit('delete_comment', commentId);
    },
  },
);

const reporting: Deed = new Act(
  (_, { commentId, commentUser }) =>
    userAction.reportBack(new ReportModel({ toUid: commentUser?.id ?? 0, reportScene: 6, commentId })),
  { to },
);

/** `choices`: the sheet where it was chosen. */
const ask = (title: string, deed: Deed, done: string) => (moment: DynamicInfo, comment: CommentInfo, choices?: Route) =>
  void showConfirmDialog({
    title,
    destructive: true,
    // What is refused can be tried again.
    async onConfirm(question) {
      const answer = await deed.run(moment, comment);
      if (!answer) return;
      if (answer.errorCode !== 0) return toastFailure(answer);
      closeAnywhere(question);
      if (choices) closeAnywhere(choices);
      showToastWidget(done);
    },
  });

export const offerToDeleteComment = ask('确定删除评论吗？', commentRemovals, '删除评论成功');
const offerToReportComment = ask('确定举报该评论吗？', reporting, '感谢您的反馈');

/** Offers to delete a comment, to whoever may, and to report it. */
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
