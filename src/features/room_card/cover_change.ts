import { roomAction } from '#/api/room_action';
import { uploadImageAction } from '#/api/upload_action';
import { Controller } from '#/base/controller';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { takeSquarePhoto } from '#/features/avatar/crop/square_photo';
import type { Picture } from '#/platform/media/pictures';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The server's state of a cover that isn't approved yet. */
export const IN_REVIEW = 1;

/** Changes the cover of the user's room. Others see a new one once it is approved. */
export abstract class CoverChange extends Controller {
  readonly sending = this.own(new Act((photo: Picture) => this.#send(photo)));

  abstract get isInReview(): boolean;
  /** The cover as its owner sees it. */
  abstract get picture(): string | undefined;
  protected abstract get roomType(): string;
  /** The server has taken a new cover, and reviews it. */
  protected abstract onSent(url: string): void;

  async choose() {
    const photo = await takeSquarePhoto('picture');
    if (photo) await this.sending.run(photo);
  }

  async #send({ path }: Picture) {
    const url = await uploadImageAction.uploadImage(path);
    const isSent = !!url && (await roomAction.doUploadRoomPic(url, this.roomType)).errorCode === 0;
    if (!isSent) return showToastWidget('上传头像失败，请重新上传');
    this.onSent(url);
    this.update();
    void showConfirmDialog(
      {
        title: '提交成功',
        content: '头像修改已提交审核，审核通过后将更新您的头像信息。',
        singleButton: true,
        confirmText: '我知道了',
      },
      { dismissible: true },
    );
  }
}
