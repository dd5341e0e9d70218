import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { screen } from '#/base/screen';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { Scrawl } from '#/model/scrawl';
import { EffectType, type GiftDispatcher } from '../gift_dispatcher';
import { fetchDrawn } from './scrawl_points';

/** Milliseconds in which a finished drawing fades. */
export const LEAVING = 1000;

/** The number of gifts from which a pace holds, and the milliseconds between two gifts. */
const PACES = [
  [151, 50],
  [120, 30],
  [90, 35],
  [75, 40],
  [50, 43],
  [25, 45],
  [0, 50],
] as const;

export const getEachItemRealCostTime = (count: number): number => PACES.find(([from]) => count >= from)?.[1] ?? 50;

/** Replays the drawn gifts of a room, gift by gift. */
export class PlayScrawlGiftController extends Controller {
  currentScrawl?: Scrawl;
  /** How many of its gifts are shown. */
  currentCount = 0;
  /** All are shown: the drawing fades. */
  isDrawn = false;

  constructor(readonly queue: GiftDispatcher) {
    super();
  }

  override onInit() {
    this.atClose(this.queue.registerGiftModelReceiver(EffectType.drawn, ({ scrawl }) => this.dispatch(scrawl)));
  }

  async dispatch(scrawl: Scrawl | undefined) {
    if (!scrawl || !DorvZTConfigManager.instance.scrawlGiftPlayOnOff) return;
    await this.#play(scrawl);
    const [first] = scrawl.points;
    if (this.closed) Logger.info('scrawl play finished with invalid scrawl: null');
    else Logger.info(`scrawl play finished, gift id: ${first?.giftId}, gift icon: ${first?.giftIcon}`);
  }

  /** How much larger this screen is than the sender's. */
  get scale(): { across: number; down: number } {
    const { screenWidth = 0, screenHeight = 0 } = this.currentScrawl ?? {};
    return {
      across: screenWidth > 0 ? screen.width / screenWidth : 1,
      down: screenHeight > 0 ? screen.height / screenHeight : 1,
    };
  }

  /** Ends when the drawing has faded, or the player closes. */
  async #play(scrawl: Scrawl) {
    const { points } = scrawl;
    const icons = new Set(points.map(({ giftIcon }) => giftIcon));
    const areLoaded = await Promise.all([...icons].map(fetchDrawn));
    if (areLoaded.includes(false)) throw new Error('a picture of a drawing could not be fetched');
    if (this.closed) return;
    this.#show(scrawl);
    const pace = getEachItemRealCostTime(points.length);
    const begun = Date.now();
    await new Promise<void>((done) => {
      const end = this.atClose(done);
      const stop = this.every(pace, () => {
        const due = Math.floor((Date.now() - begun) / pace); // by the clock: a busy phone skips turns
        this.currentCount = Math.min(due, points.length);
        this.isDrawn = due > points.length;
        this.update();
        if (!this.isDrawn) return;
        stop();
        this.after(LEAVING, end);
      });
    });
    this.#show(undefined);
  }

  #show(scrawl: Scrawl | undefined) {
    this.currentScrawl = scrawl;
    this.currentCount = 0;
    this.isDrawn = false;
    this.update();
  }
}
