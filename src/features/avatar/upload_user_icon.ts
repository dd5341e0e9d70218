import { faceDetectionAction } from '#/api/face_detection_action';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { updateRcUserInfo } from '#/control/sdk/sdk_adapter';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { Dadavav } from '#/model/dadavav';
import { setLastLogonUser } from '#/utils/prefs/logon_user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { takeSquarePhoto } from './crop/square_photo';
import { putInReview, uploadPhoto, wantsAnother } from './upload_photo';

/** Lets the user choose a portrait from the album, without a sheet or page before it. */
export async function uploadUserIcon(): Promise<void> {
  const photo = await takeSquarePhoto('picture', () => TrackEventIdUploadAvatar.trackHeadCropShow('card'));
  const portrait = photo && (await ShowProgressHud.during(uploadPhoto(photo.path)));
  const face = portrait && (await faceDetectionAction.faceDetection(portrait));
  const me = Dadavav.instance.currentLogonUser;
  if (!face || !me) return;
  if (!face.detectionResult) return (await wantsAnother()) ? uploadUserIcon() : undefined;
  const answer = await userAction.doUpdate(me.id, { ai_gender: face.aiGender, portrait });
  if (answer.errorCode !== 0) return toastFailure(answer);
  const user = putInReview(portrait);
  if (!user) return;
  void setLastLogonUser(user);
  void updateRcUserInfo(user);
  showToastWidget('修改头像成功');
  emiter.emit('current_user_info.update', user);
}
