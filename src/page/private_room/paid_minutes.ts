import { Controller } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import type { RoomController } from '#/features/room/room_controller';
import { payAdapter, whenCredited } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { Balance } from '#/model/wallet';

const MINUTE = 60_000;
/** Milliseconds between two looks at the time. */
const TICK = 250;
/** The user's paid time is over. */
const TIME_UP = { kickOffLiveByAdmin: true, kickOffReasonCode: 817 };

/** For a man on the mic of a private room: counts down the free minute, or the last one that the diamonds pay. */
export class PaidMinutes extends Controller {
  /** Seconds left of the minute that is counted down. */
  left = 0;
  /** The user can't pay for the next minute. */
  #isShort = false;
  /** End of the current minute, in milliseconds by the server's clock. */
  #end = 0;
  /** Which minute `#end` belongs to. */
  #counted = '';
  #isChecking = false;
  #isOver = false;

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    this.listen('set_balance_insufficient', (isShort) => this.#setShort(isShort));
    this.listen('my_balance_changed', (balance) => this.#setShort(!this.#isEnough(balance)));
    this.listen('private_vip_status_changed', () => this.#setShort(this.#isShort));
    this.listen('morva_pay_callback', () => whenCredited(this, () => this.#check()));
    this.every(TICK, () => this.#tick());
  }

  /** Diamonds per minute. */
  get price(): number {
    return DorvZTConfigManager.instance.privateRoomJoinLiveConfig.minuteOf(this.room.kind);
  }

  /** What is counted down: the free minute, or the last minute that the user can pay. */
  get phase(): 'free' | 'short' | undefined {
    const own = this.#own;
    if (own?.useFreeTicket) return 'free';
    return own && this.#isShort ? 'short' : undefined;
  }

  get #own(): LiveRoomOnLiveUser | undefined {
    const own = this.room.onLiveUsersController.getSelfOnLiveGuest();
    return own?.publisher?.gender === Gender.male ? own : undefined;
  }

  #isEnough = (balance: Balance) => balance.diamond.num >= this.price;

  /** Diamonds don't matter while a membership pays for the minutes. */
  #setShort(hasTooFew: boolean) {
    const isShort = hasTooFew && !this.room.membership.paysMic;
    if (isShort === this.#isShort) return;
    this.#isShort = isShort;
    this.#tick();
  }

  #tick() {
    const { phase } = this;
    const { publishStartTime: start } = this.#own ?? {};
    const now = Dadavav.instance.getServerTimestampInMilliseconds();
    const counted = phase ? `${phase} ${start}` : '';
    const isNew = counted !== this.#counted;
    if (isNew && phase) this.#end = endOfMinute(start, now, this.room.roomInfo.linkFree ?? 0, phase === 'free');
    this.#counted = counted;
    const left = phase ? Math.max(0, Math.ceil((this.#end - now) / 1000)) : 0;
    if (isNew || left !== this.left) {
      this.left = left;
      this.update();
    }
    if (phase === 'free' && !left) this.#endFreeMinute();
    if (phase === 'short' && !left) void this.#check();
  }

  #endFreeMinute() {
    const seat = this.room.getSelfLiveItemController();
    if (seat?.onLiveUser) seat.onLiveUser.useFreeTicket = false;
    seat?.update();
    this.#tick();
  }

  /** Checks whether the user can stay. If the balance can't be read, another minute begins. */
  async #check() {
    if (this.#isChecking || this.#isOver || this.phase !== 'short') return;
    this.#isChecking = true;
    const canStay = await this.#canStay();
    this.#isChecking = false;
    if (this.closed || this.phase !== 'short') return;
    if (canStay) this.#setShort(false);
    else if (canStay === undefined)
      this.#counted = ''; // the next tick begins another minute
    else if (!this.left) {
      this.#isOver = true;
      void this.room.mic.handleGuestOffLive(TIME_UP);
    }
  }

  /** Undefined if the server doesn't answer. */
  async #canStay(): Promise<boolean | undefined> {
    const free = await PrivateVipManager.instance.freeMinutesWith(this.room.roomInfo.creatorId);
    if (free !== 0) return free === undefined ? undefined : true;
    const balance = await payAdapter.getMyBalance();
    return balance && this.#isEnough(balance);
  }
}

/**
 * When the current minute ends, with `free` seconds added. It is at most a minute from now, or with `isFree` a minute
 * and those seconds. Times are in milliseconds.
 */
export function endOfMinute(start: number | undefined, now: number, free: number, isFree: boolean): number {
  if (start === undefined) return now + MINUTE;
  const end = start + (Math.trunc((now - start) / MINUTE) + 1) * MINUTE + free * 1000;
  return Math.min(end, now + MINUTE + (isFree ? free * 1000 : 0));
}
