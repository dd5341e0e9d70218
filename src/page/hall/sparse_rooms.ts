import { isProfitHidden } from '#/control/config/user_config_manager';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { untilTold } from '#/control/until_told';
import { askForLiveRooms } from '#/features/start/first_rooms';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import type { RoomInfo } from '#/model/room';
import { type HallPage, type Occasion, type Place, RoomList } from './room_list';

/** With fewer rooms a list goes on with others. */
const FEW = 6;

/** Rooms of which few may run: then those of the hall's first list are recommended below them. */
export abstract class SparseRooms extends RoomList {
  recommended: readonly Place[] = [];
  protected override readonly first: Occasion = {};

  #privacy = PrivacyGlobalManager.instance.privacyState;
  #request = 0;
  /** For which ages and places there are recommendations. */
  #conditions = '';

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
    const request = ++this.#request;
    const { getRequestAgeParam, getRequestAreaParam } = SelectAgeAndAreaManager;
    const conditions = `${getRequestAgeParam()} ${getRequestAreaParam()}`;
    const isWanted = this.noMore && this.rows.length < FEW && !isProfitHidden();
    if (!isWanted || conditions !== this.#conditions) this.recommended = [];
    this.#conditions = conditions;
    this.update();
    if (!isWanted) return;
    const isOver = () => request !== this.#request;
    const rooms = await untilTold(this, async () => {
      const { errorCode, roomList } = await askForLiveRooms(0);
      return errorCode === 0 || isOver() ? roomList : undefined;
    });
    if (!rooms || isOver()) return;
    this.recommended = rooms.filter((room) => this.isRecommended(room)).map((room) => ({ room }));
    this.update();
  }
}
