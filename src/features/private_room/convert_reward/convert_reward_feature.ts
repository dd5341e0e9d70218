import { activityAction } from '#/api/activity_action';
import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { int, type Json, record } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type Reactions, toRoom, toRoomOrMe } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { AudioUtil } from '#/utils/audio_util';

/** Seconds for which the host reads that a reward was earned. */
const SHOWN = 300;
/** The type of messages about a reward in a private room. */
const PRIVATE = 1;
const MANS_SEAT: number = Gender.male;

class Reward extends record({ reward: int(0), linkDuration: int(0), endTime: int(0) }) {}

/** The reward for a private room whose man stays on the mic long enough. The host sees a countdown. */
export class ConvertRewardDuvArurController extends RoomFeature {
  /** In yuan. */
  reward = 0;
  /** How long the man has to stay, in seconds. */
  linkDuration = 0;
  /** Seconds until the reward is earned, and then until the pendant goes. 0: there is none. */
  remainTime = 0;
  isFinished = false;
  get isShown(): boolean {
    return this.room.isOwner && this.remainTime > 0;
  }
  #endTime = 0;
  #stop?: () => void;

  override readonly reactions: Reactions = {
    [Kind.startPublish]: toRoom(({ sender }, { stream_id }) => {
      if (stream_id && this.room.isOwner && this.#isManOnMic(sender.id)) void this.handleGetPrivateEndTime(sender.id);
    }),
    [Kind.conversionToPrivate]: toRoomOrMe((_message, extra) => {
      if (extra.type === PRIVATE && this.#isManOnMic(Number(extra.target_id)))
        change(this, () => this.handleSetRewardData(extra));
    }),
  };

  /** Whether a user is the man on the mic, and not the host. */
  #isManOnMic = (uid: number) =>
    uid !== this.roomInfo.creatorId && this.room.checkUserOnLive(uid)?.publisher?.gender === Gender.male;

  override onSeatTaken({ pos, publisher }: LiveRoomOnLiveUser) {
    if (pos === MANS_SEAT && publisher && this.room.role === 'host') void this.handleGetPrivateEndTime(publisher.id);
  }
  override onSeatLeft({ pos }: LiveRoomOnLiveUser) {
    if (pos === MANS_SEAT && this.room.role === 'host') this.handleClearTimer();
  }

  async handleGetPrivateEndTime(uid: number) {
    const coming = this.whileOpen(activityAction.doGetPrivateEndTime(uid, this.roomInfo.liveId ?? ''));
    await learn(this, coming, (answer) => {
      const told = answer?.read((data) => data);
      if (told && this.#isManOnMic(uid)) this.handleSetRewardData(told, Dadavav.instance.getServerTimestampInSeconds());
    });
  }

  /** `since`: in seconds. A reward that ended before isn't shown. */
  handleSetRewardData(told: Json, since = 0) {
    const { reward, linkDuration, endTime } = Reward.fromJson(told);
    this.reward = reward;
    this.linkDuration = linkDuration;
    this.#endTime = endTime;
    if (reward > 0 && endTime > since) this.#stop ??= this.every(1000, () => this.#tick());
  }

  #tick() {
    this.remainTime = Math.max(0, this.#endTime - Dadavav.instance.getServerTimestampInSeconds());
    if (!this.remainTime) {
      AudioUtil.playConvertToPrivateRewardSFX();
      Logger.info(`task finished, get reward with ${this.reward} in ${this.remainTime}s`);
      if (this.isFinished) this.#end();
      else this.#endTime += SHOWN;
      this.isFinished = true;
    }
    this.update();
  }

  #end() {
    this.#stop?.();
    this.#stop = undefined;
  }

  /** The man has left the mic. */
  handleClearTimer() {
    this.#end();
    this.reward = 0;
    this.linkDuration = 0;
    this.#endTime = 0;
    this.remainTime = 0;
    this.isFinished = false;
    this.update();
  }
}
