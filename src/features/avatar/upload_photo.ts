import type { FaceDetection } from '#/api/face_detection_action';
import { uploadImageAction } from '#/api/upload_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { AuditProfile } from '#/model/user_details';
import { forSameUser } from '#/utils/same_user';
import { showToastWidget } from '#/utils/toast/toast_util';

const FAILED = '上传头像失败，请重新上传';

/** Gives the address at which the server keeps the photo. Nothing where it doesn't, which the user is told. */
export async function uploadPhoto(path: string): Promise<string | undefined> {
  const url = await forSameUser(uploadImageAction.uploadImage(path));
  if (url === '') showToastWidget(FAILED);
  return url || undefined;
}

/** Offers to choose another photo in place of one in which nobody was found. */
export async function wantsAnother({ isUnknown }: FaceDetection): Promise<boolean> {
  const content = isUnknown ? FAILED : '照片中未检测到人脸，请重新选择五官清晰的单人照片';
  return !!(await forSameUser(showConfirmDialog({ title: '提示', content, confirmText: '重新上传' })));
}

/** The server has a new portrait of the user. Until somebody has looked at it, only he himself sees it. */
export function putInReview(portrait: string): UserInfo | undefined {
  return Dadavav.instance.changeUser((me) => {
    me.auditProfile = new AuditProfile({ ...me.auditProfile, auditPortrait: portrait });
  });
}
