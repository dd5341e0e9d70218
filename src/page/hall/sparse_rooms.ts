import { isProfitHidden } from '#/control/config/user_config_manager';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { askForLiveRooms } from '#/features/start/first_rooms';
import type { RoomInfo } from '#/model/room';
import { type HallPage, type Occasion, type Place, RoomList } from './room_list';

/** With fewer rooms a list goes on with others. */
const FEW = 6;

/** Rooms of which few may run: then those of the hall's first list are recommended below them. */
export abstract class SparseRooms extends RoomList {
  recommended: readonly Place[] = [];
  protected override readonly first: Occasion = {};

  #privacy = PrivacyGlobalManager.instance.privacyState;

  protected isRecommended(_room: RoomInfo) {
    return true;
  }

  override onInit() {
    super.onInit();
    this.listen('update_user_area_age', () => this.#recommend());
    this.listen('config_global_privacy', () => {
      const { privacyState } = PrivacyGlobalManager.instance;
      if (privacyState === this.#privacy) return;
      this.#privacy = privacyState;
      this.after(1000, () => void this.pull());
    });
  }

  override drop(roomId: unknown) {
    this.recommended = this.recommended.filter((place) => this.idOf(place) !== roomId);
    super.drop(roomId);
  }

  protected override took(page: HallPage, isFirst: boolean) {
    super.took(page, isFirst);
    void this.#recommend();
  }

  async #recommend() {
    if (this.noMore && this.rows.length < FEW && !isProfitHidden()) {
      const answer = await this.whileOpen(askForLiveRooms(0));
      if (answer?.errorCode !== 0) return;
      this.recommended = answer.roomList.filter((room) => this.isRecommended(room)).map((room) => ({ room }));
    } else this.recommended = [];
    this.update();
  }
}
