import { giftAction } from '#/api/gift_action';
import { Controller } from '#/base/controller';
import type { RoomController } from '#/control/room/room_controller';
import type { GiftModel } from '#/model/gift';
import { GiftAnimateData } from '#/model/gift_animate_data';
import type { UserInfo } from '#/model/user';
import { randomHex } from '#/platform/random_hex';
import { Dadavav } from '#/utils/dadavav';

const LIVE_ROOM = 1;
/** Gifts that follow each other within this time are one row. */
const ROW = 3000;

let asked: Promise<GiftModel | undefined> | undefined;

/** The server is asked once; one that didn't answer, again with the next tap. */
function quickGift(): Promise<GiftModel | undefined> {
  asked ??= giftAction.getGiftListV2(0, LIVE_ROOM).then((gifts) => {
    if (!gifts?.quick) asked = undefined;
    return gifts?.quick;
  });
  return asked;
}

/** The heart on a seat: each tap gives its user the room's quick gift, and is paid. */
export class QuickGift extends Controller {
  #row?: GiftAnimateData;
  #sentAt = 0;

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    void quickGift();
  }

  async send(user: UserInfo) {
    const me = Dadavav.instance.currentLogonUser;
    const quick = await quickGift();
    if (!quick || !me || !this.room.isRegistered) return;
    if (!(await this.room.actionAgent.sendGiftToUser(user, quick))) return;
    const now = Date.now();
    const row = now - this.#sentAt < ROW && this.#row?.recipientUserInfo?.id === user.id ? this.#row : undefined;
    const tag = row?.tag ?? randomHex(16);
    const gift = quick.copy({ giftContinue: 1, giftTag: tag });
    const { nick: sender, portrait: avatar } = me;
    const event = { gift, sender, avatar, recipient: user.nick, recipient_user: user, send_user: me, is_local: true };
    this.#row = GiftAnimateData.fromGift(event, (row?.count ?? 0) + 1);
    this.#sentAt = now;

    void this.room.sendGiftCtrlMsg(user, gift, this.#row.count);
    this.room.onGiftSent(this.#row);
    void this.room.updateRelationshipWithTargetUser(user.id);
  }
}
