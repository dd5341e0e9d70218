import { Controller } from '#/base/controller';
import { JoinLiveUserKeepAliveChecker, loadCheckConfig } from '#/features/room/people/keep_alive';
import type { OnLiveUserChangedListener } from '#/features/room/people/on_live_users';
import type { RoomController } from '#/features/room/room_controller';
import { JoinLiveUserKeepAliveConfig } from '#/model/alive_check';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';

const KEY = 'private_host_keep_alive_config';
const GUESTS = [Gender.female, Gender.male] as const;

/** While no man is on the mic, asks the host from time to time to confirm their presence. */
export class HostPresence extends Controller implements OnLiveUserChangedListener {
  #config?: JoinLiveUserKeepAliveConfig;
  #checker?: JoinLiveUserKeepAliveChecker;

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    this.atClose(this.room.onLiveUsersController.registerOnLiveUserChangedListener(this));
    void this.#load();
  }

  async #load() {
    const told = await loadCheckConfig(this, KEY);
    if (!told) return;
    const outcome = { onSucceed: () => this.#confirmed(), onFailed: () => this.#missing() };
    this.#config = JoinLiveUserKeepAliveConfig.fromJson(told);
    this.#checker = this.own(new JoinLiveUserKeepAliveChecker(this.room.roomInfo, this.#config, outcome));
    this.#check(true);
  }

  /** `waitsLong`: asks after the longer of the two configured times. */
  #check(waitsLong: boolean) {
    if (!this.room.onLiveUsersController.onLiveItems[Gender.male]?.onLiveUser) this.#checker?.startCheck(waitsLong);
  }

  onUserJoinLive({ pos }: LiveRoomOnLiveUser) {
    if (pos === Gender.male) this.#checker?.cancelCheck();
  }

  onUserOffLive({ pos, publishStartTime = 0 }: LiveRoomOnLiveUser) {
    if (pos !== Gender.male || !this.#config) return;
    const seconds = Math.trunc((Dadavav.instance.getServerTimestampInMilliseconds() - publishStartTime) / 1000);
    this.#check(seconds > this.#config.guestJoinLiveDuration);
  }

  /** The host is there: invitations that were off are turned on again. */
  #confirmed() {
    const { autoInvites } = this.room;
    for (const gender of GUESTS) if (autoInvites?.isWanted[gender] === false) autoInvites.switch(gender, true);
    this.#check(true);
  }

  #missing() {
    this.room.closing.closeAbsent(this.#config?.closeRoomTips);
  }
}
