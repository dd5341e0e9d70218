import { Logger } from '#/base/logger';
import { int, record } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type Reactions, toRoomOrMe } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { TrackPrivateRewardMaidian } from '#/features/room/track_convert_private';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { conversionOf } from './go_private';

class Offer extends record({ targetId: int(0), endTime: int(0), reward: int(0) }) {}
const LIVE = 0;

const now = () => Dadavav.instance.getServerTimestampInSeconds();

/** A limited offer: the host earns a reward by going to a private room with a certain man on the mic. */
export class ConvertRewardController extends RoomFeature {
  /** In seconds; 0 while there is nothing to earn. */
  remainTime = 0;
  #offer?: Offer;
  #shownSince = 0;
  #stopClock = () => {};

  override readonly reactions: Reactions = {
    [Kind.conversionToPrivate]: toRoomOrMe((_message, extra) => {
      const man = this.room.checkUserOnLive(Number(extra.target_id))?.publisher;
      if (extra.type === LIVE && man && man.gender !== Gender.female) this.handleSetRewardData(Offer.fromJson(extra));
    }),
  };

  /** In yuan. */
  get reward(): number {
    return this.#offer?.reward ?? 0;
  }
  get isShown(): boolean {
    return this.room.isOwner && this.remainTime > 0;
  }

  handleSetRewardData(offer: Offer) {
    const { targetId, endTime, reward } = offer;
    if (targetId === this.#offer?.targetId || endTime <= 0 || reward <= 0) return;
    this.#offer = offer;
    this.#shownSince = now();
    this.#stopClock();
    this.#stopClock = this.every(1000, () => this.#tick(endTime));
    this.#tick(endTime);
  }

  #tick(endTime: number) {
    const wasShown = this.isShown;
    this.remainTime = Math.max(0, endTime - now());
    if (!this.remainTime) {
      Logger.info('time up, convert to private room fail');
      this.#stopClock();
    }
    if (wasShown !== this.isShown) this.room.update();
    this.update();
  }

  handleClearTimer() {
    if (!this.#offer) return;
    TrackPrivateRewardMaidian.trackMakerConvertPrivatePopShow(now() - this.#shownSince, this.#offer.targetId);
    this.#offer = undefined;
    this.remainTime = 0;
    this.#stopClock();
    this.room.update();
    this.update();
  }

  override onSeatLeft({ publisher }: LiveRoomOnLiveUser) {
    if (this.room.role === 'host' && publisher?.gender === Gender.male) this.handleClearTimer();
  }

  /** Asks for the private room without a further question. */
  async take() {
    if (!DorvZTConfigManager.instance.isUseNewTurnPrivate) {
      this.handleClearTimer();
      TrackPrivateRewardMaidian.trackMakerConvertPrivatePopClick();
    }
    await conversionOf(this.room).asking.run(undefined);
  }
}
