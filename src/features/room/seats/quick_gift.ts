import { Act } from '#/control/act';
import { GiftRow, giveInRoom } from '#/features/gifts/give_in_room';
import type { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';

/** Longest pause (ms) within a row of gifts. */
const PAUSE = 3000;

/** Sends the room's quick gift with each tap on the heart of a seat. Gifts in quick succession count as one row. */
export class QuickGift {
  /** In private rooms the hearts of all seats share a row, which lasts as long as its gifts go to one user. */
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
