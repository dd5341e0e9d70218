import { uploadImageAction } from '#/api/upload_action';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { AuditProfile } from '#/model/user_details';
import { forSameUser } from '#/utils/same_user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Gives the address at which the server keeps the photo. Nothing where it doesn't, which the user is told. */
export async function uploadPhoto(path: string): Promise<string | undefined> {
  const url = await forSameUser(uploadImageAction.uploadImage(path));
  if (url === '') showToastWidget('上传头像失败，请重新上传');
  return url || undefined;
}

/** The server has a new portrait of the user. Until somebody has looked at it, only he himself sees it. */
export function putInReview(portrait: string): UserInfo | undefined {
  const me = Dadavav.instance.currentLogonUser;
  if (me) me.auditProfile = new AuditProfile({ ...me.auditProfile, auditPortrait: portrait });
  return me;
}
