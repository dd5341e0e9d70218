import { Controller } from '#/base/controller';
import type { RoomController } from '#/features/room/room_controller';
import { userCharge } from '#/features/wallet/user_charge';
import type { GiftModel } from '#/model/gift';
import { heldOf } from './bid';

/** How many gifts the user is about to bid, and what they cost. */
export class AuctionSendGiftController extends Controller {
  selectedIndex = 0;

  constructor(
    readonly room: RoomController,
    readonly gift: GiftModel,
    /** The numbers of gifts that the sheet offers. */
    readonly gear: readonly number[],
  ) {
    super();
  }

  override onInit() {
    const { pack } = this.room.gifts.wall;
    void pack.load();
    void userCharge.judgeUserFirstCharge();
  }

  get count(): number {
    return this.gear[this.selectedIndex] ?? 0;
  }

  /** How many of the gift are in the bag. */
  get held(): number {
    return heldOf(this.room, this.gift).reduce((sum, { giftNum }) => sum + giftNum, 0);
  }

  clickGiftPriceItem(index: number) {
    this.selectedIndex = index;
    this.update();
  }

  /** Diamonds for the gifts that the bag doesn't have. */
  getDiamondPirce(): number {
    return Math.max(0, this.count - this.held) * this.gift.price;
  }
}

export const MOST_GIFTS = 9999;

/** What is wrong with a number of gifts as the user has typed it. */
export function objectionToCount(text: string): string | undefined {
  const typed = text.trim();
  if (!typed) return '输入的礼物数量为空!';
  if (!/^[+-]?\d+$/.test(typed)) return '请输入正确的数量!';
  if (Number(typed) < 1) return '请输入有效的礼物数量!';
  if (Number(typed) > MOST_GIFTS) return '已超过最大限制';
}
