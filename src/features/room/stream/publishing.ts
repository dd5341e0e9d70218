import { Logger } from '#/base/logger';
import { StepQueue } from '#/base/observable';
import { beautySettings } from '#/features/beauty/beauty_settings';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { hostPlatform } from '#/platform/host';
import { streamEngine } from '#/platform/stream/engine';
import { attempt } from '#/utils/attempt';
import { getClosedOnMic, keepClosedOnMic } from '#/utils/prefs/live_room';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import { RoomAgent } from '../room_agent';
import type { RoomStreamAgent } from './room_stream_agent';

export interface SelfPublish {
  streamId: string;
  /** Of the seat. Chat rooms and auctions choose it themselves. */
  livePosition: number;
  withVideo: boolean;
  /** Starts with the microphone off. */
  muted?: boolean;
  useFreeTicket?: boolean;
  /** In seconds. */
  freeTicketEndTime?: number;
  isNewbie?: boolean;
  isPush?: boolean;
  /** In milliseconds. Now by default; after an interruption, the time at which the turn began. */
  publishStartTime?: number;
  /** The stream goes on after an interruption. */
  republish?: boolean;
  /** The host began anew: the user's camera and preview are still running. */
  republishWhenHostRepublish?: boolean;
}

interface Own {
  seat: RoomOnLiveItemController;
  streamId: string;
}

const { publisher, media } = streamEngine;

/** The user's own stream: camera and microphone, sent to everybody in the room. */
export class StreamPublishing {
  /** What is being published, or about to be. */
  #own?: Own;
  #ktvTextureId = -1;
  /** Changes of camera and microphone, one at a time: a device that is turned off while the stream restarts stays off. */
  readonly #devices = new StepQueue();

  constructor(readonly agent: RoomStreamAgent) {}

  get room() {
    return this.agent.room;
  }

  /** The user's seat, also while camera and microphone are still opening. */
  get place() {
    return this.#own?.seat;
  }

  /**
   * A step of the room's queue. Gives the user's seat as others see it, or nothing if publishing has failed;
   * then camera and microphone are let go. `stopSelfPublish` ends it at any point.
   */
  async startSelfPublish(publish: SelfPublish) {
    const { streamId, livePosition } = publish;
    const { room } = this;
    const { onLiveItems } = room.onLiveUsersController;
    const free = () => onLiveItems[room.onLiveUsersController.getCanJoinLivePosition()];
    const seat = room.kind.hasQueue ? (room.getSelfLiveItemController() ?? free()) : onLiveItems[livePosition];
    if (!streamId || !seat || !this.agent.hasLogonZegoLiveRoom) return;
    const own: Own = { seat, streamId };
    this.#own = own;
    return this.#devices.add(async () => {
      try {
        return await this.#start(own, publish);
      } catch (error) {
        Logger.warning(`self publish stream: ${streamId} given up: ${error}`);
        this.#giveUp(own);
      }
    });
  }

  /** Throws if a step fails, and once the stream isn't wanted any more. */
  async #start(own: Own, publish: SelfPublish): Promise<LiveRoomOnLiveUser> {
    const { seat, streamId } = own;
    const { withVideo, muted } = this.#devicesFor(publish);
    this.#checkWanted(own);
    publisher.setAutoGain(true);
    await publisher.enableCamera(this.room.kind.isKaraoke || withVideo);
    this.#checkWanted(own);
    let { textureId } = seat;
    if (!publish.republishWhenHostRepublish) {
      textureId = withVideo ? await createPreview(seat) : -1;
      if (withVideo && textureId < 0) throw new Error('no preview');
      this.#checkWanted(own);
    }
    await publisher.enableMic(!muted);
    this.#checkWanted(own);

    const user = this.#asOthersSee(seat, { ...publish, withVideo, muted });
    const isStarted = await publisher.start(streamId, this.getStreamTitle(streamId), user.getStreamExtraJson());
    if (!isStarted) throw new Error('no streaming room');
    this.#checkWanted(own);
    Logger.info(`start self publish stream: ${streamId}`);
    seat.onLiveUser = user;
    seat.textureId = textureId;
    seat.streamTextureCanPaint = true;
    return user;
  }

  /** Called after each wait. Whatever ends the stream clears `#own`, and a newer start replaces it. */
  #checkWanted(own: Own) {
    if (this.#own !== own) throw new Error('not wanted any more');
  }

  #giveUp(own: Own) {
    if (this.#own && this.#own !== own) return; // the newer start goes on with the devices
    this.#own = undefined;
    if (this.#hasDevices) publisher.stop();
    this.#closePreview(own.seat);
  }

  /** What the user has closed since coming to the mic stays closed. */
  #devicesFor({ republish, withVideo, muted = false }: SelfPublish) {
    const { onLiveUsersController, recovery, roomInfo } = this.room;
    const before = republish ? onLiveUsersController.getSelfOnLiveUser() : undefined;
    if (before) return recovery.asBefore(before);
    const closed = getClosedOnMic(roomInfo.liveId);
    return { withVideo: withVideo && !closed.includes('camera'), muted: muted || closed.includes('microphone') };
  }

  #asOthersSee({ position }: RoomOnLiveItemController, { streamId, withVideo, muted, ...turn }: SelfPublish) {
    return LiveRoomOnLiveUser.fromValues({
      publisher: Dadavav.instance.currentLogonUser,
      streamId,
      roomInfo: this.room.roomInfo,
      pos: position,
      publishStartTime: turn.publishStartTime ?? Dadavav.instance.getServerTimestampInMilliseconds(),
      cameraStatus: withVideo ? 0 : 1,
      muted,
      useFreeTicket: turn.useFreeTicket ?? false,
      freeTicketEndTime: turn.freeTicketEndTime ?? 0,
      isNewBie: turn.isNewbie ?? false,
      republish: turn.republish ?? false,
      isPush: turn.isPush ? 1 : 0,
      actionToken: this.room.actionAgent.actionToken,
    });
  }

  /** Ends at once what `startSelfPublish` began, however far that is. Gives whether there was anything to end. */
  stopSelfPublish({ skipStopPreview = false, skipStopZegoPublish = false } = {}): boolean {
    const own = this.#own;
    if (!own) return false;
    if (!skipStopZegoPublish && this.#hasDevices) {
      publisher.stop();
      if (this.room.kind.isKaraoke) this.handleDisposeKTVRenderer();
    }
    if (!skipStopPreview) {
      this.#own = undefined;
      this.#closePreview(own.seat);
      void this.room.sending.sendStopPublishCtrlMsg(own.streamId);
    }
    return true;
  }

  /** Camera and microphone belong to the room whose streaming room the app is in. Only that room may close them. */
  get #hasDevices(): boolean {
    return this.agent.hasLogonZegoLiveRoom || !RoomAgent.hasLogonAnyZegoRoom;
  }

  #closePreview(seat: RoomOnLiveItemController) {
    if (this.#hasDevices) {
      publisher.destroyPreview();
      publisher.stopPreview();
    }
    if (seat.onLiveUser && !seat.selfPublish) return; // another user has taken the seat
    seat.textureId = -1;
    seat.update();
  }

  onZegoPublishStateUpdate(state: number, streamId: string, info: Record<string, unknown>) {
    if (streamId === this.#own?.streamId) void this.room.recovery.onLiveRoomPublishStateUpdate(state, streamId, info);
  }

  /** Returns whether the microphone was switched and the others were told. */
  mutePublish(mute: boolean): Promise<boolean> {
    return this.#devices.add(() => this.#mute(mute));
  }

  async #mute(mute: boolean): Promise<boolean> {
    const user = this.#own?.seat.onLiveUser;
    if (!user || !(await publisher.enableMic(!mute))) return false;
    user.muted = mute;
    return this.#tell(user);
  }

  enableCamera(on: boolean): Promise<boolean> {
    return this.#devices.add(() => this.#enableCamera(on));
  }

  async #enableCamera(on: boolean): Promise<boolean> {
    const own = this.#own;
    const user = own?.seat.onLiveUser;
    if (!own || !user || !(await publisher.enableCamera(on)) || this.#own !== own) return false;
    const { seat } = own;
    if (on && seat.textureId < 0) {
      const textureId = await createPreview(seat);
      if (!this.#own) this.#closePreview(seat); // the user has left the mic meanwhile
      if (this.#own !== own || textureId < 0) return false;
      seat.textureId = textureId;
    }
    user.cameraStatus = on ? 0 : 1;
    seat.update();
    return this.#tell(user);
  }

  /** The app went to the background or is back: in the background the camera rests, and the others see the portrait. */
  async tellWhetherSeen() {
    await this.#devices.add(async () => {
      const user = this.#own?.seat.onLiveUser;
      if (user?.cameraStatus === 0) await publisher.updateExtraInfo(user.getStreamExtraJson());
    });
  }

  #tell(user: LiveRoomOnLiveUser): Promise<boolean> {
    const closed = [user.cameraStatus ? 'camera' : [], user.muted ? 'microphone' : []].flat();
    keepClosedOnMic(this.room.roomInfo.liveId, ...closed);
    return publisher.updateExtraInfo(user.getStreamExtraJson());
  }

  /** The title says whose stream it is: the host's or a guest's. */
  getStreamTitle(streamId: string): string {
    const { roomId } = this.room.roomInfo;
    return streamId.trim() ? `${roomId}_${this.room.isOwner ? 'h' : 'g'}_${streamId}` : '';
  }

  /** Shows the song's video on the singer's own seat. Returns false if the user isn't on the mic. */
  async handleCreateKTVRenderer(): Promise<boolean> {
    const seat = this.room.getSelfLiveItemController();
    if (!seat) return false;
    media.setMixed(true);
    this.#ktvTextureId = await media.createRenderer(seat.streamWindowSize);
    seat.textureId = this.#ktvTextureId;
    seat.update();
    return true;
  }

  handleDisposeKTVRenderer() {
    const seat = this.room.getSelfLiveItemController();
    if (seat && seat.textureId === this.#ktvTextureId) seat.textureId = -1;
    this.#ktvTextureId = -1;
    seat?.update();
    void media.destroyRenderer();
  }
}

/** Returns the texture id of the own preview, or -1 if the second attempt fails, too. */
async function createPreview({ streamWindowSize }: RoomOnLiveItemController): Promise<number> {
  let textureId = await publisher.createPreview(streamWindowSize);
  if (textureId < 0) {
    publisher.destroyPreview();
    textureId = await publisher.createPreview(streamWindowSize);
  }
  if (textureId < 0) return -1;
  await publisher.setPreviewMode(1);
  publisher.setMirror(hostPlatform() === 'android' ? 2 : 1);
  await publisher.startPreview();
  await publisher.setBeautify(beautySettings.enableBeauty ? 0 : 5);
  void attempt('beauty', () => beautySettings.initBeauty(Dadavav.instance.currentLogonUser?.id ?? 0));
  return textureId;
}
