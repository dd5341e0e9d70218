import {
  type InsertQueueHandleSetting,
  liveRoomRequestMusicAction,
  SongChange,
} from '#/api/live_room_request_music_action';
import { toastFailure } from '#/api/request';
import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { isMap, type Json } from '#/base/record';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackSongDiangebaoguang, trackSongMoshiguanbi, trackSongMoshikaiqi } from '#/control/track/track_song';
import { untilDone, untilTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { RoomSubscribeAgent, type Told } from '#/features/room/room_subscribe_agent';
import { Dadavav, isMe } from '#/model/dadavav';
import { PublicScreenRankModel } from '#/model/live_room_config';
import { LiveRoomCustomWidgetMsg } from '#/model/live_room_msg';
import {
  LiveRoomChooseSongStatisticsModel,
  LiveRoomInsertInfoModel,
  LiveRoomMusicianSingModel,
  LiveRoomSingerStatusModel,
  type LiveRoomSongModel,
  RequestMusicPersonSingState as SingState,
  SongPayment,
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
/** Shortest time between two loads of the queue, in milliseconds. */
const PACE = 1500;

interface SongNews {
  songStatistics?: LiveRoomChooseSongStatisticsModel;
  insertQueueInfo?: LiveRoomInsertInfoModel;
  guestSingerStatusList?: readonly LiveRoomSingerStatusModel[];
}

/** The song requests ("点歌厅") of a room: on or off, the singers, the queue, and the price of the first place. */
export class LiveRoomRequestMusicController extends RoomFeature {
  /** Whether the host may turn them on, and whether they are on. Undefined until the server has answered. */
  liveMusicPluginSwitch?: boolean;
  liveMusicRequestSwitch?: boolean;
  pluginIntroduction = '';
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
  /** Counts switches on and off, to ignore answers from before the last one. */
  #turns = 0;
  /** Resolves when the singers and the price of the first place are loaded. */
  #learning?: Promise<unknown>;

  readonly #told: Told = {
    105: ({ live_id, send_id, status }) => this.#hearTurned(live_id === this.#liveId && !isMe(send_id), status === ON),
    106: ({ type, song_info }) => type !== undefined && this.#hearSong(type === BEGINS, song_info),
    107: (extra) => this.#hear('songStatistics', LiveRoomChooseSongStatisticsModel.fromJson(extra)),
    108: (extra) => this.liveMusicRequestSwitch && this.#showQueueCard(PublicScreenRankModel.fromJson(extra)),
    109: (extra) => this.#hear('insertQueueInfo', LiveRoomInsertInfoModel.fromJson(extra)),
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
    await this.#learning;
    if (!this.closed && this.liveMusicRequestSwitch) await this.#welcome();
  }

  // On and off.

  async getMusicPluginSwitchStatus() {
    if (this.room.role !== 'host') return;
    const plugins = await untilTold(this, liveRoomRequestMusicAction.getRoomPlugin);
    const plugin = plugins?.find(({ pluginId }) => pluginId === 'song');
    this.liveMusicPluginSwitch = !!plugin;
    this.pluginIntroduction = plugin?.pluginIntroduction ?? '';
    this.update();
  }

  async getCurrentLiveRoomMusicSwitchStatus() {
    const turns = this.#turns;
    const plugin = await untilTold(this, async () =>
      turns === this.#turns ? liveRoomRequestMusicAction.queryRoomPluginStatus(this.#liveId) : '',
    );
    if (plugin === undefined || turns !== this.#turns) return;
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

  /** `isNews`: false if the user turned them on or off himself, which the answer to his request has told. */
  #hearTurned(isNews: boolean, on: boolean) {
    if (isNews) this.#turn(on);
    this.playRequestMusicSVGA = on;
    if (!on) this.records.sing();
    void this.getStatisticsData();
    this.update();
  }

  #turn(on: boolean) {
    const turn = ++this.#turns;
    if (on && !this.liveMusicRequestSwitch) trackSongDiangebaoguang();
    this.liveMusicRequestSwitch = on;
    this.update();
    if (!on) return;
    void this.records.refresh();
    const untilKnown = (ask: () => Promise<unknown>) =>
      untilDone(this, async () => turn !== this.#turns || !!(await ask()));
    void untilKnown(() => this.getStatisticsData());
    this.#learning = Promise.all([
      untilKnown(() => this.getGuestSingerStatus()),
      untilKnown(() => this.queryOrChangeInsertQueueInfo('query')),
    ]);
  }

  /** Pictures that explain the requests, and the first place. Empty if the server has none. */
  async getRequestMusicIntroduceImageUrl(): Promise<string> {
    return (await chooseSongConfig())?.requestMusicRoomIntroduce ?? '';
  }
  async getRequestMusicInsertIntroduceImageUrl(): Promise<string> {
    return (await chooseSongConfig())?.requestMusicRoomInsertIntroduce ?? '';
  }

  // The queue.

  /** The singer's seat, or -1. */
  get singingSelectPosition(): number {
    return this.room.getOnLiveItemControllerByUserId(this.records.singing?.singUid)?.position ?? -1;
  }
  checkCurrentSongIsDoing(record: LiveRoomMusicianSingModel): boolean {
    return this.records.singing?.recordId === record.recordId;
  }

  /** Keeps the queue up to date while a view shows it. Returns a function that ends that. */
  watchQueue(): () => void {
    this.#watchers++;
    void this.records.refresh();
    return () => void this.#watchers--;
  }
  #watchers = 0;
  readonly #lookAgain = this.paced(() => {
    void this.records.refresh();
    return PACE;
  });
  /** No message tells of changes to the queue itself, so any message reloads it. */
  #changed() {
    if (this.#watchers) this.#lookAgain();
    this.update();
  }

  readonly changes = this.own(
    new Act<[SongChange, string, number?]>(
      (change, recordId, score) =>
        liveRoomRequestMusicAction.setStartAndCompleteMusicState(this.#liveId, change, { recordId, score }),
      { to: (_change, recordId) => recordId },
    ),
  );
  /** True if the server has done it, false also while another change of the same song is under way. */
  async setStartAndCompleteMusicState(change: SongChange, recordId = '', score?: number): Promise<boolean> {
    const answer = await this.changes.run(change, recordId, score);
    Logger.info(`setStartAndCompleteMusicState-操作歌曲opType：${change},recordId:${recordId},liveId:${this.#liveId}`);
    if (!answer) return false;
    if (answer.errorCode === 0 && change === SongChange.delete) this.records.drop(recordId);
    await this.records.refresh();
    const isDone = answer.errorCode === 0 || this.#isDone(change, recordId);
    const isPrice = change === SongChange.setScore;
    if (!isDone) toastFailure({ errorMsg: answer.errorMsg || (isPrice ? '插队进度修改失败' : '') });
    return isDone;
  }

  /** A refusal can mean that an earlier request has succeeded, and only its answer was lost. */
  #isDone(change: SongChange, recordId: string): boolean {
    const { rows, singing } = this.records;
    if (change === SongChange.start) return singing?.recordId === recordId;
    return change !== SongChange.setScore && ![singing, ...rows].some((song) => song?.recordId === recordId);
  }

  /** The host adds a song himself. */
  readonly adding = this.own(
    new Act(
      (singUid: number, { song, songId }: LiveRoomSongModel) =>
        liveRoomRequestMusicAction.setStartAndCompleteMusicState(this.#liveId, SongChange.add, {
          songId,
          singUid,
          song,
        }),
      { to: (singUid, { song }) => `${singUid} ${song}` },
    ),
  );

  /** Opens the gifts for the song's singer: they pay for the song. */
  async openSendGift(song: LiveRoomMusicianSingModel) {
    const isHere = here();
    const found = await UserCacheManager.instance.loadUserInfo(song.singUid).catch(() => undefined);
    if (!found) Logger.warning(`openSendGift-送礼获取userinfo失败,ID：${song.singUid}`);
    const singer = found ?? song.tranferUserinfo;
    const options = { songModel: song, hiddenChangeUserBtn: true, canSendMySelf: true };
    if (isHere()) this.room.gifts.handleOpenGiftWallToSendGiftToUser(singer, options);
  }

  /** Opens the gifts for the singer's song that needs the least to come first. */
  async helpToFirst(singer: UserInfo) {
    const isHere = here();
    await this.records.refresh();
    if (!isHere()) return;
    const own = this.records.rows.filter(({ singUid }) => singUid === singer.id);
    const [next] = own.sort((a, b) => (b.songScore ?? 0) - (a.songScore ?? 0));
    if (next) await this.openSendGift(next.paidWith(SongPayment.jump));
    else this.room.gifts.handleOpenGiftWallToSendGiftToUser(singer);
  }

  /** A start without the song's data keeps the known one. */
  #hearSong(begins: boolean, told: unknown) {
    const isNamed = isMap(told) && Object.keys(told).length > 0;
    if (!begins) this.records.sing();
    else if (isNamed) this.records.sing(LiveRoomMusicianSingModel.fromJson(told));
    this.#changed();
    if (begins) this.layers.playStartShowDialog(this.records.singing);
  }

  /** `isNews`: false if the user started the countdown himself. */
  #hearCountdown(isNews: boolean, begins: boolean) {
    if (!begins) this.layers.stopCountdown();
    else if (isNews) this.layers.handleCountdownTime();
  }

  // Messages and answers of the server.

  #hear<K extends keyof SongNews>(what: K, news: SongNews[K]) {
    change(this, () => Object.assign(this, { [what]: news }));
    this.#changed();
  }

  async #learn<K extends keyof SongNews>(what: K, coming: Promise<SongNews[K]>): Promise<SongNews[K]> {
    const told = await learn(this, coming, (told) => told && Object.assign(this, { [what]: told }));
    if (told) this.#changed();
    return told;
  }

  /** How many users have asked for how many songs. */
  getStatisticsData() {
    return this.#learn('songStatistics', liveRoomRequestMusicAction.getStatisticsData(this.#liveId));
  }

  // The price of the first place.

  /** Undefined if it couldn't be loaded or changed: the known one stays. */
  async queryOrChangeInsertQueueInfo(
    setting: InsertQueueHandleSetting,
    prices: { curPrice?: number; lowPrice?: number; mode?: number } = {},
  ): Promise<LiveRoomInsertInfoModel | undefined> {
    if (!this.liveMusicRequestSwitch) return;
    const answer = liveRoomRequestMusicAction.insertQueueSetting(this.#liveId, setting, prices);
    const read = (data: Json) => LiveRoomInsertInfoModel.fromJson(data);
    return this.#learn(
      'insertQueueInfo',
      answer.then((told) => told.read(read)),
    );
  }

  get currentModeName(): string {
    const { modeArray, selectMode } = this.insertQueueInfo ?? {};
    return modeArray?.find((mode) => mode?.id === selectMode)?.name ?? '';
  }

  // The singers.

  getGuestSingerStatus() {
    const singers = liveRoomRequestMusicAction.getSingerStatusInLiveRoom(this.#liveId);
    return this.#learn('guestSingerStatusList', singers);
  }

  /** The singer for whom the most was paid; of equal ones, the last. */
  get currentInsertProgressMaxUser(): LiveRoomSingerStatusModel | undefined {
    const most = Math.max(...this.guestSingerStatusList.map(({ schedule = 0 }) => schedule));
    return this.guestSingerStatusList.findLast(({ schedule = 0 }) => schedule === most);
  }

  getPersonSingStateWithUid(uid: number | undefined): SingState {
    if (!this.liveMusicRequestSwitch || !this.room.checkUserOnLive(uid)) return SingState.PersonRequestMusicSingNone;
    const told = this.guestSingerStatusList.find((singer) => singer.uid === uid);
    return told ? told.state : SingState.PersonRequestMusicSingSing;
  }

  #hearSingers(singers: readonly LiveRoomSingerStatusModel[], hasJumped: boolean) {
    this.#hear('guestSingerStatusList', singers);
    if (hasJumped) void this.#congratulate();
  }
  async #congratulate() {
    const singer = await this.whileOpen(this.#userIn(SingState.PersonRequestMusicSingWaiting));
    if (singer) showToastWidget(`歌手 ${singer.nick} 插队成功`);
  }

  async #userIn(state: SingState): Promise<UserInfo | undefined> {
    const singer = this.guestSingerStatusList.find((each) => each.state === state);
    if (!singer) return;
    const user = await UserCacheManager.instance.loadUserInfo(singer.uid).catch(() => undefined);
    return user ?? this.room.getOnLiveItemControllerByUserId(singer.uid)?.onLiveUser?.publisher;
  }

  // The card among the room's messages.

  /** Shown to a user who enters while song requests are on. */
  async #welcome() {
    const states = [SingState.PersonRequestMusicSingSinging, SingState.PersonRequestMusicSingWaiting];
    const users = await this.whileOpen(Promise.all(states.map((state) => this.#userIn(state))));
    const rankList = users?.map((user) => user ?? new UserInfo());
    if (rankList) this.#showQueueCard(new PublicScreenRankModel({ rankList, rankJumpType: OPENS_SONGS }));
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

/** Loaded once. */
export async function chooseSongConfig() {
  const config = DorvZTConfigManager.instance;
  if (!config.chooseSongConfig) await config.refresh('live_room_choose_song_key');
  return config.chooseSongConfig;
}
