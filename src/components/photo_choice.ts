import { uploadImageAction } from '#/api/upload_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { permissionUtil } from '#/components/permission_util';
import { hostPlatform } from '#/platform/host';
import { compress, type Picture, pickFromGallery, takePhoto } from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

/** A photo that goes out with what the user writes. */
export class ChosenPhoto {
  /** Its address on the server, once it is uploaded. */
  url = '';
  /** `mark` is the same for the same photo. */
  constructor(
    readonly picture: Picture,
    readonly mark = picture.path,
  ) {}
}

/**
 * Opens the phone's gallery, if the user permits it. An iPhone fetches older photos from the cloud after the gallery has
 * closed: a progress indicator is shown meanwhile, and a toast if that fails.
 */
export async function choosePhotos(limit = 1): Promise<readonly Picture[]> {
  const why = '打开相册需要访问存储权限，请授权开启';
  if (hostPlatform() === 'android' && !(await permissionUtil.checkStoragePermission(why))) return [];
  try {
    return await ShowProgressHud.during(pickFromGallery({ limit }));
  } catch (error) {
    Logger.info(`load assets failed: ${error}`);
    showToastWidget('网络不好, 请稍后再试');
    return [];
  }
}

/** Photos that the user puts together, at most nine. `PhotoTiles` shows them. */
export class PhotoChoice extends Controller {
  static readonly MOST = 9;
  photos: readonly ChosenPhoto[] = [];

  readonly add = async () => {
    const { MOST } = PhotoChoice;
    const left = MOST - this.photos.length;
    if (!left) return showToastWidget(`最多只能添加${MOST}张照片`);
    await this.#take(await choosePhotos(left));
  };

  /** Takes a photo with the camera. */
  readonly shoot = async () => {
    try {
      if (!(await permissionUtil.checkCameraPermission('拍照上传'))) return;
      const picture = await takePhoto();
      if (picture) await this.#take([picture]);
    } catch (error) {
      Logger.info(`image picker failure with ${error}`);
    }
  };

  /** The gallery doesn't tell which are chosen already. */
  async #take(pictures: readonly Picture[]) {
    const marks = await Promise.all(pictures.map(({ path }) => files.md5(path).catch(() => path)));
    const known = this.photos.map(({ mark }) => mark);
    const added = pictures.map((picture, i) => new ChosenPhoto(picture, marks[i]));
    const photos = [...this.photos, ...added.filter(({ mark }) => !known.includes(mark))];
    this.photos = photos.slice(0, PhotoChoice.MOST);
    this.update();
  }

  readonly remove = (photo: ChosenPhoto) => {
    this.photos = this.photos.filter((one) => one !== photo);
    this.update();
  };
}

/**
 * Uploads the photos one after the other and returns their addresses. Leaves out photos that can't be compressed.
 * Undefined if an upload fails, which a toast tells the user, or if `isGivenUp` says so.
 */
export async function uploadPhotos(photos: readonly ChosenPhoto[], isGivenUp = () => false) {
  const urls: string[] = [];
  for (const photo of photos) {
    if (!photo.url) {
      const small = await compressed(photo);
      if (!small) continue;
      photo.url = await uploadImageAction.uploadImage(small.path);
    }
    if (isGivenUp()) return;
    if (!photo.url) return void showToastWidget('上传图片失败，请重新上传');
    urls.push(photo.url);
  }
  return urls;
}

async function compressed({ picture }: ChosenPhoto): Promise<Picture | undefined> {
  try {
    return await compress(picture);
  } catch (error) {
    Logger.error(`a chosen photo can't be made smaller: ${error}`);
    showToastWidget('图片压缩出现异常');
  }
}
