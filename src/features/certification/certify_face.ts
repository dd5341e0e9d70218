import { maidianApi } from '#/api/maidian';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import { TesMarFaceVerifyManager } from './tesmar_faceverify_manager';

/** Checks the user's face against the portrait. Without an approved one, tells what to do first. */
export async function certifyFace() {
  const me = Dadavav.instance.currentLogonUser;
  if (me?.portraitCheck === 1) return startFaceCheck();
  if (me?.isAvatarInReview) return showToastWidget('头像审核中，审核通过之后才能认证');
  const isWilling = await showConfirmDialog({
    content: '你还没有上传自己的真实头像，审核通过之后才能认证',
    confirmText: '去上传',
    cancelText: '稍后上传',
  });
  if (isWilling) await showQuickUploadAvatar({ source: 'data_head_way' });
}

/** Starts the face check. A toast tells its outcome, also if the user has left the page. */
export function startFaceCheck() {
  maidianApi.upload('real_popup_click', 'click');
  showToastWidget('正在调起真人认证，请稍候');
  void TesMarFaceVerifyManager.beginFaceVerify();
}
