import { giftAction } from '#/api/gift_action';
import { Controller } from '#/base/controller';
import { fetchImg } from '#/base/views/img';
import type { RoomController } from '#/control/room/room_controller';
import type { GiftBubbleMsgModel, GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';

const IN_ROOMS = 0;
/** What the panel opens with is there before it opens. */
const FIRST_PAGE = 8;
/** The size of a gift's picture, in design units. */
export const PICTURE = 60;

/** What can be given in a room. Lists are replaced, never changed, but for the backpack, out of which gifts are given. */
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
        for (const { icon } of this.giftList.slice(0, FIRST_PAGE)) void fetchImg(icon, PICTURE, PICTURE);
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

  async updatePackList() {
    const gifts = await this.whileOpen(giftAction.getPackList(IN_ROOMS));
    if (!gifts) return;
    this.packGiftList = gifts;
    this.update();
  }
}
