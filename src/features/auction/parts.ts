import { Controller } from '#/base/controller';
import type { GiftModel } from '#/model/gift';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';

type Somebody = UserInfo | undefined;

/** One part of an auction's stage: a change redraws only its views. */
abstract class AuctionPart extends Controller {
  /** Who sits there. */
  abstract readonly people: readonly Somebody[];
}

/** The wish seat and what is on offer there. */
export class AuctionInfoController extends AuctionPart {
  auctioneer?: UserInfo;
  goods?: string;
  goodsName?: string;
  /** In seconds. */
  expire = 0;
  gift?: GiftModel;
  /** So many gifts make a bid. */
  gear: readonly number[] = [];
  /** The wish is being set. */
  setting = false;

  get people() {
    return [this.auctioneer];
  }

  /** One can bid for it. */
  get isOnOffer(): boolean {
    return !!this.gift && !!this.auctioneer;
  }

  /** Half a wish is none. */
  updateInfo(goods?: string, expire = 0, goodsName?: string, gift?: GiftModel) {
    const isWhole = goods !== '' && expire !== 0 && !!gift?.id;
    Object.assign(this, isWhole ? { goods, expire, goodsName, gift } : NO_WISH);
    this.update();
  }

  updateGear(gear: readonly number[] = []) {
    this.gear = gear;
    this.update();
  }

  updateAuctioneer(user?: UserInfo) {
    this.auctioneer = user;
    this.update();
  }

  /** How long the wish lasts, in the largest unit that tells it exactly. */
  millisToStringShort(): string {
    const [length, name] = UNITS.find(([seconds]) => this.expire % seconds === 0) ?? UNITS[3];
    return this.expire / length + name;
  }
}

const NO_WISH = { goods: undefined, expire: 0, goodsName: undefined, gift: undefined };
const UNITS = [
  [86_400, '天'],
  [3600, '小时'],
  [60, '分钟'],
  [1, '秒'],
] as const;

/** The seats of the room's owner and of whoever leads the auction. */
export class AuctionGuestController extends AuctionPart {
  host?: UserInfo;
  creator?: UserInfo;

  constructor(readonly roomInfo: () => RoomInfo) {
    super();
    this.creator = roomInfo().creator;
  }

  get people() {
    return [this.creator, this.host];
  }

  checkUserIsCreator(uid: number | undefined): boolean {
    return !!uid && uid === this.roomInfo().creatorId;
  }
}

/** Of the rank. */
export const PLACES = 6;
/** In milliseconds: bids can come faster than anybody reads. */
const GLANCE = 120;

/** The best bidders, the first of whom leads. A free place is empty. */
export class AuctionRankController extends AuctionPart {
  bidders: readonly Somebody[] = Array(PLACES).fill(undefined);

  get people() {
    return this.bidders;
  }

  readonly #show = this.paced(() => {
    this.update();
    return GLANCE;
  });

  updateBidder(bidders: readonly Somebody[]) {
    this.bidders = Array.from({ length: PLACES }, (_, place) => bidders[place]);
    this.#show();
  }
}

export const VIP_SEATS = ['v1', 'v2', 'v3'] as const;
export type VipSeat = (typeof VIP_SEATS)[number];

/** The guests of honour. */
export class AuctionVipController extends AuctionPart {
  v1?: UserInfo;
  v2?: UserInfo;
  v3?: UserInfo;

  get people() {
    return [this.v1, this.v2, this.v3];
  }
  get seats() {
    return { v1: this.v1, v2: this.v2, v3: this.v3 };
  }

  updateVip({ v1, v2, v3 }: Partial<Record<VipSeat, UserInfo>> = {}) {
    Object.assign(this, { v1, v2, v3 });
    this.update();
  }

  seatOf(uid: number | undefined): VipSeat | undefined {
    return uid ? VIP_SEATS.find((seat) => this[seat]?.id === uid) : undefined;
  }
}
