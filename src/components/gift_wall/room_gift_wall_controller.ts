import { giftAction } from '#/api/gift_action';
import { Controller } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { RoomController } from '#/control/room/room_controller';
import type { GiftBubbleMsgModel, GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';

const IN_ROOMS = 0;

/** What can be given in a room. Lists are replaced, never changed. */
export class RoomGiftWallController extends Controller {
  quickGift?: GiftModel;
  giftList: readonly GiftModel[] = [];
  vipGiftList: readonly GiftModel[] = [];
  nobleGiftList: readonly GiftModel[] = [];
  packGiftList: readonly GiftModel[] = [];
  scrawlGiftList: readonly GiftModel[] = [];
  /** What the gift box in the bar shows. */
  bubbleMsg?: GiftBubbleMsgModel;
  /** 'failed' until a load brings gifts. */
  phase: 'loading' | 'loaded' | 'failed' = 'loading';
  #load = 0;

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    this.listen('refresh_gift_wall', () => void this.loadGiftListData());
    this.listen('refresh_back_pack', () => void this.updatePackList());
  }

  /** By what the server knows the gifts of this room. None while nobody has said what guests do there. */
  get giftWallType(): number | undefined {
    const { kind, gameType } = this.room.roomInfo;
    if (typeof kind.giftWall === 'number') return kind.giftWall;
    return gameType === 'ktv' || gameType === 'chat' ? kind.giftWall[gameType] : undefined;
  }

  /** Gifts can be drawn by hand. */
  get canDraw(): boolean {
    return this.scrawlGiftList.length > 0 && DorvZTConfigManager.instance.scrawlGiftSendOnOff;
  }

  listOf(tab: Tab): readonly GiftModel[] {
    return {
      [Tab.normal]: this.giftList,
      [Tab.bag]: this.packGiftList,
      [Tab.vip]: this.vipGiftList,
      [Tab.noble]: this.nobleGiftList,
      [Tab.scrawl]: this.scrawlGiftList,
    }[tab];
  }

  /** `showBirthGift`: the scene for which there are gifts. Of several loads, the latest counts. */
  async loadGiftListData({ showBirthGift = this.room.roomScene as number } = {}) {
    const type = this.giftWallType;
    if (type === undefined) return;
    const load = ++this.#load;
    const isLatest = () => !this.closed && load === this.#load;
    if (this.phase === 'failed') this.phase = 'loading';
    this.update();
    await Promise.all([
      giftAction.getGiftListV2(showBirthGift, type).then((gifts) => {
        if (!isLatest()) return;
        this.phase = gifts ? 'loaded' : 'failed';
        this.quickGift = gifts?.quick ?? this.quickGift;
        this.giftList = gifts?.data ?? [];
        this.vipGiftList = gifts?.vipGiftList ?? [];
        this.scrawlGiftList = gifts?.scrawlGiftList ?? [];
        this.bubbleMsg = gifts?.bubbleMsg ?? this.bubbleMsg;
        this.update();
      }),
      giftAction.getGiftNobleListV2().then((gifts = []) => {
        if (!isLatest()) return;
        this.nobleGiftList = gifts;
        this.update();
      }),
      giftAction.getPackList(IN_ROOMS).then((gifts = []) => {
        if (!isLatest()) return;
        this.packGiftList = gifts;
        this.update();
      }),
    ]);
  }

  /** False where the server doesn't tell. */
  async updatePackList(): Promise<boolean> {
    const gifts = await this.whileOpen(giftAction.getPackList(IN_ROOMS));
    if (!gifts) return false;
    this.packGiftList = gifts;
    this.update();
    return true;
  }

  /** How many of it are in the backpack. Of one gift there may be some that end sooner. */
  heldOf({ id, giftExpire }: GiftModel): number {
    return this.packGiftList.find((held) => held.id === id && held.giftExpire === giftExpire)?.giftNum ?? 0;
  }

  takeFromPack(gift: GiftModel, count: number) {
    const giftNum = this.heldOf(gift) - count;
    this.packGiftList = this.packGiftList.flatMap((held) => {
      if (held.id !== gift.id || held.giftExpire !== gift.giftExpire) return held;
      return giftNum > 0 ? held.copy({ giftNum }) : [];
    });
    this.update();
  }
}
