import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { change } from '#/base/learn';
import { here } from '#/base/navigation';
import { offerNotifications } from '#/components/dialog/notification_guide';
import { Writing } from '#/components/emoji/writing';
import { Act } from '#/control/act';
import { needWashWhite } from '#/control/risk_control_manager';
import { tellRefusal } from '#/features/certification/feature_gates';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { CommentInfo } from '#/model/comment';
import type { DynamicInfo } from '#/model/moment';
import { getTrimText } from '#/utils/common_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { tellLists } from './changes';
import { DynamicStatisticsManager } from './visits';

/** Where a comment is written, on a moment or on one of its comments. */
export class CommentComposer extends Writing {
  /** The comment that is being answered. */
  answered?: CommentInfo;

  constructor(
    readonly moment: DynamicInfo,
    /** Called with the published comment. */
    readonly said: (comment: CommentInfo | undefined) => void,
    /** Trims the text. */
    readonly trims = true,
  ) {
    super(`moment_${moment.id}`);
  }

  /** Whom it answers. */
  get hint() {
    return this.answered && `回复${this.answered.commentUser?.nick ?? ''}:`;
  }

  /** Begins a comment on the moment. */
  write() {
    this.answered = undefined;
    this.update();
    this.input.current?.focus();
  }

  answer(comment: CommentInfo) {
    this.answered = comment;
    this.update();
    this.input.current?.focus();
  }

  /** If the server refuses it, the text stays in the field. */
  readonly send = () => {
    const { answered, moment, text } = this;
    if (!getTrimText(text)) return;
    withPhone('feed', async () => {
      if (needWashWhite()) return;
      DynamicStatisticsManager.uploadDynamicInfo(moment, answered ? 'comment_reply' : 'comment');
      const isHere = here();
      const answer = await publishing.run(moment, this.trims ? getTrimText(text) : text, answered);
      if (!answer) return;
      if (answer.errorCode !== 0)
        return tellRefusal(answer, isHere, '上传头像就可以评论啦', { action: 'commentAction' });
      const comment = answer.read((data) => CommentInfo.fromJson(data));
      if (this.text === text) this.setText('');
      const commentNum = moment.commentNum + 1;
      change(moment, () => Object.assign(moment, { commentNum: Math.max(moment.commentNum, commentNum) }));
      tellLists(moment);
      showToastWidget(answered ? '回复成功' : '评论成功');
      if (isHere()) void offerNotifications('comment');
      if (this.closed) return;
      this.answered = undefined;
      this.hiddenOther();
      this.said(comment);
    });
  };
}

export const publishing = new Act(
  ({ id, token, user }: DynamicInfo, text: string, answered?: CommentInfo) => {
    const about = { feed_id: id, token, publisher_id: String(user?.id ?? '') };
    if (answered)
      maidianApi.upload('feed_send_comment', 'click', { ...about, comment_id: String(answered.commentId ?? 0) });
    else maidianApi.upload('feed_send_feed', 'click', about);
    const reply = answered && { reply_at: answered.commentUser?.id, reply_id: answered.commentId };
    return dynamicAction.doPublishComment({ id, owner_uid: user?.id, content: { text, ...reply } });
  },
  { to: ({ id }) => id },
);
