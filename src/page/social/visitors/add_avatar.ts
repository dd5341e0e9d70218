import { trackPortraitAsked, trackPortraitUploaded } from '#/control/track/track_visitors';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Asks the user for a portrait, without which the visitors stay hidden. `count`: how many the tapped view stands for. */
export async function showAddAvatar(count: number) {
  trackPortraitAsked();
  if (Dadavav.instance.currentLogonUser?.isAvatarInReview) return showToastWidget('头像审核中');
  const subtitle = count > 1 ? '上传头像可以查看全部访客' : '上传头像可以获得更多关注哦';
  if (await showQuickUploadAvatar({ subtitle, source: 'data_head_way' })) trackPortraitUploaded();
}
