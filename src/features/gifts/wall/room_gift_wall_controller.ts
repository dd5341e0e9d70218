import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { RoomController } from '#/features/room/room_controller';
import { whenCredited } from '#/features/wallet/pay_adapter';
import type { GiftBubbleMsgModel, GiftModel } from '#/model/gift';
import { GiftWall } from './gift_wall';

/** The gifts of a room. */
export class RoomGiftWallController extends GiftWall {
  quickGift?: GiftModel;
  /** A discount that the gift box in the bar announces. */
  bubbleMsg?: GiftBubbleMsgModel;

  constructor(readonly room: RoomController) {
    super(0);
  }

  override onInit() {
    this.listen('refresh_gift_wall', () => void this.loadGiftListData());
    this.listen('refresh_back_pack', () => void this.pack.load());
    this.listen('morva_pay_callback', () => whenCredited(this, () => this.pack.load())); // the user may have bought gifts
  }

  /** Undefined in a chat room that has neither chat nor karaoke yet. */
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
