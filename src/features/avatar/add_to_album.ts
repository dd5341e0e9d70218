import { toastFailure } from '#/api/request';
import { updateSelf } from '#/control/user/update_self';
import { Dadavav } from '#/model/dadavav';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { takePhotoOfUser } from './quick_upload_avatar';
import { uploadPhoto } from './upload_photo';

const MOST = 5;

/** Offers to take or choose another picture for the user's profile. */
export async function addToAlbum() {
  if (albumOf().length >= MOST) return showToastWidget('相册已满');
  const photo = await takePhotoOfUser({ uploadAvatarType: 'addAlbum' });
  const url = photo && (await ShowProgressHud.during(uploadPhoto(photo.path)));
  if (!url) return;
  const answer = await updateSelf({ albums: [...albumOf(), url] });
  if (answer.errorCode === 0) showToastWidget('头像上传成功');
  else toastFailure(answer);
}

const albumOf = () => Dadavav.instance.currentLogonUser?.albums ?? [];
