import { Logger } from '#/base/logger';
import { permissionUtil } from '#/components/permission_util';
import { beautySettings } from '#/features/beauty/beauty_settings';
import { Dadavav } from '#/model/dadavav';
import type { RoomUserRole } from '#/model/room_user';
import { attempt } from '#/utils/attempt';
import { showToastWidget } from '#/utils/toast/toast_util';
import { RoomFeature } from '../room_feature';
import type { SelfPublish } from '../stream/publishing';

type PublishOptions = Pick<
  SelfPublish,
  'freeTicketEndTime' | 'isNewbie' | 'isPush' | 'muted' | 'publishStartTime' | 'republish' | 'useFreeTicket'
>;

/** The own stream and its camera. */
export class RoomPublishing extends RoomFeature {
  /** Seconds that the user was on the mic, until he last left it. */
  lastJoinLiveDuration = 0;
  #ends = 0;
  /** From coming to the mic until leaving it, whatever his connection does meanwhile. */
  #hasTurn = false;

  /** Seconds since he came to the mic; 0 for somebody who isn't there. */
  getSelfJoinLiveDuration(): number {
    const now = Dadavav.instance.getServerTimestampInMilliseconds();
    const { publishStartTime = now } = this.room.onLiveUsersController.getSelfOnLiveUser() ?? {};
    return Math.trunc((now - publishStartTime) / 1000);
  }

  /** Asked after every wait on the way to the mic: false once the user has been taken off it, or left. */
  untilOffLive(): () => boolean {
    const ends = this.#ends;
    return () => ends === this.#ends && this.room.isRegistered;
  }

  /** `position`: of the seat. Whoever is there by mistake makes room. Gives whether the others see the user now. */
  async startSelfPublish(
    streamId: string,
    position: number,
    role: RoomUserRole,
    withVideo: boolean,
    how: PublishOptions = {},
  ): Promise<boolean> {
    const isWanted = this.untilOffLive();
    if (!isWanted() || !(await this.#mayPublish(withVideo)) || !isWanted()) return false;
    if (!this.kind.sharesSeats) this.#clearSeat(position);
    const publish = { streamId, livePosition: position, withVideo, ...how };
    const user = await this.room.stepQueue.add(() =>
      isWanted() ? this.room.streamAgent.publishing.startSelfPublish(publish) : undefined,
    );
    const isOnMic = !!user && isWanted();
    if (isOnMic) {
      this.room.role = role;
      this.room.onLiveUsersController.handleUserJoinLive(user);
      this.room.stage.handleJoinLiveRoomMsgReceived(user);
    }
    this.room.update();
    if (isOnMic) this.room.tell(this.#hasTurn ? 'onBackOnMic' : 'onJoinLive');
    this.#hasTurn ||= isOnMic;
    return isOnMic;
  }

  async #mayPublish(withVideo: boolean): Promise<boolean> {
    const { hasAuction, isCall } = this.kind;
    if (await this.obtainPublishPermission(withVideo || hasAuction)) return true;
    const seen = isCall ? '未开启相机和麦克风权限，无法开始视频通话' : '未开启相机和麦克风权限，无法开启直播';
    showToastWidget(withVideo || isCall || hasAuction ? seen : '未开启麦克风权限，无法开启直播', { duration: 5000 });
    return false;
  }

  obtainPublishPermission(withVideo: boolean): Promise<boolean> {
    return withVideo ? permissionUtil.checkPublishPermission() : permissionUtil.checkAudioPublishPermission();
  }

  #clearSeat(position: number) {
    const me = Dadavav.instance.currentLogonUser;
    const other = this.room.onLiveUsersController.onLiveItems[position]?.onLiveUser;
    if (other && other.publisher?.id !== me?.id) this.room.onLiveUsersController.handleUserOffLive(other);
    if (me) this.room.streamAgent.playing.handleUserStartPublishToStopPlaySamePositionStream(me, position);
  }

  /**
   * Ends the own stream at once, also one that is still about to begin. `skipStopZegoPublish`: the streaming room is
   * lost, and the stream with it. `isReturning`: the user comes back to his seat. Gives whether he was on the mic.
   */
  stopSelfPublish({ skipStopZegoPublish = false, isReturning = false } = {}): boolean {
    this.#ends++;
    const own = this.room.onLiveUsersController.getSelfOnLiveUser();
    if (own) this.lastJoinLiveDuration = this.getSelfJoinLiveDuration();
    this.room.streamAgent.publishing.stopSelfPublish({ skipStopZegoPublish });
    if (own) {
      Logger.info(
        `stop self publish stream id: ${own.streamId}, last join live duration: ${this.lastJoinLiveDuration}s`,
      );
      this.room.onLiveUsersController.handleUserOffLive(own, { isReturning });
      this.room.update();
    }
    if (!isReturning && this.#hasTurn) this.#endTurn(!own);
    return !!own;
  }

  /** `wasAway`: his connection was lost, and he isn't back. */
  #endTurn(wasAway: boolean) {
    this.#hasTurn = false;
    const { lostSeat } = this.room.mic;
    if (wasAway && lostSeat) this.room.onLiveUsersController.tellOffLive(lostSeat);
    this.room.tell('onOffLive');
  }

  /** What a gift has put on the user's face goes with his picture. */
  async enableCameraStatus(on: boolean): Promise<boolean> {
    if (!on) void attempt('take off the sticker', () => beautySettings.loadSticker(''));
    const isDone = await this.room.streamAgent.publishing.enableCamera(on);
    if (isDone) this.room.getSelfLiveItemController()?.update();
    return isDone;
  }
}
