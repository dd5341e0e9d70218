import { type ApiResponse, asksForIdentity } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { announce, toastFailure } from '#/api/request';
import { here } from '#/base/navigation';
import { showStrangerSocialBlockingDialog } from '#/components/dialog/stranger_social_blocking_dialog';
import { Act } from '#/control/act';
import { tellRefusal } from '#/features/certification/feature_gates';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { type CommentInfo, setLiked } from '#/model/comment';
import type { DynamicInfo } from '#/model/moment';
import { showToastWidget } from '#/utils/toast/toast_util';
import { tellLists } from './changes';
import { DynamicStatisticsManager } from './visits';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has liked this comment, or taken the like back. */
    update_coment_like: CommentInfo;
  }
}

/** Likes a moment, or takes the like back. */
export const momentLikes = new Act(
  async (moment: DynamicInfo) => {
    const on = moment.isLike !== 1;
    const answer = await dynamicAction.doPostFeedLike({
      type: 1,
      status: on ? 1 : 0,
      id: moment.id,
      owner_uid: moment.user?.id ?? 0,
      associate_id: moment.id,
    });
    if (answer.errorCode !== 0) return answer;
    moment.liked(on);
    tellLists(moment);
    return answer;
  },
  { to: ({ id }) => id },
);

/** `done` runs after the server has accepted it. */
export function likeMoment(moment: DynamicInfo, done: () => void) {
  withPhone('feed', async () => {
    const isHere = here();
    const answer = await momentLikes.run(moment);
    if (answer?.errorCode === 0) done();
    else if (answer) tellRefusal(answer, isHere, '上传头像就可以点赞啦', { action: 'likeAction' });
  });
}

/** Likes a comment, or takes the like back. */
export const commentLikes = new Act(
  async (moment: DynamicInfo, comment: CommentInfo) => {
    const on = comment.isLike !== 1;
    const answer = await dynamicAction.doPostFeedLike({
      type: 2,
      status: on ? 1 : 0,
      id: comment.commentId ?? 0,
      owner_uid: moment.user?.id,
      associate_id: moment.id,
    });
    if (answer.errorCode !== 0) return answer;
    setLiked(comment, on);
    if (on) DynamicStatisticsManager.uploadDynamicInfo(moment, 'comment_like');
    announce('update_coment_like', comment);
    return answer;
  },
  { to: (_, { commentId }) => commentId },
);

export async function likeComment(moment: DynamicInfo, comment: CommentInfo) {
  const isHere = here();
  const answer = await commentLikes.run(moment, comment);
  if (answer && answer.errorCode !== 0)
    tellRefusal(answer, isHere, '上传头像就可以评论啦', { action: 'commentAction' });
}

// The pages of the earlier design show a toast as well.

export function likeMomentAloud(moment: DynamicInfo, done: (isLiked: boolean) => void) {
  withPhone('feed', async () => {
    const isHere = here();
    const answer = await momentLikes.run(moment);
    if (!answer || !tellOfLike(answer, moment, isHere)) return;
    const isLiked = moment.isLike === 1;
    if (isLiked) DynamicStatisticsManager.uploadDynamicInfo(moment, 'like');
    done(isLiked);
  });
}

export async function likeCommentAloud(moment: DynamicInfo, comment: CommentInfo) {
  const isHere = here();
  const answer = await commentLikes.run(moment, comment);
  if (answer) tellOfLike(answer, comment, isHere);
}

/** Gives whether the server has accepted it. */
function tellOfLike(answer: ApiResponse, { isLike }: { isLike?: number }, isHere: () => boolean): boolean {
  const { errorCode, errorMsg } = answer;
  if (asksForIdentity(answer) && isHere()) void showStrangerSocialBlockingDialog(errorCode, errorMsg ?? '');
  else if (errorCode !== 0) toastFailure(answer);
  else showToastWidget(isLike === 1 ? '点赞成功' : '取消点赞成功');
  return errorCode === 0;
}
