import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilDone } from '#/control/until_told';
import type { RoomController } from '#/features/room/room_controller';
import { whenCredited } from '#/features/wallet/pay_adapter';
import type { GiftBubbleMsgModel, GiftModel } from '#/model/gift';
import { GiftWall } from './gift_wall';

/** What can be given in a room. */
export class RoomGiftWallController extends GiftWall {
  quickGift?: GiftModel;
  /** What the gift box in the bar shows. */
  bubbleMsg?: GiftBubbleMsgModel;

  constructor(readonly room: RoomController) {
    super(0);
  }

  override onInit() {
    this.listen('refresh_gift_wall', () => {
      void this.loadOffer();
      void this.loadNobleGifts();
      this.#renewPack();
    });
    this.listen('refresh_back_pack', () => this.#renewPack());
    this.listen('morva_pay_callback', () => whenCredited(this, () => this.#renewPack())); // a bag of gifts
  }

  /** There is something new in it, that he may have paid for. */
  #renewPack() {
    void untilDone(this, () => this.pack.load());
  }

  /** None while nobody has said what guests do there. */
  get giftWallType(): number | undefined {
    const { kind, gameType } = this.room.roomInfo;
    if (typeof kind.giftWall === 'number') return kind.giftWall;
    return gameType === 'ktv' || gameType === 'chat' ? kind.giftWall[gameType] : undefined;
  }

  override get canDraw(): boolean {
    return this.scrawlGiftList.length > 0 && DorvZTConfigManager.instance.scrawlGiftSendOnOff;
  }

  override async loadGiftListData() {
    if (this.giftWallType !== undefined) await super.loadGiftListData();
  }

  override async loadOffer(birthGift = this.room.roomScene as number) {
    const gifts = await super.loadOffer(birthGift);
    this.quickGift = gifts?.quick ?? this.quickGift;
    this.bubbleMsg = gifts?.bubbleMsg ?? this.bubbleMsg;
    return gifts;
  }
}
