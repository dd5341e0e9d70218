import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { Pencil } from '#/components/drawing_board';
import { Invitation, QrCodeSaver, WechatWork } from '#/components/qr_code_saver';
import { hasWechat } from '#/features/wechat/has_wechat';
import { WexlinkManager } from '#/features/wechat/wexlink_manager';
import { wechat } from '#/platform/vendor/wechat';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Draws pictures for a web page. */
export class WebViewState extends Controller {
  /** A picture is being drawn. The page can't be touched meanwhile. */
  isDrawing = false;
  readonly pencil = this.own(new Pencil());

  /** Saves a picture to the phone's album. */
  readonly saveQrCode = (about: Json) =>
    this.#draw(async () => {
      const picture = await QrCodeSaver.buildWechatWorkScreenShot(this.pencil, WechatWork.fromJson(about));
      await QrCodeSaver.saveQrCodeImage(picture);
    });

  /** Sends an invitation to a chat of WeChat, or to its moments. */
  readonly shareQrCode = (about: Json) =>
    this.#draw(async () => {
      const invitation = Invitation.fromJson(about);
      if (!invitation.link) return;
      const picture = await QrCodeSaver.buildShareScreenShot(this.pencil, invitation);
      if (!(await hasWechat())) return;
      WexlinkManager.share = undefined; // no reward for this one
      const { wxType, shareThumbnail: thumbnail } = invitation;
      await wechat.shareImage({ scene: wxType === 0 ? 0 : 1, picture, thumbnail });
    });

  async #draw(make: () => Promise<unknown>) {
    if (this.isDrawing) return;
    this.isDrawing = true;
    this.update();
    try {
      await make();
    } catch (error) {
      Logger.error(`a web page's picture failed with ${error}`);
      showToastWidget('图片生成失败，请稍后重试');
    }
    this.isDrawing = false;
    this.update();
  }
}
