import { isProfitHidden } from '#/control/config/user_config_manager';
import { askForLiveRooms } from '#/features/start/first_rooms';
import type { RoomInfo } from '#/model/room';
import { type HallPage, type Occasion, type Place, RoomList } from './room_list';

/** A list with fewer rooms goes on with recommended ones. */
const FEW = 6;

/** A list that recommends rooms of the hall's first list at its end, while it has few of its own. */
export abstract class SparseRooms extends RoomList {
  recommended: readonly Place[] = [];
  protected override readonly first: Occasion = {};

  protected isRecommended(_room: RoomInfo) {
    return true;
  }

  override onInit() {
    super.onInit();
    this.listen('config_global_privacy', () => void this.after(1000, () => void this.pull()));
  }

  protected override took(page: HallPage, isFirst: boolean) {
    super.took(page, isFirst);
    void this.#recommend();
  }

  async #recommend() {
    const hasFew = this.noMore && this.rows.length < FEW;
    if (hasFew && !isProfitHidden()) {
      const answer = await this.whileOpen(askForLiveRooms(0));
      if (answer?.errorCode !== 0) return;
      this.recommended = answer.roomList.filter((room) => this.isRecommended(room)).map((room) => ({ room }));
    } else this.recommended = [];
    this.update();
  }
}
