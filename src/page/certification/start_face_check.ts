import { maidianApi } from '#/api/maidian';
import { TesMarFaceVerifyManager } from '#/features/certification/tesmar_faceverify_manager';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Starts the face check. A toast tells its outcome, also if the user has left the page. */
export function startFaceCheck() {
  maidianApi.upload('real_popup_click', 'click');
  showToastWidget('正在调起真人认证，请稍候');
  void TesMarFaceVerifyManager.beginFaceVerify();
}
