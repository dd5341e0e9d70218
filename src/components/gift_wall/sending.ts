import { Controller } from '#/base/controller';
import { giveInRoom } from '#/control/room/give_in_room';
import type { GiftWrapState } from './gift_wrap_state';

/** Pays for what the panel has chosen, and tells the room. */
export class GiftSending extends Controller {
  constructor(readonly panel: GiftWrapState) {
    super();
  }

  /** The chosen gift, to all who are marked. */
  async sendSelected() {
    const { room, gift, sendToUsers } = this.panel;
    if (gift) await Promise.all(sendToUsers.map((user) => giveInRoom(room, user, gift)));
  }

  /** The next gift begins a row of its own. */
  endCombo() {}
}
