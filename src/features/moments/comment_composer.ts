import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { here, nav, type Route } from '#/base/navigation';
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

declare module '#/base/events' {
  interface AppEvents {
    /** The user has commented on a moment. */
    'comment.published': { moment: DynamicInfo; comment: CommentInfo };
  }
}

/** A comment that is being written: on a moment, or in answer to another comment. */
export class CommentComposer extends Writing {
  /** The comment that is being answered. */
  answered?: CommentInfo;

  constructor(
    readonly moment: DynamicInfo,
    /** Opened for this one comment: closes as it is sent. */
    readonly sheet?: Route,
  ) {
    super(`moment_${moment.id}`);
  }

  get hint() {
    return this.answered && `回复${this.answered.commentUser?.nick ?? ''}:`;
  }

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
    const { answered, moment, sheet, text } = this;
    const trimmed = getTrimText(text);
    if (!trimmed) return;
    withPhone('feed', async () => {
      if (needWashWhite()) return;
      this.hiddenOther();
      if (sheet) nav.remove(sheet);
      DynamicStatisticsManager.uploadDynamicInfo(moment, answered ? 'comment_reply' : 'comment');
      const isHere = here();
      const answer = await publishing.run(moment, sheet ? text : trimmed, answered);
      if (!answer) return;
      if (answer.errorCode !== 0)
        return tellRefusal(answer, isHere, '上传头像就可以评论啦', { action: 'commentAction' });
      if (this.text === text) this.setText('');
      this.answered = undefined;
      moment.commentNum++;
      tellLists(moment);
      const comment = answer.read((data) => CommentInfo.fromJson(data));
      if (comment) emiter.emit('comment.published', { moment, comment });
      showToastWidget(answered ? '回复成功' : '评论成功');
      if (isHere()) void offerNotifications('comment');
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
