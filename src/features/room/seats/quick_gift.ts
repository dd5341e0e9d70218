import { Act } from '#/control/act';
import { GiftSeries, giveInRoom } from '#/features/gifts/give_in_room';
import type { UserInfo } from '#/model/user';
import type { RoomController } from '../room_controller';

/** Longest pause (ms) within a series of gifts. */
const PAUSE = 3000;

/** Sends the room's quick gift with each tap on the heart of a seat. Gifts in quick succession are one series. */
export class QuickGift {
  /** In private rooms the hearts of all seats share a series, which lasts as long as its gifts go to one user. */
  static readonly #ofRooms = new WeakMap<RoomController, QuickGift>();

  static for(room: RoomController): QuickGift {
    if (!room.kind.isPrivate) return new QuickGift(room);
    const gift = QuickGift.#ofRooms.get(room) ?? new QuickGift(room);
    QuickGift.#ofRooms.set(room, gift);
    return gift;
  }

  #series = new GiftSeries();
  #to = 0;
  #lastAt = 0;

  private constructor(readonly room: RoomController) {}

  /** The first of the gifts on their way to a user. Its button shows when that takes long. */
  readonly sending = new Act((user: UserInfo) => this.#send(user), { to: ({ id }) => id });

  /** Each tap gives one, also while the gift before is still on its way. */
  send(user: UserInfo): Promise<unknown> {
    return this.sending.isUnderWay(user.id) ? this.#send(user) : this.sending.run(user);
  }

  async #send(user: UserInfo) {
    const { room } = this;
    const { wall } = room.gifts;
    if (!wall.quickGift) await wall.loadGiftListData();
    if (!wall.quickGift || !room.isRegistered) return;
    const goesOn = this.#to === user.id && (room.kind.isPrivate || Date.now() - this.#lastAt < PAUSE);
    const series = goesOn ? this.#series : new GiftSeries();
    this.#series = series;
    this.#to = user.id;
    this.#lastAt = Date.now();
    const outcome = await giveInRoom(room, [user], wall.quickGift.copy({ giftContinue: 1 }), { series, isQuick: true });
    if (outcome === 'given') this.#lastAt = Date.now();
  }
}
