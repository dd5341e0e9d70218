import { uploadImageAction } from '#/api/upload_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { AuditProfile } from '#/model/user_details';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Gives the photo's address on the server. If the upload fails, the user is told and the result is undefined. */
export async function uploadPhoto(path: string): Promise<string | undefined> {
  const url = await uploadImageAction.uploadImage(path);
  if (!url) showToastWidget('上传头像失败，请重新上传');
  return url || undefined;
}

/** No face was found in the photo: offers to choose another one. */
export async function wantsAnother(): Promise<boolean> {
  const content = '照片中未检测到人脸，请重新选择五官清晰的单人照片';
  return !!(await showConfirmDialog({ title: '提示', content, confirmText: '重新上传' }));
}

/** The server has a new portrait of the user. Until it is approved, only the user sees it. */
export function putInReview(portrait: string): UserInfo | undefined {
  return Dadavav.instance.changeUser((me) => {
    me.auditProfile = new AuditProfile({ ...me.auditProfile, auditPortrait: portrait });
  });
}
