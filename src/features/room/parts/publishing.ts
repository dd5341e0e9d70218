import { emiter } from '#/base/events';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import { beautySettings } from '#/features/beauty/beauty_settings';
import { Dadavav } from '#/model/dadavav';
import type { RoomUserRole } from '#/model/room_user';
import { attempt } from '#/utils/attempt';
import { askedBy } from '#/utils/dialog_util';
import { keepClosedOnMic } from '#/utils/prefs/live_room';
import { showToastWidget } from '#/utils/toast/toast_util';
import { getPriceTerm } from '../mic/join_live_texts';
import { RoomFeature } from '../room_feature';
import type { SelfPublish } from '../stream/publishing';

declare module '#/base/events' {
  interface AppEvents {
    /** The user's microphone opens for a room or a call: voice messages stop playing. */
    on_air: undefined;
  }
}

/** Milliseconds outside the app after which the consent to be on the mic ends. */
const LONG = 600_000;

type PublishOptions = Pick<
  SelfPublish,
  'freeTicketEndTime' | 'isNewbie' | 'isPush' | 'muted' | 'publishStartTime' | 'republish' | 'useFreeTicket'
>;

/** Publishes the user's own stream, and asks for consent first. */
export class RoomPublishing extends RoomFeature {
  /**
   * The user has agreed to be seen or heard here, by asking for the mic or by accepting a seat. Ends with the turn, and
   * after a long time outside the app.
   */
  isWilling = false;
  /** How long the user's last turn on the mic took, in seconds. */
  lastJoinLiveDuration = 0;
  /** True from taking the seat until leaving it, also while the connection is lost. */
  #hasTurn = false;
  /** How often the own stream was stopped. */
  #stops = 0;
  #stopForgetting = () => {};

  override onInit() {
    this.listen('app_lifecycle_paused', () => {
      void this.room.streamAgent.publishing.tellWhetherSeen();
      this.#stopForgetting = this.after(LONG, () => {
        this.isWilling = false;
      });
    });
    this.listen('app_lifecycle_resumed', () => {
      void this.room.streamAgent.publishing.tellWhetherSeen();
      this.#stopForgetting();
    });
  }

  agree() {
    this.isWilling = true;
  }

  /** Asks a user who got a seat without having agreed to it. Nothing opens the camera or microphone before that. */
  async mayBeOnAir(): Promise<boolean> {
    const isOwnRoom = this.room.isOwner && !this.kind.outlivesHost;
    const isTalkingOn = this.#hasTurn && Dadavav.instance.isAway; // with the phone in a pocket
    if (this.isWilling || isTalkingOn || isOwnRoom || this.kind.isCall) return true;
    const price = this.kind.isPrivate ? '' : getPriceTerm(this.room); // private rooms tell it before the user enters
    const question = {
      title: '你有麦位了，要上麦吗？',
      content: `${price && `上麦${price}，`}上麦后房间里的人都能${this.kind.hasPictures ? '看到' : '听到'}你`,
      confirmText: '上麦',
      cancelText: '先不上麦',
    };
    this.isWilling = !!(await askedBy(this, () => showConfirmDialog(question, { isUnasked: true })));
    return this.isWilling;
  }

  /** `position`: of the seat; another user who is still shown there is removed. Gives whether the others see the user now. */
  async startSelfPublish(
    streamId: string,
    position: number,
    role: RoomUserRole,
    withVideo: boolean,
    how: PublishOptions = {},
  ): Promise<boolean> {
    const isWanted = this.untilOffLive();
    if (!isWanted() || !(await this.mayBeOnAir()) || !(await this.#mayPublish(withVideo)) || !isWanted()) return false;
    if (!this.kind.sharesSeats) this.#clearSeat(position);
    emiter.emit('on_air');
    const user = await this.publish({ streamId, livePosition: position, withVideo, ...how });
    if (user) {
      this.room.role = role;
      this.room.mic.lostSeat = undefined;
      this.room.onLiveUsersController.handleUserJoinLive(user);
      this.room.stage.handleJoinLiveRoomMsgReceived(user);
    }
    this.room.update();
    if (user) this.room.tell(this.#hasTurn ? 'onBackOnMic' : 'onJoinLive');
    this.#hasTurn ||= !!user;
    return !!user;
  }

  /** Gives the user as the others see them on the mic. Nothing if the stream can't begin, or the user was taken off first. */
  publish(stream: SelfPublish, isWanted = this.untilOffLive()) {
    return this.room.stepQueue.add(async () =>
      isWanted() ? this.room.streamAgent.publishing.startSelfPublish(stream) : undefined,
    );
  }

  /** Gives a check for after each wait on the way to the mic: false once the user was taken off it, or has left. */
  untilOffLive(): () => boolean {
    const stops = this.#stops;
    return () => stops === this.#stops && this.room.isRegistered;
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
   * lost, and the stream with it. `isReturning`: the user comes back to the seat once the connection is back.
   */
  stopSelfPublish({ skipStopZegoPublish = false, isReturning = false } = {}) {
    this.#stops++;
    const { mic, onLiveUsersController, streamAgent } = this.room;
    const { lostSeat } = mic;
    const own = onLiveUsersController.getSelfOnLiveUser();
    if (own) this.lastJoinLiveDuration = this.getSelfJoinLiveDuration();
    streamAgent.publishing.stopSelfPublish({ skipStopZegoPublish });
    if (own) onLiveUsersController.handleUserOffLive(own, { isReturning });
    mic.lostSeat = isReturning ? (own ?? lostSeat) : undefined;
    this.room.update();
    if (isReturning || !this.#hasTurn) return;

    this.#hasTurn = this.isWilling = false;
    keepClosedOnMic();
    if (lostSeat) onLiveUsersController.tellOffLive(lostSeat);
    this.room.tell('onOffLive');
  }

  /** Seconds since the user came to the mic; 0 for others. */
  getSelfJoinLiveDuration(): number {
    const now = Dadavav.instance.getServerTimestampInMilliseconds();
    const { publishStartTime = now } = this.room.mic.ownSeat ?? {};
    return Math.trunc((now - publishStartTime) / 1000);
  }

  /** Without the picture, the sticker that a gift has put on the user's face is removed, too. */
  async enableCameraStatus(on: boolean): Promise<boolean> {
    if (!on) void attempt('take off the sticker', () => beautySettings.loadSticker(''));
    const isDone = await this.room.streamAgent.publishing.enableCamera(on);
    if (isDone) this.room.getSelfLiveItemController()?.update();
    return isDone;
  }
}
