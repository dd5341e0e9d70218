import { Controller } from '#/base/controller';
import type { AppEvents } from '#/base/events';
import { MorvaDownloadManager } from '#/control/resources/morva_download_manager';
import { AudioUtil } from '#/utils/audio_util';

type Film = string | Uint8Array;

/** Milliseconds for which a light plays. */
const LONGEST = 12_000;

/** The animations of lights that bidders have just reached, by user: they move along with the bidder in the rank. */
export class BidderLights extends Controller {
  readonly #films = new Map<number, Film>();
  readonly #ends = new Map<number, () => void>();

  override onInit() {
    this.listen('auction_show_light_svga', (light) => void this.#show(light));
  }

  filmOf(uid: number | undefined): Film | undefined {
    return this.#films.get(uid ?? 0);
  }

  /** A newer light of the same bidder replaces the last, also if its film arrives first. */
  async #show({ id, path }: AppEvents['auction_show_light_svga']) {
    this.#ends.get(id)?.();
    const end = this.after(LONGEST, () => {
      this.#films.delete(id);
      this.update();
    });
    this.#ends.set(id, end);
    const film = path.startsWith('images/')
      ? path
      : await MorvaDownloadManager.getFileBufferData(path, 'auction_light');
    if (!film || this.closed || this.#ends.get(id) !== end) return;
    this.#films.set(id, film);
    AudioUtil.playAuctionLightSFX();
    this.update();
  }
}
