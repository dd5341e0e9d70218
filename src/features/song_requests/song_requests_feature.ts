import {
  type InsertQueueHandleSetting,
  liveRoomRequestMusicAction,
  SongChange,
} from '#/api/live_room_request_music_action';
import { toastFailure } from '#/api/request';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { isMap } from '#/base/record';
import { Act } from '#/control/act';
import { trackSongDiangebaoguang, trackSongMoshiguanbi, trackSongMoshikaiqi } from '#/control/track/track_song';
import { untilTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { type ReactionsByCode, RoomSubscribeAgent } from '#/features/room/room_subscribe_agent';
import { Dadavav, isMe } from '#/model/dadavav';
import { PublicScreenRankModel } from '#/model/live_room_config';
import { LiveRoomCustomWidgetMsg } from '#/model/live_room_msg';
import {
  LiveRoomChooseSongStatisticsModel,
  LiveRoomInsertInfoModel,
  LiveRoomMusicianSingModel,
  LiveRoomSingerStatusModel,
  RequestMusicPersonSingState as SingState,
} from '#/model/song_request';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { SongLayers } from './song_layers';
import { SongRecords } from './song_records';

const ON = 1;
const BEGINS = 1;
const HAS_JUMPED = 1;
const OPENS_SONGS = 0;

type SongNews = Pick<LiveRoomRequestMusicController, 'songStatistics' | 'insertQueueInfo' | 'guestSingerStatusList'>;

/** The song requests ("点歌厅") of a room: on or off, the singers, the queue, and the price of the first place. */
export class LiveRoomRequestMusicController extends RoomFeature {
  /** Whether the host may turn them on, and whether they are on. Undefined until the server has answered. */
  liveMusicPluginSwitch?: boolean;
  liveMusicRequestSwitch?: boolean;
  readonly records = this.own(new SongRecords(this.room));
  readonly layers = this.own(new SongLayers(this.room));
  /** Singers on the mic, as the server told them last. */
  guestSingerStatusList: readonly LiveRoomSingerStatusModel[] = [];
  insertQueueInfo?: LiveRoomInsertInfoModel;
  songStatistics?: LiveRoomChooseSongStatisticsModel;
  /** The user has just asked for a song: points to the queue. */
  showChooseSongTip = false;
  /** Song requests were just turned on: plays an animation. */
  playRequestMusicSVGA = false;
  /** The host opened the room for song requests. */
  musicRoomComeFromOpenRoomPage = false;
  /** Resolves once the singers and the price of the first place are loaded. */
  #loading?: Promise<unknown>;

  /** What the server tells the whole room, by its number. */
  readonly #told: ReactionsByCode = {
    105: ({ live_id, send_id, status }) => this.#hearTurned(live_id === this.#liveId && !isMe(send_id), status === ON),
    106: ({ type, song_info }) => type !== undefined && this.#hearSong(type === BEGINS, song_info),
    107: (extra) => this.#set({ songStatistics: LiveRoomChooseSongStatisticsModel.fromJson(extra) }),
    108: (extra) => this.liveMusicRequestSwitch && this.#showQueueCard(PublicScreenRankModel.fromJson(extra)),
    109: (extra) => this.#set({ insertQueueInfo: LiveRoomInsertInfoModel.fromJson(extra) }),
    110: ({ users, pos }) => users && this.#hearSingers(readEach(users, LiveRoomSingerStatusModel), pos === HAS_JUMPED),
    111: ({ live_id, send_id, type }) =>
      this.#hearCountdown(live_id === this.#liveId && !isMe(send_id), type === BEGINS),
  };

  get #liveId() {
    return this.roomInfo.liveId ?? '';
  }

  override onEntered() {
    this.atClose(RoomSubscribeAgent.subscribe(this.roomInfo.roomId ?? '', this.#told));
    this.after(AFTER_PICTURES, () => void this.#begin());
  }
  override onMessagesMissed() {
    return this.getCurrentLiveRoomMusicSwitchStatus();
  }
  /**
   * The server sums up the songs' income when they are turned off. An owner who isn't on the mic leaves that to the host.
   */
  override onLeaving() {
    const { isOwner, role } = this.room;
    if (isOwner && role === 'host' && this.liveMusicRequestSwitch) void this.setRoomMusicSwitchStatus();
  }
  override onSeatTaken() {
    this.update();
  }
  override onSeatLeft() {
    this.update();
  }

  async #begin() {
    void this.getMusicPluginSwitchStatus();
    await this.getCurrentLiveRoomMusicSwitchStatus();
    if (this.closed || !this.liveMusicRequestSwitch) return;
    this.playRequestMusicSVGA ||= this.musicRoomComeFromOpenRoomPage;
    this.musicRoomComeFromOpenRoomPage = false;
    this.update();
    await this.#loading;
    await this.#welcome();
  }

  // On and off.

  async getMusicPluginSwitchStatus() {
    if (this.room.role !== 'host') return;
    const plugins = await untilTold(this, liveRoomRequestMusicAction.getRoomPlugin);
    this.liveMusicPluginSwitch = !!plugins?.some(({ pluginId }) => pluginId === 'song');
    this.update();
  }

  async getCurrentLiveRoomMusicSwitchStatus() {
    const plugin = await untilTold(this, () => liveRoomRequestMusicAction.queryRoomPluginStatus(this.#liveId));
    if (plugin === undefined) return;
    Logger.info(`getCurrentLiveRoomMusicSwitchStatus-获取当前直播间的点歌模式是否打开：${plugin}`);
    this.#turn(plugin === 'song');
  }

  readonly #switching = this.own(
    new Act(async (on: boolean) => {
      (on ? trackSongMoshikaiqi : trackSongMoshiguanbi)();
      if (await liveRoomRequestMusicAction.startOrCloseRoomPlugin(this.#liveId, on ? 1 : 2)) this.#turn(on);
    }),
  );
  setRoomMusicSwitchStatus = () => this.#switching.run(!this.liveMusicRequestSwitch);

  /** `isNews`: false if the user has turned them on or off, which the answer to that request has told. */
  #hearTurned(isNews: boolean, on: boolean) {
    if (isNews) this.#turn(on);
    this.playRequestMusicSVGA = on;
    if (!on) this.records.sing();
    this.update();
  }

  #turn(on: boolean) {
    if (on && !this.liveMusicRequestSwitch) trackSongDiangebaoguang();
    this.liveMusicRequestSwitch = on;
    this.update();
    if (!on) return;
    void this.records.refresh();
    void this.getStatisticsData();
    this.#loading = Promise.all([this.getGuestSingerStatus(), this.queryOrChangeInsertQueueInfo('query')]);
  }

  // The queue.

  /** The singer's seat, or -1. */
  get singingSelectPosition(): number {
    return this.room.getOnLiveItemControllerByUserId(this.records.singing?.singUid)?.position ?? -1;
  }
  checkCurrentSongIsDoing(record: LiveRoomMusicianSingModel): boolean {
    return this.records.singing?.recordId === record.recordId;
  }

  readonly changes = this.own(
    new Act<[SongChange, string, number?]>(
      (change, recordId, score) =>
        liveRoomRequestMusicAction.setStartAndCompleteMusicState(this.#liveId, change, { recordId, score }),
      { to: (_change, recordId) => recordId },
    ),
  );
  /** True if the server has done it. A refusal is told to the user. */
  async setStartAndCompleteMusicState(change: SongChange, recordId = '', score?: number): Promise<boolean> {
    const answer = await this.changes.run(change, recordId, score);
    Logger.info(`setStartAndCompleteMusicState-操作歌曲opType：${change},recordId:${recordId},liveId:${this.#liveId}`);
    if (!answer) return false;
    const isDone = answer.errorCode === 0;
    if (isDone) await this.records.refresh();
    else toastFailure(change === SongChange.setScore ? { errorMsg: '插队进度修改失败' } : answer);
    return isDone;
  }

  /** Opens the gifts for the song's singer: they pay for the song. */
  async openSendGift(song: LiveRoomMusicianSingModel) {
    const isHere = here();
    const singer = await UserCacheManager.instance.loadUserInfo(song.singUid);
    if (!singer) Logger.warning(`openSendGift-送礼获取userinfo失败,ID：${song.singUid}`);
    const options = { songModel: song, hiddenChangeUserBtn: true, canSendMySelf: true };
    if (isHere()) this.room.gifts.handleOpenGiftWallToSendGiftToUser(singer ?? song.tranferUserinfo, options);
  }

  /** A start without the song's data keeps the known one. */
  #hearSong(begins: boolean, told: unknown) {
    const isNamed = isMap(told) && Object.keys(told).length > 0;
    if (!begins) this.records.sing();
    else if (isNamed) this.records.sing(LiveRoomMusicianSingModel.fromJson(told));
    this.update();
    if (begins) this.layers.playStartShowDialog(this.records.singing);
  }

  /** `isNews`: false if the user has started the countdown, which runs already. */
  #hearCountdown(isNews: boolean, begins: boolean) {
    if (!begins) this.layers.stopCountdown();
    else if (isNews) this.layers.handleCountdownTime();
  }

  /** How many users have asked for how many songs. */
  async getStatisticsData() {
    this.#set({ songStatistics: await liveRoomRequestMusicAction.getStatisticsData(this.#liveId) });
  }

  #set(news: Partial<SongNews>) {
    Object.assign(this, news);
    this.update();
  }

  // The price of the first place.

  /** Undefined if it couldn't be loaded or changed: the known one stays. */
  async queryOrChangeInsertQueueInfo(
    setting: InsertQueueHandleSetting,
    prices: { curPrice?: number; lowPrice?: number; mode?: number } = {},
  ): Promise<LiveRoomInsertInfoModel | undefined> {
    if (!this.liveMusicRequestSwitch) return;
    const answer = await liveRoomRequestMusicAction.insertQueueSetting(this.#liveId, setting, prices);
    const insertQueueInfo = answer.read((data) => LiveRoomInsertInfoModel.fromJson(data));
    if (insertQueueInfo) this.#set({ insertQueueInfo });
    return insertQueueInfo;
  }

  get currentModeName(): string {
    const { modeArray, selectMode } = this.insertQueueInfo ?? {};
    return modeArray?.find((mode) => mode?.id === selectMode)?.name ?? '';
  }

  // The singers.

  async getGuestSingerStatus() {
    const guestSingerStatusList = await liveRoomRequestMusicAction.getSingerStatusInLiveRoom(this.#liveId);
    if (guestSingerStatusList) this.#set({ guestSingerStatusList });
  }

  /** The singer with the highest `schedule`; of equal ones, the last. */
  get currentInsertProgressMaxUser(): LiveRoomSingerStatusModel | undefined {
    const most = Math.max(...this.guestSingerStatusList.map(({ schedule = 0 }) => schedule));
    return this.guestSingerStatusList.findLast(({ schedule = 0 }) => schedule === most);
  }

  getPersonSingStateWithUid(uid: number | undefined): SingState {
    if (!this.liveMusicRequestSwitch || !this.room.checkUserOnLive(uid)) return SingState.PersonRequestMusicSingNone;
    const told = this.guestSingerStatusList.find((singer) => singer.uid === uid);
    return told ? told.state : SingState.PersonRequestMusicSingSing;
  }

  #hearSingers(guestSingerStatusList: readonly LiveRoomSingerStatusModel[], hasJumped: boolean) {
    this.#set({ guestSingerStatusList });
    if (hasJumped) void this.#congratulate();
  }
  async #congratulate() {
    const singer = await this.whileOpen(this.#userIn(SingState.PersonRequestMusicSingWaiting));
    if (singer) showToastWidget(`歌手 ${singer.nick} 插队成功`);
  }

  async #userIn(state: SingState): Promise<UserInfo | undefined> {
    const singer = this.guestSingerStatusList.find((each) => each.state === state);
    return singer && UserCacheManager.instance.loadUserInfo(singer.uid);
  }

  // The card among the room's messages.

  /** Shown to a user who enters while song requests are on. */
  async #welcome() {
    const singing = await this.#userIn(SingState.PersonRequestMusicSingSinging);
    const next = await this.#userIn(SingState.PersonRequestMusicSingWaiting);
    const rankList = [singing ?? new UserInfo(), next ?? new UserInfo()];
    if (!this.closed) this.#showQueueCard(new PublicScreenRankModel({ rankList, rankJumpType: OPENS_SONGS }));
  }

  #showQueueCard(rank: PublicScreenRankModel) {
    const { currentModeName: mode, insertQueueInfo } = this;
    const fromUser = Dadavav.instance.currentLogonUser;
    const time = Dadavav.instance.getServerTimestampInMilliseconds();
    this.room.messageAgent.dispatchReceivedLiveRoomMsg(
      new LiveRoomCustomWidgetMsg({ fromUser, time, rank, price: insertQueueInfo?.curPrice, mode }),
    );
  }
}
