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

/** Of the shorter side, in pixels. */
const SMALLEST = 300;
const PATIENCE = 8000;

/**
 * Lets the user choose a square part of a picture from the gallery or the camera, as portraits are. Whoever doesn't like
 * what he has cut out begins anew. Nothing for one who gives it up. `onCrop` hears of each picture that is to be cut.
 */
export async function takeSquarePhoto(way: ChooseUploadIconWay, onCrop = () => {}): Promise<Picture | undefined> {
  const isCamera = way === 'camera';
  const isHere = here();
  try {
    while (true) {
      const picture = isCamera ? await photograph() : (await choosePhotos())[0];
      if (!picture || !isHere()) return; // he would hear a call ring, and not see it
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

/** Reduces a picture unless too little of it would be left. */
const smaller = async (picture: Picture) => (picture.width >= 2 * SMALLEST ? inSight(compress(picture)) : picture);

/** An iPhone shows that something is under way, for as long as one may believe it. */
async function inSight<T>(work: Promise<T>): Promise<T> {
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
