import { Controller, registry } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { endBanner, nextBanner } from '#/control/message/banner_queue';
import type { GlobalFloatMsgBase, GlobalFloatMsgType } from '#/model/global_float_msg';

/** Milliseconds from the start of one banner to the start of the next. */
const TURN = 8000;
/** Milliseconds until the first banner on a page that has just opened. */
const CALM = 500;

/** These are skipped while an iPhone hides earnings. */
const ABOUT_PROFIT: GlobalFloatMsgType[] = ['treasureBox', 'lotteryMsg', 'takeFundMsg'];

/** Plays the banners one after the other, on the topmost of the pages that have a place for them. */
export class MarqueeToastController extends Controller {
  /** Lives as long as the login. */
  static get instance(): MarqueeToastController {
    return registry.find(MarqueeToastController) ?? registry.put(new MarqueeToastController());
  }

  /** Counts the banners, and is the key of the view that moves one. */
  turn = 0;
  #playing: GlobalFloatMsgBase | undefined;
  /** The places of all open pages, from the bottom to the top. */
  #places: readonly object[] = [];
  /** Cancels the timer of the next banner. Undefined while no timer runs. */
  #cancelNext: (() => void) | undefined;

  override onInit() {
    this.listen('global_float_msg_add', () => this.#cancelNext || this.#play());
  }
  override onClose() {
    this.#end();
  }

  /** To be called when a page with a place for banners opens. The result removes the place. */
  addPlace(place: object): () => void {
    this.#places = [...this.#places, place];
    this.#changePlace();
    return () => {
      const wasOnTop = place === this.#places.at(-1);
      this.#places = this.#places.filter((other) => other !== place);
      if (wasOnTop) this.#changePlace();
    };
  }

  playingAt(place: object): GlobalFloatMsgBase | undefined {
    return place === this.#places.at(-1) ? this.#playing : undefined;
  }

  /** Whether the remote configuration keeps banners from this page. */
  disableMarqueeToastWithPage(page: string): boolean {
    return DorvZTConfigManager.instance.marqueeToastModel?.hidesBannersOn(page) ?? false;
  }

  #changePlace() {
    this.#end();
    this.#playIn(CALM);
  }

  #play() {
    this.#end();
    const banner = this.#places.length ? nextToShow() : undefined;
    if (!banner) return;
    banner.isPlaying = true;
    this.#playing = banner;
    this.turn++;
    this.#playIn(TURN);
    this.update();
  }

  #playIn(ms: number) {
    this.#cancelNext?.();
    this.#cancelNext = this.after(ms, () => {
      this.#cancelNext = undefined;
      this.#play();
    });
  }

  #end() {
    if (this.#playing) endBanner(this.#playing);
    this.#playing = undefined;
    this.update();
  }
}

function nextToShow(): GlobalFloatMsgBase | undefined {
  const banner = nextBanner();
  if (!banner || !ABOUT_PROFIT.includes(banner.type) || !isProfitHidden()) return banner;
  endBanner(banner);
  return nextToShow();
}
