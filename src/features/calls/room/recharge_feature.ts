import { Obs } from '#/base/observable';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilTold } from '#/control/until_told';
import { RoomFeature } from '#/features/room/room_feature';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';

const SECOND = 1000;
const MINUTE = 60;

/** The man pays for a call by the minute. Counts down until the diamonds run out, and then ends the call. */
export class CompanyRoomRechargeController extends RoomFeature {
  readonly shouldShowRechargeTips = new Obs(false);
  /** Seconds until the diamonds have run out. */
  readonly remainSeconds = new Obs(0);
  /** When the server billed the current minute. */
  #paidAt?: number;
  #endsAt = 0;
  #stopTimer = () => {};
  #isAsking = false;

  override onInit() {
    this.listen('my_balance_changed', () => this.checkShouldShowRechargeTips());
  }
  override onJoinLive() {
    this.stopTick();
    this.#paidAt = undefined;
    this.after(SECOND, () => void this.checkCurrentBalanceEnough());
  }
  /** A continued call bills a first minute. */
  override onBackOnMic() {
    this.onJoinLive();
  }
  override onOffLive() {
    this.stopTick();
  }

  get #isPaying() {
    return this.room.role === 'guest';
  }

  /** The server has billed another minute. */
  onBilled() {
    this.#paidAt = Date.now();
    return this.checkCurrentBalanceEnough();
  }

  async checkCurrentBalanceEnough(): Promise<boolean> {
    if (this.#isPaying && (await untilTold(this, () => payAdapter.getMyBalance()))) this.checkShouldShowRechargeTips();
    return !this.shouldShowRechargeTips.value;
  }

  checkShouldShowRechargeTips() {
    const { companyRoomCostPerMinute: price, companyRoomRechargeTipsShowDuration: minutes } =
      DorvZTConfigManager.instance;
    const { balance } = payAdapter;
    if (this.#isPaying && balance && balance.diamond.num < price * minutes) this.startTick(balance.diamond.num, price);
    else this.stopTick();
  }

  startTick(diamonds: number, price: number) {
    const seconds = Math.floor(diamonds / price) * MINUTE + this.#leftOfMinute();
    this.#endsAt = Date.now() + seconds * SECOND;
    this.shouldShowRechargeTips.value = true;
    this.#stopTimer();
    this.#stopTimer = this.every(SECOND, () => void this.tick());
    void this.tick();
  }

  stopTick() {
    this.#stopTimer();
    this.shouldShowRechargeTips.value = false;
  }

  #leftOfMinute(): number {
    const now = Dadavav.instance.getServerTimestampInMilliseconds();
    const { publishStartTime = now } = this.room.onLiveUsersController.getSelfOnLiveUser() ?? {};
    const passed = this.#paidAt === undefined ? now - publishStartTime : Date.now() - this.#paidAt;
    return MINUTE - (Math.max(0, Math.floor(passed / SECOND)) % MINUTE);
  }

  async tick() {
    this.remainSeconds.value = Math.max(0, Math.ceil((this.#endsAt - Date.now()) / SECOND));
    if (this.remainSeconds.value > 0 || this.#isAsking) return;
    this.#isAsking = true;
    const balance = await payAdapter.getMyBalance();
    this.#isAsking = false;
    const isOver = !!balance && balance.diamond.num < DorvZTConfigManager.instance.companyRoomCostPerMinute;
    const hasBought = this.remainSeconds.value > 0; // new diamonds may have paid the next minute already
    if (!isOver || hasBought || this.closed || this.room.role !== 'guest') return;
    this.stopTick();
    await this.room.call?.hangUp();
    showToastWidget('余额不足，通话结束');
  }
}
