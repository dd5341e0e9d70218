import { maidianApi } from '#/api/maidian';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import { showQuickUploadAvatar } from './quick_upload_avatar';

/** Whether the user has the portrait that joining and following need. If not, a dialog tells what is missing. */
export function joinGroupChickAvatar(): boolean {
  const me = Dadavav.instance.currentLogonUser;
  if (me?.isAvatarInReview) {
    maidianApi.upload('examine_single_show', 'click');
    void showConfirmDialog({ title: '头像通过审核后再尝试申请' });
    return false;
  }
  if (me?.defaultPortrait === 1) {
    void askForPortrait();
    return false;
  }
  return true;
}

async function askForPortrait() {
  maidianApi.upload('nohead_single_show', 'click');
  if (!(await showConfirmDialog({ title: '上传真实头像才能关注', confirmText: '上传头像' }))) return;
  maidianApi.upload('nohead_single_click', 'click');
  void showQuickUploadAvatar();
}
