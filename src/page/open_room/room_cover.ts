import { roomAction } from '#/api/room_action';
import { uploadImageAction } from '#/api/upload_action';
import { Controller } from '#/base/controller';
import { cropPicture } from '#/components/crop_picture/crop_picture';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { hostPlatform } from '#/platform/host';
import { compress, type Picture, pickFromGallery } from '#/platform/media/pictures';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { permissionUtil } from '#/utils/permission_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { TrackEventIdUploadAvatar } from '#/utils/track/track_avatar';

const IN_REVIEW = 1;
/** Of the shorter side, in pixels. */
const SMALLEST = 300;
const PATIENCE = 8000;

/** The picture of the user's wish hall. The house looks at a new one before others see it. */
export class RoomCover extends Controller {
  /** The latest one, and the one that stands until it is approved. */
  roomPic = '';
  originRoomPic = '';
  auditState = 0;
  isOnItsWay = false;
  #isChoosing = false;

  get isInReview(): boolean {
    return this.auditState === IN_REVIEW;
  }

  get picture(): string | undefined {
    return (this.isInReview && this.originRoomPic) || this.roomPic || Dadavav.instance.currentLogonUser?.portrait;
  }

  async load() {
    const answer = await roomAction.doGetRoomPic();
    answer.read(({ room_pic = '', origin_room_pic = '', audit_state = 0 }) => {
      this.roomPic = String(room_pic);
      this.originRoomPic = String(origin_room_pic);
      this.auditState = Number(audit_state);
    });
    this.update();
  }

  /** Whoever doesn't like the part that he has cut out chooses anew. */
  async choose() {
    if (this.isInReview || this.#isChoosing) return;
    this.#isChoosing = true;
    try {
      while (!this.closed) {
        const picture = await pick();
        if (!picture) return;
        const part = await cropPicture(picture);
        if (part && part.width >= SMALLEST) return await this.#send(part);
        if (part) showToastWidget('像素小于300*300的照片，请重新选择');
      }
    } catch (error) {
      Logger.error(`image picker failure with ${error}`);
      TrackEventIdUploadAvatar.trackHeadCropFailed();
      showToastWidget('图片压缩出现异常');
    } finally {
      this.#isChoosing = false;
    }
  }

  async #send({ path }: Picture) {
    TrackEventIdUploadAvatar.trackHeadCropSuccess();
    this.#setOnItsWay(true);
    const url = await uploadImageAction.uploadImage(path);
    const isSent = !!url && (await roomAction.doUploadRoomPic(url, 'ROOMPLAY')).errorCode === 0;
    this.#setOnItsWay(false);
    if (!isSent) return showToastWidget('上传头像失败，请重新上传');
    this.roomPic = url;
    this.auditState = IN_REVIEW;
    void showConfirmDialog(
      {
        title: '提交成功',
        content: '头像修改已提交审核，审核通过后将更新您的头像信息。',
        confirmDialogType: 'singleBtn',
        confirmBtnText: '我知道了',
      },
      { dismissible: true },
    );
  }

  #setOnItsWay(isOnItsWay: boolean) {
    this.isOnItsWay = isOnItsWay;
    this.update();
  }
}

/** One of the gallery's pictures, made smaller unless too little of it would be left. */
async function pick(): Promise<Picture | undefined> {
  const why = '打开相册需要访问存储权限，请授权开启';
  if (hostPlatform() === 'android' && !(await permissionUtil.checkStoragePermission(why))) return;
  const [picture] = await pickFromGallery();
  const isLarge = picture && Math.min(picture.width, picture.height) >= 2 * SMALLEST;
  return isLarge ? inSight(compress(picture)) : picture;
}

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
