import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { permissionUtil } from '#/components/permission_util';
import { choosePhotos } from '#/components/photo_choice';
import { type ChooseUploadIconWay, TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { hostPlatform } from '#/platform/host';
import { compress, type Picture, takePhoto } from '#/platform/media/pictures';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { cropPicture } from './crop_picture';

/** Least width and height of a portrait, in pixels. */
const SMALLEST = 300;
/** Milliseconds for which a progress indicator shows at most. */
const PATIENCE = 8000;

/**
 * Lets the user choose or take a picture and crop it to a square, as portraits are. After a cancelled crop the gallery or
 * camera opens again. Undefined if the user cancels there. `onCrop` is called before each crop.
 */
export async function takeSquarePhoto(way: ChooseUploadIconWay, onCrop = () => {}): Promise<Picture | undefined> {
  const isCamera = way === 'camera';
  const isHere = here();
  try {
    while (true) {
      const picture = isCamera ? await photograph() : (await choosePhotos())[0];
      if (!picture || !isHere()) return; // the crop page would cover a call that has come in
      onCrop();
      const photo = await cropPicture(picture, smaller);
      if (photo && photo.width >= SMALLEST) {
        TrackEventIdUploadAvatar.trackHeadCropSuccess();
        return photo;
      }
      if (photo) showToastWidget(`像素小于300*300的照片，请重新${isCamera ? '拍照' : '选择'}`);
    }
  } catch (error) {
    Logger.error(`image picker failure with ${error}`);
    TrackEventIdUploadAvatar.trackHeadCropFailed();
    showToastWidget('图片压缩出现异常');
  }
}

async function photograph(): Promise<Picture | undefined> {
  if (await permissionUtil.checkCameraPermission('拍照上传头像')) return takePhoto();
  showToastWidget('未开启相机权限，无法拍照上传头像');
}

/** Compresses a picture unless it would become too small. */
const smaller = async (picture: Picture) => (picture.width >= 2 * SMALLEST ? withProgress(compress(picture)) : picture);

/** On iPhones, shows a progress indicator until `work` is done or takes too long. */
async function withProgress<T>(work: Promise<T>): Promise<T> {
  if (hostPlatform() !== 'ios') return work;
  void ShowProgressHud.showProgressHud();
  const late = setTimeout(() => {
    void ShowProgressHud.dismissHud();
    showToastWidget('网络不好, 请稍后再试');
  }, PATIENCE);
  try {
    return await work;
  } finally {
    clearTimeout(late);
    void ShowProgressHud.dismissHud();
  }
}
