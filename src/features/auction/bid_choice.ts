import { Controller } from '#/base/controller';
import type { RoomController } from '#/features/room/room_controller';
import { userCharge } from '#/features/wallet/user_charge';
import type { GiftModel } from '#/model/gift';
import { getTrimText } from '#/utils/common_util';
import { heldOf } from './bid';

/** How many gifts the user is about to bid, and what they cost. */
export class AuctionSendGiftController extends Controller {
  selectedIndex = 0;

  constructor(
    readonly room: RoomController,
    readonly gift: GiftModel,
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

export const MOST = 9999;

/** The number of gifts that was typed, or what is wrong with it. */
export function readCount(text: string): number | string {
  const typed = getTrimText(text);
  if (!typed) return '输入的礼物数量为空!';
  if (!/^[+-]?\d+$/.test(typed)) return '请输入正确的数量!';
  const count = Number(typed);
  if (count < 1) return '请输入有效的礼物数量!';
  return count > MOST ? '已超过最大限制' : count;
}
