import { Controller } from '#/base/controller';
import { RoomFeature } from '#/features/room/room_feature';
import type { GiftAnimateData } from '#/model/gift_animate_data';
import { EffectType, type GiftModelReceiver } from '../gift_dispatcher';

/** How long things take on their way out, in milliseconds. */
export const LEAVING = 400;
/** More than so many don't wait: they would tell of what is long over. */
const MOST_WAITING = 20;
/** A lucky box is open by then. */
const OPENING = 2000;

interface Stay {
  /** So many milliseconds a gift stands, */
  first: number;
  /** and again so many from each that joins its row. Without it there are no rows. */
  more?: number;
}

/** Shows gifts one after the other. */
export class BannerQueue extends Controller {
  current?: GiftAnimateData;
  isLeaving = false;
  /** There are two places for banners: the upper one, and one for whoever comes while that is taken. */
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
    const same = stay.more && [current, ...this.#waiting].find((other) => other && isOneRow(other, item));
    if (same) same.count = item.count;
    else this.#waiting.push(item);
    if (!current) this.#next();
    else if (stay.more && same === current) this.#show(stay.more);
    if (this.#waiting.length > MOST_WAITING) this.#drop(item);
    this.update();
  }

  /** Makes room for a new one. It takes the place of an earlier one of its sender, or of whatever waits longest. */
  #drop(item: GiftAnimateData) {
    const own = this.#waiting.findIndex((other) => other !== item && other.sendUserInfo?.id === item.sendUserInfo?.id);
    for (const late of this.#waiting.splice(Math.max(0, own), 1)) this.onGone(late);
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

/** Tags come with other people's messages: nobody counts up the row of somebody else. */
const isOneRow = (a: GiftAnimateData, b: GiftAnimateData) =>
  a.tag === b.tag &&
  a.giftModel.id === b.giftModel.id &&
  a.sendUserInfo?.id === b.sendUserInfo?.id &&
  a.recipientUserInfo?.id === b.recipientUserInfo?.id;

/** Tells everybody in the room who gives what to whom. */
export class RoomGiftBanners extends RoomFeature {
  /** Gifts in a row, with their number. What people read of one comes when it is over, with its last number. */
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
    const begins: GiftModelReceiver = ({ giftAnimateData }) => giftAnimateData && this.announce(giftAnimateData);
    effects.giftDispatcher.registerGiftModelReceiver(EffectType.fullScreen, begins);
    effects.stickerGiftDispatcher.registerGiftModelReceiver(EffectType.sticker, begins);
  }

  /** Tells of a gift with an effect of its own, once: that begins again when it had to be fetched. */
  announce(item: GiftAnimateData) {
    if (this.#announced.has(item)) return;
    this.#announced.add(item);
    this.after(item.isFindGift ? OPENING : 0, () => this.trays.add(item));
  }
}
