import { roomAction } from '#/api/room_action';
import { uploadImageAction } from '#/api/upload_action';
import { Controller } from '#/base/controller';
import { takeSquarePhoto } from '#/components/crop_picture/square_photo';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { Dadavav } from '#/model/dadavav';
import type { Picture } from '#/platform/media/pictures';
import { showToastWidget } from '#/utils/toast/toast_util';

const IN_REVIEW = 1;

/** The picture of the user's wish hall. The house looks at a new one before others see it. */
export class RoomCover extends Controller {
  /** The latest one, and the one that stands until it is approved. */
  roomPic = '';
  originRoomPic = '';
  auditState = 0;
  readonly sending = this.own(new Act((photo: Picture) => this.#send(photo)));
  readonly #choice = this.own(new Act(() => this.#choose()));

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

  async choose() {
    if (!this.isInReview) await this.#choice.run();
  }

  async #choose() {
    const photo = await this.whileOpen(takeSquarePhoto('picture'));
    if (photo) await this.sending.run(photo);
  }

  async #send({ path }: Picture) {
    const url = await uploadImageAction.uploadImage(path);
    const isSent = !!url && (await roomAction.doUploadRoomPic(url, 'ROOMPLAY')).errorCode === 0;
    if (!isSent) return showToastWidget('上传头像失败，请重新上传');
    this.roomPic = url;
    this.auditState = IN_REVIEW;
    this.update();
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
}
