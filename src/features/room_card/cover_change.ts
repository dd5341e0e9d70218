import { roomAction } from '#/api/room_action';
import { uploadImageAction } from '#/api/upload_action';
import { Controller } from '#/base/controller';
import { here } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { takeSquarePhoto } from '#/features/avatar/crop/square_photo';
import type { Picture } from '#/platform/media/pictures';
import { showToastWidget } from '#/utils/toast/toast_util';

/** What the server says of a picture that the house still looks at. */
export const IN_REVIEW = 1;

/** Lets somebody change the picture of his room. The house looks at a new one before others see it. */
export abstract class CoverChange extends Controller {
  readonly sending = this.own(new Act((photo: Picture) => this.#send(photo)));
  readonly #choice = this.own(new Act(() => this.#choose()));

  abstract get isInReview(): boolean;
  /** What he himself sees. */
  abstract get picture(): string | undefined;
  protected abstract get roomType(): string;
  /** The house has got a new one. */
  protected abstract onSent(url: string): void;

  async choose() {
    if (!this.isInReview) await this.#choice.run();
  }

  async #choose() {
    const photo = await this.whileOpen(takeSquarePhoto('picture'));
    if (photo) await this.sending.run(photo);
  }

  async #send({ path }: Picture) {
    const isHere = here();
    const url = await uploadImageAction.uploadImage(path);
    const isSent = !!url && (await roomAction.doUploadRoomPic(url, this.roomType)).errorCode === 0;
    if (!isSent) return showToastWidget('上传头像失败，请重新上传');
    this.onSent(url);
    this.update();
    if (!isHere()) return showToastWidget('头像修改已提交审核');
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
