import { StreamFailure } from '#/api/room/live_state';
import { roomAction } from '#/api/room_action';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomUserRole } from '#/model/room_user';
import { Dadavav } from '#/utils/dadavav';
import { LogUploader } from '#/utils/log_uploader';
import { Logger } from '#/utils/logger';
import { permissionUtil } from '#/utils/permission_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { SelfPublish } from '../stream/publishing';
import { RoomProfiles } from './profiles';

export type PublishOptions = Pick<
  SelfPublish,
  'freeTicketEndTime' | 'isNewbie' | 'isPush' | 'muted' | 'republish' | 'useFreeTicket'
>;

const WITHOUT_PICTURES = ['PRIVATEVOICE', 'VOICE', 'ROOMPLAY', 'ROOMCHAT', 'CORNER'];
/** Their seats are given out otherwise. */
const SHARE_SEATS = ['ROOMPLAY', 'ROOMCHAT', 'ROOM_COMPANY'];
/** From a room of another kind nobody reports that its host is missing. */
const HOSTED = ['LIVE', 'PRIVATE', 'PRIVATEVOICE', 'SEVENROOM', 'SEVENFRIEND', 'ANGEL'];

/** The own stream and its camera, and the streams of those who are on the mic already. */
export abstract class RoomPublishing extends RoomProfiles {
  /** Seconds that the user was on the mic, until he last left it. */
  lastJoinLiveDuration = 0;
  #ends = 0;

  /** … and since he sits there now; 0 for somebody who doesn't. */
  getSelfJoinLiveDuration(): number {
    const now = Dadavav.instance.getServerTimestampInMilliseconds();
    const { publishStartTime = now } = this.onLiveUsersController.getSelfOnLiveUser() ?? {};
    return Math.trunc((now - publishStartTime) / 1000);
  }

  /** Guests are seen as well as heard. */
  get hasPictures(): boolean {
    return !WITHOUT_PICTURES.includes(this.roomInfo.roomType ?? '');
  }

  /** Asked after every wait on the way to the mic: false once the user has been taken off it, or left. */
  protected untilOffLive(): () => boolean {
    const ends = this.#ends;
    return () => ends === this.#ends && this.isRegistered;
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
    if (!SHARE_SEATS.includes(this.roomInfo.roomType ?? '')) this.#clearSeat(position);
    const publish = { streamId, livePosition: position, withVideo, ...how };
    const user = await this.stepQueue.add(() => (isWanted() ? this.streamAgent.startSelfPublish(publish) : undefined));
    const isOnMic = !!user && isWanted();
    if (isOnMic) {
      this.role = role;
      this.onLiveUsersController.handleUserJoinLive(user);
      this.handleJoinLiveRoomMsgReceived(user);
    }
    this.update();
    return isOnMic;
  }

  async #mayPublish(withVideo: boolean): Promise<boolean> {
    const { isAuctionRoom, isCompanyRoom } = this.roomInfo;
    if (await this.obtainPublishPermission(withVideo || isAuctionRoom)) return true;
    const seen = isCompanyRoom ? '未开启相机和麦克风权限，无法开始视频通话' : '未开启相机和麦克风权限，无法开启直播';
    showToastWidget(withVideo || isCompanyRoom ? seen : '未开启麦克风权限，无法开启直播', { duration: 5000 });
    return false;
  }

  protected obtainPublishPermission(withVideo: boolean): Promise<boolean> {
    return withVideo ? permissionUtil.checkPublishPermission() : permissionUtil.checkAudioPublishPermission();
  }

  #clearSeat(position: number) {
    const me = Dadavav.instance.currentLogonUser;
    const other = this.onLiveUsersController.onLiveItems[position]?.onLiveUser;
    if (other && other.publisher?.id !== me?.id) this.onLiveUsersController.handleUserOffLive(other);
    if (me) this.streamAgent.handleUserStartPublishToStopPlaySamePositionStream(me, position);
  }

  /**
   * Ends the own stream at once, also one that is still about to begin. `skipStopZegoPublish`: the streaming room is
   * lost, and the stream with it. Gives whether the user was on the mic.
   */
  stopSelfPublish({ skipStopZegoPublish = false } = {}): boolean {
    this.#ends++;
    const own = this.onLiveUsersController.getSelfOnLiveUser();
    if (own) this.lastJoinLiveDuration = this.getSelfJoinLiveDuration();
    this.streamAgent.stopSelfPublish({ skipStopZegoPublish });
    if (!own) return false;
    Logger.info(`stop self publish stream id: ${own.streamId}, last join live duration: ${this.lastJoinLiveDuration}s`);
    this.onLiveUsersController.handleUserOffLive(own);
    this.update();
    return true;
  }

  async enableCameraStatus(on: boolean): Promise<boolean> {
    const isDone = await this.streamAgent.enableCamera(on);
    if (isDone) this.getSelfLiveItemController()?.update();
    return isDone;
  }

  /** Seats and plays those who were on the mic when the user came. Gives whether there was anybody. */
  async startPlayAllOnLiveUserStreams(users: readonly LiveRoomOnLiveUser[]): Promise<boolean> {
    if (!this.isRegistered) return false;
    for (const user of users) this.onLiveUsersController.handleUserJoinLive(user);
    for (const user of users) {
      const seat = this.getOnLiveItemControllerByUserId(user.publisher?.id);
      if (seat?.selfPublish || (this.isOwner && seat?.handleTempBrokenWhenHostRepublish())) continue;
      await this.stepQueue.add(() => this.streamAgent.startPlayOnLiveUserStream(user));
    }
    const isHostMissing = !this.isOwner && !this.onLiveUsersController.getOnLiveHost();
    if (isHostMissing && this.isRegistered && HOSTED.includes(this.roomInfo.roomType ?? '')) {
      await roomAction.doReportLiveStatusException(StreamFailure.starting, this.roomInfo.liveId ?? '');
      LogUploader.upload();
    }
    return users.length > 0;
  }

  clearAllRenderer() {
    this.streamAgent.clearAllRenderer();
  }
}
