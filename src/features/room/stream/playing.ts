import { StreamFailure } from '#/api/room/live_state';
import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { decodeExtraJson } from '#/model/extra_json';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { OK, type Size, type Stream } from '#/platform/stream/types';
import type { RoomStreamAgent } from './room_stream_agent';

/** The size of a renderer while the user's camera is off. */
const HIDDEN: Size = { width: 1, height: 1 };
const { player } = streamEngine;

/** The streams of the others on the mic, each played into the window of its seat. */
export class StreamPlaying {
  /** Those that are played, with the state last reported. */
  readonly #states = new Map<string, number | undefined>();

  constructor(readonly agent: RoomStreamAgent) {}

  get room() {
    return this.agent.room;
  }

  /** Plays the stream of a user who has a seat. Runs as a step of the room's queue. */
  async startPlayOnLiveUserStream(user: LiveRoomOnLiveUser) {
    const { streamId } = user;
    const { isKaraoke } = this.room.kind;
    const seat = this.room.onLiveUsersController.getOnLiveItemControllerByStreamId(streamId);
    const isWanted = () =>
      seat?.onLiveUser?.streamId === streamId && this.agent.hasLogonZegoLiveRoom && this.room.isRegistered;
    if (!seat || seat.selfPublish || !isWanted()) return Logger.info(`skip to play stream ${streamId}`);
    this.#stopUnseated();

    const withVideo = user.cameraStatus === 0 || isKaraoke;
    const size = withVideo ? seat.streamWindowSize : HIDDEN;
    let textureId = seat.textureId;
    if (textureId < 0) textureId = await player.createRenderer(streamId, size);
    if (textureId < 0) {
      this.stopPlaying(streamId);
      textureId = await player.createRenderer(streamId, size);
    }
    this.#states.set(streamId, this.#states.get(streamId));
    const isStarted = isWanted() && (await player.start(streamId));
    Logger.info(`start play stream: ${streamId} ${isStarted} with play textureId: ${textureId}`);
    if (!isStarted || !isWanted()) return this.stopPlaying(streamId);

    seat.textureId = textureId;
    seat.update();
    await player.enableVideo(streamId, withVideo);
    if (textureId >= 0) await player.setViewMode(streamId, isKaraoke ? 0 : 1);
  }

  /** Ends streams without a seat: a user who came back with a new stream would be heard twice. */
  #stopUnseated() {
    const { onLiveUsersController: seats } = this.room;
    for (const streamId of [...this.#states.keys()])
      if (!seats.getOnLiveItemControllerByStreamId(streamId)) this.stopPlaying(streamId);
  }

  stopPlayOnLiveUserStream({ streamId }: LiveRoomOnLiveUser) {
    const seat = this.room.onLiveUsersController.getOnLiveItemControllerByStreamId(streamId);
    if (seat?.selfPublish) return;
    if (seat) {
      seat.textureId = -1;
      seat.update();
    }
    this.stopPlaying(streamId);
  }

  stopPlaying(streamId: string) {
    if (!this.#states.has(streamId)) return;
    this.#states.delete(streamId);
    player.destroyRenderer(streamId);
    player.stop(streamId);
    Logger.info(`stop play stream: ${streamId}`);
  }

  // Streams that belong on no seat any more.

  stopPlayingStreamPublishByUser(uid: number) {
    this.#drop(({ userId }) => userId === String(uid));
  }

  handleUserJoinLiveToStopPlaySamePositionStream({ publisher, pos }: LiveRoomOnLiveUser) {
    if (publisher) this.handleUserStartPublishToStopPlaySamePositionStream(publisher, pos);
  }

  handleUserStartPublishToStopPlaySamePositionStream({ id }: UserInfo, position: number | undefined) {
    this.#drop(({ userId, extraInfo }) => userId !== String(id) && decodeExtraJson(extraInfo).pos === position);
  }

  #drop(isOrphan: (stream: Stream) => boolean) {
    for (const stream of [...this.agent.streams.values()].filter(isOrphan)) {
      this.stopPlaying(stream.streamId);
      this.agent.streams.delete(stream.streamId);
    }
  }

  /** The user has turned the camera off: only the sound goes on. */
  async disableOnLiveUserStreamVideo({ streamId }: LiveRoomOnLiveUser) {
    const seat = this.#windowOf(streamId);
    if (!seat) return;
    await player.resizeRenderer(streamId, HIDDEN);
    seat.update();
  }

  async enableOnLiveUserStreamVideo({ streamId }: LiveRoomOnLiveUser) {
    const seat = this.#windowOf(streamId);
    if (!seat) return;
    await player.enableVideo(streamId, true);
    await player.resizeRenderer(streamId, seat.streamWindowSize);
    if (seat.onLiveUser?.streamId !== streamId) return;
    seat.streamTextureCanPaint = true;
    seat.update();
  }

  #windowOf(streamId: string) {
    const seat = this.room.onLiveUsersController.getOnLiveItemControllerByStreamId(streamId);
    return seat && seat.textureId >= 0 ? seat : undefined;
  }

  /** A stream that played and broke off is played again. */
  onZegoPlayStateUpdate(state: number, streamId: string) {
    if (!this.#states.has(streamId)) return;
    const before = this.#states.get(streamId);
    this.#states.set(streamId, state);
    if (before !== OK || state === OK) return;
    Logger.info(`stream: ${streamId} play failed, retry play`);
    const user = this.room.onLiveUsersController.getOnLiveItemControllerByStreamId(streamId)?.onLiveUser;
    if (user) void this.room.stepQueue.add(() => this.startPlayOnLiveUserStream(user));
    const { liveId = '' } = this.room.roomInfo;
    void roomAction.doReportLiveStatusException(StreamFailure.stopped, liveId, { streamIds: [streamId] });
  }

  onZegoVideoSizeChangedTo(streamId: string, width: number, height: number) {
    if (width <= 0 || height <= 0 || !this.#states.has(streamId)) return;
    const seat = this.room.onLiveUsersController.getOnLiveItemControllerByStreamId(streamId);
    if (!seat) return this.stopPlaying(streamId);
    seat.streamTextureCanPaint = true;
    seat.update();
  }

  /** The seat shows the portrait until the picture is back. */
  onPictureLost(streamId: string) {
    const seat = this.#windowOf(streamId);
    if (!seat) return;
    seat.streamTextureCanPaint = false;
    seat.update();
  }

  /** The streaming room is left, which has ended all streams. */
  forget() {
    this.#states.clear();
  }

  /** The room's page closes. */
  clearAllRenderer() {
    for (const streamId of this.agent.streams.keys()) {
      player.destroyRenderer(streamId);
      const seat = this.#windowOf(streamId);
      if (seat && !seat.selfPublish) seat.textureId = -1;
    }
  }
}
