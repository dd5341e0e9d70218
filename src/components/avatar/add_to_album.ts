import { toastFailure } from '#/api/request';
import { uploadImageAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { updateRcUserInfo } from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { setLastLogonUser } from '#/utils/prefs/logon_user';
import { forSameUser } from '#/utils/same_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { takePhotoOfUser } from './quick_upload_avatar';

const MOST = 5;

/** Offers to take or choose another picture for the user's profile. */
export async function addToAlbum() {
  if (albumOf().length >= MOST) return showToastWidget('相册已满');
  const photo = await forSameUser(takePhotoOfUser());
  if (!photo) return;
  const url = await forSameUser(uploadImageAction.uploadImage(photo.path));
  const user = Dadavav.instance.currentLogonUser;
  if (url === undefined || !user) return;
  if (!url) return showToastWidget('上传头像失败，请重新上传');

  const albums = [...albumOf(), url];
  const answer = await userAction.doUpdate(user.id, { albums });
  if (answer.errorCode !== 0 || !answer.data) return toastFailure(answer);
  const me = Dadavav.instance.currentLogonUser ?? user;
  me.albums = albums;
  emiter.emit('current_user_info.update', me);
  void setLastLogonUser(me);
  void updateRcUserInfo(me);
  showToastWidget('头像上传成功');
}

const albumOf = () => Dadavav.instance.currentLogonUser?.albums ?? [];
