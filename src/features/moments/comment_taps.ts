import { maidianApi } from '#/api/maidian';
import { jumpUtil } from '#/components/open_person';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import type { CommentInfo } from '#/model/comment';
import type { DynamicInfo } from '#/model/moment';
import { offerCommentActs } from './comment_acts';
import type { Comments } from './comments';

/** The taps on a comment's row. */
export function tapsOn(comment: CommentInfo, { moment, composer }: Comments) {
  const track = (position: 'word' | 'head' | 'praise') =>
    maidianApi.upload('feed_click_comment', 'click', {
      feed_id: moment.id,
      comment_id: String(comment.commentId ?? ''),
      position,
      token: moment.token,
      publisher_id: String(moment.user?.id ?? ''),
    });
  return {
    answer() {
      composer.answer(comment);
      track('word');
    },
    hold: () => offerCommentActs(moment, comment),
    openUser(uid = 0) {
      track('head');
      void jumpUtil.jumpToUserDataPage(uid, { fromPage: 'dynamic_detail', enter: 'feed_feature' });
    },
    like(likeComment: (moment: DynamicInfo, comment: CommentInfo) => Promise<void>) {
      withPhone('feed', () => {
        track('praise');
        void likeComment(moment, comment);
      });
    },
  };
}
