import { Controller } from '#/base/controller';
import type { AuctionModel } from '#/model/auction_record';
import type { GiftModel } from '#/model/gift';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { loadProfiles } from './load_profiles';

type Somebody = UserInfo | undefined;

/** One part of an auction's stage, with the people who sit there. A change redraws only its own views. */
abstract class AuctionPart extends Controller {
  abstract readonly people: readonly Somebody[];

  /** Shows the people as the server's message has them, and their full profiles as soon as these are loaded. */
  protected async show() {
    this.update();
    await loadProfiles(this.people);
    this.update();
  }
}

/** The wish seat and what is on offer there. */
export class AuctionInfoController extends AuctionPart {
  auctioneer?: UserInfo;
  goods?: string;
  goodsName?: string;
  /** In seconds. */
  expire = 0;
  gift?: GiftModel;
  /** The numbers of gifts that the sheet for bids offers. */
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

  /** An incomplete wish counts as none. */
  updateInfo({ goods, expire = 0, goodsName, gift, gear = [] }: Partial<NonNullable<AuctionModel['lot']>> = {}) {
    const isComplete = goods !== '' && expire !== 0 && !!gift?.id;
    Object.assign(this, { gear, ...(isComplete ? { goods, expire, goodsName, gift } : NO_WISH) });
    this.update();
  }

  updateAuctioneer(user?: UserInfo) {
    this.auctioneer = user;
    void this.show();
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

/** The seats of the room's owner and of the host who leads the auction. */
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

  updateHost(host?: UserInfo) {
    this.host = host;
    void this.show();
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

  readonly #redraw = this.paced(() => {
    super.update();
    return GLANCE;
  });
  override update() {
    this.#redraw();
  }

  updateBidder(bidders: readonly Somebody[]) {
    this.bidders = Array.from({ length: PLACES }, (_, place) => bidders[place]);
    void this.show();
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

  updateVip({ v1, v2, v3 }: Partial<Record<VipSeat, UserInfo>> = {}) {
    Object.assign(this, { v1, v2, v3 });
    void this.show();
  }

  seatOf(uid: number | undefined): VipSeat | undefined {
    return uid ? VIP_SEATS.find((seat) => this[seat]?.id === uid) : undefined;
  }
}
