import { prompt } from '#/features/room/prompt';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { giftBags } from './new_user_introduce_manager';

/** Milliseconds in the room after which the bag is offered. */
const STAYED = 30_000;

/** Offers the bag of gifts to new men who stay in a live room. */
export class RoomGiftBag extends RoomFeature {
  #callOff = () => {};

  override onEntered() {
    if (!this.kind.hasMatchmaker || this.room.isOwner) return;
    this.after(AFTER_PICTURES, () => void giftBags().load());
    this.#callOff = this.after(STAYED, () => {
      const offer = () => void giftBags().showNewUserIntroduceGiftBag('inLiveRoom');
      this.#callOff = prompt(offer, this);
    });
  }
  override onLeaving() {
    this.#callOff();
  }

  /** The user has tapped its button. */
  async open() {
    this.#callOff();
    await giftBags().showFromButton();
  }
}
