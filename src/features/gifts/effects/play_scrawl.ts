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
  #stop = () => {};
  #turn = 0;

  constructor(readonly queue: GiftDispatcher) {
    super();
  }

  override onInit() {
    this.atClose(this.queue.registerGiftModelReceiver(EffectType.drawn, ({ scrawl }) => this.dispatch(scrawl)));
    this.atClose(() => this.#stop());
  }

  async dispatch(scrawl: Scrawl | undefined) {
    if (!scrawl || !DorvZTConfigManager.instance.scrawlGiftPlayOnOff) return;
    const isOver = await this.#play(scrawl);
    const [first] = scrawl.points;
    if (isOver) Logger.info(`scrawl play finished, gift id: ${first?.giftId}, gift icon: ${first?.giftIcon}`);
    else Logger.info('scrawl play finished with invalid scrawl: null');
  }

  /** How much larger this screen is than the sender's. */
  get scale(): { across: number; down: number } {
    const { screenWidth = 0, screenHeight = 0 } = this.currentScrawl ?? {};
    return {
      across: screenWidth > 0 ? screen.width / screenWidth : 1,
      down: screenHeight > 0 ? screen.height / screenHeight : 1,
    };
  }

  /** False if it was stopped. */
  async #play(scrawl: Scrawl): Promise<boolean> {
    this.#stop(); // the queue has given up waiting for the last one
    const turn = ++this.#turn;
    const { points } = scrawl;
    const icons = new Set(points.map(({ giftIcon }) => giftIcon));
    const isThere = await this.whileOpen(Promise.all([...icons].map(fetchDrawn)));
    if (!isThere || turn !== this.#turn) return false;
    if (isThere.includes(false)) throw new Error('a picture of a drawing could not be fetched');
    return new Promise((end) => {
      const pace = getEachItemRealCostTime(points.length);
      const begun = Date.now();
      const stop = this.every(pace, () => {
        const due = Math.floor((Date.now() - begun) / pace); // by the clock: a busy phone skips turns
        this.currentCount = Math.min(due, points.length);
        this.isDrawn = due > points.length;
        this.update();
        if (!this.isDrawn) return;
        stop();
        leave = this.after(LEAVING, () => finish(true));
      });
      let leave = () => {};
      const finish = (isOver: boolean) => {
        stop();
        leave();
        this.#stop = () => {};
        this.#show(undefined);
        end(isOver);
      };
      this.#stop = () => finish(false);
      this.#show(scrawl);
    });
  }

  #show(scrawl: Scrawl | undefined) {
    this.currentScrawl = scrawl;
    this.currentCount = 0;
    this.isDrawn = false;
    this.update();
  }
}
