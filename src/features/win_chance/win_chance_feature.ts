import type { Json } from '#/base/record';
import { RoomFeature } from '#/features/room/room_feature';
import { RoomSubscribeAgent } from '#/features/room/room_subscribe_agent';
import { RoomWinChanceModel } from '#/model/win_chance';

const WIN_CHANCE = 102;
/** The only policy that the banner announces. */
const ANNOUNCED = 1;
/** Milliseconds in which the banner slides in or out. */
export const SLIDE = 240;

/** Announces raised chances to win, one after the other. */
export class RoomWinChance extends RoomFeature {
  /** Also while the banner slides out. */
  shown?: RoomWinChanceModel;
  isIn = false;
  readonly #queue: RoomWinChanceModel[] = [];

  override onEntered() {
    if (this.kind.seating !== 'pair') return;
    this.atClose(RoomSubscribeAgent.subscribe(this.roomInfo.roomId ?? '', { [WIN_CHANCE]: this.#hear }));
  }

  readonly #hear = (extra: Json) => {
    const chance = RoomWinChanceModel.fromJson(extra);
    if (chance.policyId !== ANNOUNCED) return;
    this.#queue.push(chance);
    if (!this.shown) this.#next();
  };

  #next() {
    this.shown = this.#queue.shift();
    this.isIn = !!this.shown;
    this.update();
    if (this.shown) this.after(SLIDE + (this.shown.duration ?? 1) * 1000, () => this.#leave());
  }

  #leave() {
    this.isIn = false;
    this.update();
    this.after(SLIDE, () => this.#next());
  }
}
