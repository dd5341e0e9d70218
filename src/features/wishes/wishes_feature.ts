import { giftAction } from '#/api/gift_action';
import { toastFailure } from '#/api/request';
import { change, learn } from '#/base/learn';
import { untilAnswered } from '#/control/until_told';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { WishListModel } from '#/model/wish_list';
import { readEach } from '#/utils/read_each';

/** What has happened to a wish, by the server's number. */
export enum WishChange {
  added,
  deleted,
  changed,
  fulfilled,
}

/** The gifts that the host wishes for, and how many have come. */
export class RoomWishes extends RoomFeature {
  /** By gift. */
  readonly all = new Map<number, WishListModel>();

  override onEntered() {
    if (this.kind.isForPlay) return;
    this.after(AFTER_PICTURES, async () => {
      const answer = await this.#load();
      if (answer && answer.errorCode > 0) toastFailure(answer);
    });
  }
  override onMessagesMissed() {
    if (!this.kind.isForPlay) void this.#load();
  }

  #load() {
    const ask = () => giftAction.doGetWistList(this.roomInfo.creatorId);
    return learn(this, untilAnswered(this, ask), (answer) => {
      answer?.read(({ wish_list }) => {
        this.all.clear();
        for (const wish of readEach(wish_list, WishListModel)) this.all.set(wish.giftId, wish);
      });
      this.update();
    });
  }

  onWishListStatusChanged(news: WishChange, wish: WishListModel) {
    const { finisher, giftId, giftName: name } = wish;
    if (news === WishChange.added || news === WishChange.changed) change(this, () => this.all.set(giftId, wish));
    if (news === WishChange.deleted) change(this, () => this.all.delete(giftId));
    if (news === WishChange.fulfilled && this.all.has(giftId))
      this.room.effects.onAchieved({ kind: 'wish', finisher, name, animation: '' });
    this.update();
  }
}
