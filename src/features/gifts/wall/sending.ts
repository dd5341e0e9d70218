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
import { GiftRow, giveInRoom, isForRows, singly, whatOf } from '../give_in_room';
import type { GiftWrapState } from './gift_wrap_state';
import { missingMembership } from './membership';

/** A row goes on if the next gift follows within this time, in milliseconds. */
export const PAUSE = 3000;
/** While a finger holds the button, a gift is given this often. */
const PACE = 350;
const NO_SINGER = '歌手已下麦，不能再为这首歌送礼啦';

/** Pays for what the panel has chosen, and tells the room. */
export class GiftSending extends Controller {
  /** What can be given once more with a tap, as one of the same row. */
  combo?: { gift: GiftModel; row: GiftRow; tab: Tab };
  isHeld = false;
  /** Gifts of the row that the server hasn't answered yet: the time for the next one begins afterwards. */
  #underWay = 0;
  /** To which the last gift belongs. Late answers about others change nothing here. */
  #row?: GiftRow;
  #stopCounting = () => {};
  #stopPace = () => {};

  constructor(readonly panel: GiftWrapState) {
    super();
  }

  override onInit() {
    this.listen('app_lifecycle_paused', () => this.release()); // a phone may never tell that a finger is gone by then
  }

  /** The chosen gift, to all who are marked. Nothing while a slow server is giving it to them, or a row of it can go on. */
  async sendSelected() {
    const { gift, tab, sendToUsers, payload } = this.panel;
    if (!gift || gift.id === this.combo?.gift.id) return;
    if (singly.isUnderWay(whatOf(gift, sendToUsers, payload.songModel))) return;
    this.endCombo();
    this.#row = new GiftRow();
    await this.#send(gift, this.#row, tab);
  }

  /** What he has drawn, as it is now. */
  async sendScrawlGift() {
    const { drawing, room, sendToUsers: to, payload } = this.panel;
    if (!drawing || drawing.isPlayingTemplate) return;
    const least = DorvZTConfigManager.instance.scrawlGiftMinCount;
    if (drawing.scrawlList.length < least) {
      maidianApi.upload('draw_gift_shortage', 'visit');
      return showToastWidget(`礼物数量需不少于${least}个`);
    }
    if (!to.length) return showToastWidget('送礼对象错误');
    if (this.#hasLostSinger) return showToastWidget(NO_SINGER);
    const isGiven = await this.whileOpen(giveDrawing(room, to, drawing.scrawlList, payload.songModel));
    if (isGiven) this.panel.close();
  }

  // The row.

  /** The time for the next one doesn't run. */
  get isWaiting(): boolean {
    return this.isHeld || this.#underWay > 0;
  }

  async sendAgain() {
    const { combo } = this;
    if (!combo) return;
    tick();
    this.#underWay++;
    this.#count();
    await this.#send(combo.gift, combo.row, combo.tab);
    if (combo.row !== this.#row) return;
    this.#underWay--;
    this.#count();
  }

  /** One after the other, for as long as a finger lies on the button. */
  hold() {
    if (!this.combo || this.isHeld) return;
    this.isHeld = true;
    this.#stopPace = this.every(PACE, () => void this.sendAgain());
    void this.sendAgain();
    this.update();
  }
  release() {
    if (!this.isHeld) return;
    this.isHeld = false;
    this.#stopPace();
    this.#count();
  }

  /** The next gift begins a row of its own. */
  endCombo() {
    this.#stopCounting();
    this.#stopPace();
    this.isHeld = false;
    this.#underWay = 0;
    this.#row = undefined;
    this.combo = undefined;
    this.update();
  }

  #count() {
    this.#stopCounting();
    if (!this.isWaiting) this.#stopCounting = this.after(PAUSE, () => this.endCombo());
    this.update();
  }

  async #send(gift: GiftModel, row: GiftRow, tab: Tab) {
    const { room, sendToUsers: to, payload, wall } = this.panel;
    const whyNot = this.#obstacle(gift, tab, to);
    if (whyNot) return whyNot();
    const outcome = await this.whileOpen(giveInRoom(room, to, gift, { tab, row, song: payload.songModel }));
    if (outcome === 'given') trackGiftSend(to.length);
    if (!outcome || outcome === 'slowed' || row !== this.#row) return;
    if (outcome !== 'given' || (tab === Tab.bag && !wall.pack.heldOf(gift))) return this.endCombo();
    if (!isForRows(gift, { tab }) || to.length > 1) return;
    this.combo = { gift, row, tab };
    this.#count();
  }

  /** Nobody pays for a song any more whose singer has left the mic. */
  get #hasLostSinger(): boolean {
    const { payload, room } = this.panel;
    return !!payload.songModel && !room.checkUserOnLive(payload.songModel.singUid);
  }

  /** What keeps the user from giving it, and tells him. */
  #obstacle(gift: GiftModel, tab: Tab, to: readonly UserInfo[]): (() => void) | undefined {
    if (!to.length) return () => showToastWidget('请选择送礼人');
    if (this.#hasLostSinger) return () => showToastWidget(NO_SINGER);
    if (tab === Tab.bag && this.panel.wall.pack.heldOf(gift) < to.length) return () => showToastWidget('礼物数量不足');
    return missingMembership(gift, tab);
  }
}
