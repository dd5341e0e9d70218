import { activityAction } from '#/api/activity_action';
import { int, record } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomFeature } from '#/features/room/room_feature';
import { Gender } from '#/model/gender';
import { readEach } from '#/utils/read_each';

const MINUTE = 60_000;
/** Between two looks at the woman's seat, and after a reminder. */
const [LOOK, REST] = [3 * MINUTE, 30 * MINUTE];
const LOVE_FUND = 1014;

class Fund extends record({ taskId: int(0), objectReward: int(0), process: int(0) }) {}

/** Reminds a host without a woman on the mic of what one would bring, at most every half hour. */
export class RoomLoveFund extends RoomFeature {
  /** What a woman would bring, while the reminder is shown. */
  yuan?: number;

  override onEntered() {
    const isForCouples = this.kind.seating === 'pair' && this.kind.hasPictures;
    if (this.room.isOwner && isForCouples && DorvZTConfigManager.instance.rewardCenterEnable) this.#lookIn(LOOK);
  }

  #lookIn(ms: number) {
    this.after(ms, () => {
      this.#lookIn(this.#isTaken ? LOOK : REST);
      if (!this.#isTaken) void this.#remind();
    });
  }

  /** A woman sits on the mic. */
  get #isTaken(): boolean {
    return !!this.room.onLiveUsersController.onLiveItems[Gender.female]?.onLiveUser;
  }

  async #remind() {
    const answer = await this.whileOpen(activityAction.doGetRewardCenter());
    const funds = answer?.read(({ list }) => readEach(list, Fund));
    const fund = funds?.find(({ taskId, process }) => taskId === LOVE_FUND && !process);
    if (fund) this.#offer(fund.objectReward);
  }

  #offer(yuan?: number) {
    this.yuan = yuan;
    this.update();
  }

  readonly dismiss = () => this.#offer();
}
