import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { dealWithImage } from '#/base/picture_address';
import { BundleDownloader } from '#/control/resources/bundle_downloader';
import type { GiftModel } from '#/model/gift';
import type { ISpineController } from '#/plugins/spine/spine_player';
import { VideoGift } from '#/plugins/video_gift/video_gift';

const PORTRAIT = { width: 120, height: 120 };

/** The portraits that an effect shows. */
interface Portraits {
  senderAvatar?: string;
  receiverAvatar?: string;
}

/** Plays the full-screen effects of gifts in a `GiftScreen`. */
export class GiftPlayer extends Controller {
  #spine?: ISpineController;
  #endSpine = () => {};
  /** Whether a film plays here. */
  isFilmOn = false;

  override onClose() {
    this.#endSpine();
    if (this.isFilmOn) void VideoGift.stop();
  }

  /** Ends with the effect, at once if its file or its player is missing. */
  async play(gift: GiftModel, portraits: Portraits) {
    if (gift.shouldPlaySpineAnimation) await this.#playSpine(gift, portraits);
    if (gift.shouldPlay3DAnimation) await this.#playFilm(gift);
  }

  async #playSpine(gift: GiftModel, { senderAvatar, receiverAvatar }: Portraits) {
    const path = await BundleDownloader.getSpineBundleFilePath(gift);
    if (!path) Logger.warning('Spine bundle is null, ignore this play');
    const player = this.#spine;
    if (!path || !player || this.closed) return;
    this.#endSpine();
    const ended = new Promise<void>((done) => {
      this.#endSpine = done;
    });
    await player.start(path, dealWithImage(receiverAvatar, PORTRAIT), dealWithImage(senderAvatar, PORTRAIT));
    await ended;
  }

  onSpineControllerCreate(player: ISpineController) {
    this.#spine = player;
  }
  onSpinePlayCompleted() {
    this.#endSpine();
  }
  onSpinePlayerDispose() {
    this.#spine = undefined;
    this.#endSpine();
  }

  async #playFilm(gift: GiftModel) {
    const path = await BundleDownloader.getVideoOrStickerBundleFilePath(gift);
    if (!path || this.closed) return;
    this.#setFilmOn(true);
    const { code, message } = await VideoGift.startPlayAnimationWithLocalPath(path, gift.giftAnimationTime);
    this.#setFilmOn(false);
    Logger.info(`start play videoGift animation with result code : ${code}, msg : ${message}`);
  }

  #setFilmOn(isOn: boolean) {
    this.isFilmOn = isOn;
    this.update();
  }
}
