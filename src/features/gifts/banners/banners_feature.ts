import { Controller } from '#/base/controller';
import { RoomFeature } from '#/features/room/room_feature';
import type { GiftAnimateData } from '#/model/gift_animate_data';
import { EffectType, type GiftModelReceiver } from '../gift_dispatcher';

/** In milliseconds: how long a banner takes to leave. */
export const LEAVING = 400;
/** Milliseconds until a lucky gift is announced: its box opens first. */
const OPENING = 2000;

interface Stay {
  /** Milliseconds for which a gift is shown. */
  first: number;
  /** Milliseconds by which each further gift of a combo prolongs that. Without it there are no combos. */
  more?: number;
}

/** Shows gifts one after the other. */
export class BannerQueue extends Controller {
  current?: GiftAnimateData;
  isLeaving = false;
  /** Shown below `neighbour`, which was there before. */
  isBelow = false;
  neighbour?: BannerQueue;
  readonly #waiting: GiftAnimateData[] = [];
  #stopStay = () => {};

  constructor(
    readonly stay: Stay,
    readonly onGone: (item: GiftAnimateData) => void = () => {},
  ) {
    super();
  }

  add(item: GiftAnimateData) {
    const { current, stay } = this;
    const same = stay.more && [current, ...this.#waiting].find((other) => other?.tag === item.tag);
    if (same) same.count = item.count;
    else this.#waiting.push(item);
    if (!current) this.#next();
    else if (stay.more && same === current) this.#show(stay.more);
    this.update();
  }

  #next() {
    this.current = this.#waiting.shift();
    this.isBelow = !!this.neighbour?.current && !this.neighbour.isBelow;
    if (this.current) this.#show(this.stay.first);
    this.update();
  }

  #show(ms: number) {
    this.isLeaving = false;
    this.#stopStay();
    this.#stopStay = this.after(ms, () => this.#leave());
  }

  #leave() {
    this.isLeaving = true;
    this.update();
    this.#stopStay = this.after(LEAVING, () => {
      if (this.current) this.onGone(this.current);
      this.#next();
    });
  }
}

/** The banners that tell who gives what to whom. */
export class RoomGiftBanners extends RoomFeature {
  /** Combo gifts, with their number. When a banner is gone, the combo gets its row among the room's messages. */
  readonly combos = this.own(
    new BannerQueue({ first: 4000, more: 5000 }, (item) => this.room.effects.showGiftAnimation(item)),
  );
  /** Gifts that have an effect of their own. */
  readonly trays = this.own(new BannerQueue({ first: 3500 - LEAVING }));
  readonly #announced = new WeakSet<GiftAnimateData>();

  override onInit() {
    this.combos.neighbour = this.trays;
    this.trays.neighbour = this.combos;
  }
  override onEntered() {
    const { effects } = this.room;
    const begins: GiftModelReceiver = ({ giftAnimateData }) => giftAnimateData && this.#announce(giftAnimateData);
    effects.giftDispatcher.registerGiftModelReceiver(EffectType.fullScreen, begins);
    effects.stickerGiftDispatcher.registerGiftModelReceiver(EffectType.sticker, begins);
  }

  /** Once for each gift: an effect that has to be fetched first begins a second time. */
  #announce(item: GiftAnimateData) {
    if (this.#announced.has(item)) return;
    this.#announced.add(item);
    this.after(item.isFindGift ? OPENING : 0, () => this.trays.add(item));
  }
}
