/*
 * Taking the mic starts a wait of half an hour and leaving it ends the wait; when it runs out, the
 * user's link cards are counted and the offer is shown.
 */
import { maidianApi } from '#/api/maidian';
import { LinkCardType } from '#/api/room/cards';
import { roomAction } from '#/api/room_action';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomFeature } from '../room_feature';
import { roomViews } from '../shown_later';

/** In milliseconds. */
const HALF_AN_HOUR = 30 * 60_000;

/** Offers a private room to a man who has been on the mic for long. */
export class RoomPrivateRoomOffer extends RoomFeature {
  /**
   * Does nothing at first, so it can be called before any wait has begun.
   */
  #cancel = () => {};

  override onJoinLive() {
    const isManOnMic = this.room.role === 'guest' && Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (!isManOnMic || !this.kind.hasMatchmaker) return;
    // Joining again starts the half hour anew instead of adding a second offer.
    this.#cancel();
    this.#cancel = this.after(HALF_AN_HOUR, () => void this.#offer());
  }

  override onOffLive() {
    this.#cancel();
  }

  async #offer() {
    const linkCards = await roomAction.doGetLinkCardCount(LinkCardType.private);
    // He may have left the mic or the room during the request, so both are checked after it.
    if (linkCards === undefined || this.room.role !== 'guest' || !this.room.isRegistered) return;
    void roomViews.offerPrivateRoom(this.room, linkCards);
    maidianApi.upload('turn_private_prompt', 'click', { room_id: this.roomInfo.roomId });
  }
}
