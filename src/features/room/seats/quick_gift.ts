import { Act } from '#/control/act';
import { GiftRow, giveInRoom } from '#/features/gifts/give_in_room';
import type { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';

/** Gifts that follow each other within this time are one row. */
const PAUSE = 3000;

/** The heart on a seat: each tap gives its user the room's quick gift, and is paid. */
export class QuickGift {
  /** In private rooms the hearts of all seats count together, for as long as they go to one person. */
  static readonly #ofRooms = new WeakMap<RoomController, QuickGift>();

  static for(room: RoomController): QuickGift {
    if (!room.kind.isPrivate) return new QuickGift(room);
    const gift = QuickGift.#ofRooms.get(room) ?? new QuickGift(room);
    QuickGift.#ofRooms.set(room, gift);
    return gift;
  }

  #row = new GiftRow();
  #to = 0;
  #lastAt = 0;

  private constructor(readonly room: RoomController) {}

  /** For its button. */
  readonly sending = new Act((user: UserInfo) => this.#send(user), { to: ({ id }) => id });

  /** No tap waits for the one before. */
  send(user: UserInfo): Promise<unknown> {
    return this.sending.isUnderWay(user.id) ? this.#send(user) : this.sending.run(user);
  }

  async #send(user: UserInfo) {
    const { room } = this;
    const { wall } = room.gifts;
    if (!wall.quickGift) await wall.loadGiftListData();
    if (!wall.quickGift || !room.isRegistered) return;
    const goesOn = this.#to === user.id && (room.kind.isPrivate || Date.now() - this.#lastAt < PAUSE);
    const row = goesOn ? this.#row : new GiftRow();
    this.#row = row;
    this.#to = user.id;
    this.#lastAt = Date.now();
    const outcome = await giveInRoom(room, [user], wall.quickGift.copy({ giftContinue: 1 }), { row, isQuick: true });
    if (outcome === 'given') this.#lastAt = Date.now();
  }
}
