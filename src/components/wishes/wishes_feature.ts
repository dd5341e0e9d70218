import { giftAction } from '#/api/gift_action';
import { toastFailure } from '#/api/request';
import { AFTER_PICTURES, RoomFeature } from '#/control/room/room_feature';
import { WishListModel } from '#/model/wish_list';
import { readEach } from '#/utils/read_each';

/** What has become of a wish. */
export enum WishChange {
  added,
  deleted,
  changed,
  fulfilled,
}

/** What the host wishes for, and how much of it has come. */
export class RoomWishes extends RoomFeature {
  /** By gift. */
  readonly all = new Map<number, WishListModel>();

  override onEntered() {
    if (!this.kind.isForPlay) this.after(AFTER_PICTURES, () => void this.#load());
  }

  /** What has changed meanwhile is newer. */
  async #load() {
    const answer = await giftAction.doGetWistList(this.roomInfo.creatorId);
    if (this.closed) return;
    if (answer.errorCode > 0) return toastFailure(answer);
    const wishes = answer.read(({ wish_list }) => readEach(wish_list, WishListModel)) ?? [];
    for (const wish of wishes) if (!this.all.has(wish.giftId)) this.all.set(wish.giftId, wish);
    this.update();
  }

  /** Other changes than these are left alone. */
  onWishListStatusChanged(change: WishChange, wish: WishListModel) {
    const { finisher, giftId, giftName: name } = wish;
    if (change === WishChange.added || change === WishChange.changed) this.all.set(giftId, wish);
    if (change === WishChange.deleted) this.all.delete(giftId);
    if (change === WishChange.fulfilled && this.all.has(giftId))
      this.room.effects.onAchieved({ kind: 'wish', finisher, name, animation: '' });
    this.update();
  }
}
