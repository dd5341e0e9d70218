import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackGiftSend } from '#/control/track/track_room';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { tick } from '#/platform/device/tick';
import { showToastWidget } from '#/utils/toast/toast_util';
import { giveDrawing } from '../give_drawing';
import { GiftSeries, giveInRoom, isDraw, isForSeries, payingForGift, paymentName } from '../give_in_room';
import type { GiftWrapState } from './gift_wrap_state';
import { checkMembership } from './membership';

/** After this pause, in milliseconds, the next gift begins a new series. */
export const PAUSE = 3000;
/** Milliseconds between gifts while the button for more is held. */
const PACE = 350;

/** Pays for what is chosen in the panel, and tells the room. */
export class GiftSending extends Controller {
  /** The series that the button on the gift continues. */
  combo?: { gift: GiftModel; series: GiftSeries; tab: Tab };
  /** The button is held: one gift follows the other. */
  isHeld = false;
  /** The series of the last gift. Late answers about earlier ones don't bring the button back. */
  #series?: GiftSeries;
  #cancelEnd = () => {};
  #stopPace = () => {};

  constructor(readonly panel: GiftWrapState) {
    super();
  }

  override onInit() {
    this.listen('app_lifecycle_paused', () => this.release()); // phones may not report that the finger has left
  }

  /** Gives the chosen gift to all who are marked. Ignored while the same gift to them waits for its answer. */
  async sendSelected() {
    const { gift, tab, sendToUsers, payload } = this.panel;
    if (!gift || payingForGift.isUnderWay(paymentName(gift, sendToUsers, payload.songModel))) return;
    this.endCombo();
    this.#series = new GiftSeries();
    await this.#send(gift, this.#series, tab);
  }

  async sendScrawlGift() {
    const { drawing, room, sendToUsers: to, payload } = this.panel;
    if (!drawing) return;
    const least = DorvZTConfigManager.instance.scrawlGiftMinCount;
    if (drawing.scrawlList.length < least) {
      maidianApi.upload('draw_gift_shortage', 'visit');
      return showToastWidget(`礼物数量需不少于${least}个`);
    }
    if (!to.length) return showToastWidget('送礼对象错误');
    const isGiven = await this.whileOpen(giveDrawing(room, to, drawing.scrawlList, payload.songModel));
    if (isGiven) this.panel.close();
  }

  /** Gives one more of the series. */
  async sendAgain() {
    const { combo } = this;
    if (!combo) return;
    tick();
    this.#endAfterPause();
    await this.#send(combo.gift, combo.series, combo.tab);
  }

  hold() {
    if (!this.combo || this.isHeld) return;
    this.isHeld = true;
    this.#stopPace = this.every(PACE, () => void this.sendAgain());
    void this.sendAgain();
  }
  release() {
    if (!this.isHeld) return;
    this.isHeld = false;
    this.#stopPace();
    this.#endAfterPause();
  }

  /** The next gift begins a new series. */
  endCombo() {
    this.#cancelEnd();
    this.#stopPace();
    this.isHeld = false;
    this.#series = undefined;
    this.combo = undefined;
    this.update();
  }

  /** Ends the series after a pause, unless the button is held. */
  #endAfterPause() {
    this.#cancelEnd();
    if (!this.isHeld) this.#cancelEnd = this.after(PAUSE, () => this.endCombo());
    this.update();
  }

  async #send(gift: GiftModel, series: GiftSeries, tab: Tab) {
    const { room, sendToUsers: to, payload, wall } = this.panel;
    if (!this.#canGive(gift, tab, to)) return;
    const outcome = await this.whileOpen(giveInRoom(room, to, gift, { tab, series, song: payload.songModel }));
    if (outcome === 'given' && !isDraw(gift, tab)) trackGiftSend(to.length);
    if (!outcome || outcome === 'slowed' || series !== this.#series) return;
    if (outcome !== 'given' || (tab === Tab.bag && !wall.pack.heldOf(gift))) return this.endCombo();
    if (!isForSeries(gift, tab) || to.length > 1) return;
    this.combo = { gift, series, tab };
    this.#endAfterPause();
  }

  /** If it can't be given, the user is told why. */
  #canGive(gift: GiftModel, tab: Tab, to: readonly UserInfo[]): boolean {
    if (!to.length) showToastWidget('请选择送礼人');
    else if (tab === Tab.bag && this.panel.wall.pack.heldOf(gift) < to.length) showToastWidget('礼物数量不足');
    else return checkMembership(gift, tab);
    return false;
  }
}
