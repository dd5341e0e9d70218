import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { isMap, type Json, mapsIn } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { GiftResourcePreDownloadManager } from '#/control/resources/gift_pre_download';
import { untilAnswered } from '#/control/until_told';
import { EffectType, type QueueGiftModel } from '#/features/gifts/gift_dispatcher';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { userOf } from '#/features/room/rows';
import { roomViews } from '#/features/room/shown_later';
import { AngelRoomRankListModel } from '#/model/angel_rank';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import type { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { attempt } from '#/utils/attempt';
import { askedBy } from '#/utils/dialog_util';
import { readEach } from '#/utils/read_each';
import { AngelClock } from './angel_clock';

enum AngelStatus {
  notStarted,
  playing,
  finished,
}

/** What the owner can do: `unable…` shows a pale button that says what is missing, `finished` shows none. */
type AngelOperationBtnType = 'unableOpen' | 'waitingOpen' | 'unableFinish' | 'waitingFinish' | 'finished';

/** Users on the mic, including the host. */
const LEAST_PLAYERS = 5;

/**
 * The game of an angel room. While it runs, the guests on the mic collect gifts; with enough diamonds a guest becomes an
 * angel, then an angel of a higher level. The server keeps the score, and its messages begin and end the game.
 */
export class LiveRoomAngelController extends RoomFeature {
  readonly clock = this.own(new AngelClock());
  /** The guests by the diamonds they have received, most first. */
  angelRankList: readonly AngelRoomRankListModel[] = [];
  /** The film that plays for an angel, while portraits belong over it. */
  angelAvatarQueueGiftModel?: QueueGiftModel;
  #status = AngelStatus.notStarted;

  override readonly reactions: Reactions = {
    [Kind.openAngelRoom]: toRoom((_message, extra) => this.onOpenAngelRoom(extra)),
    [Kind.finishAngelRoom]: toRoom((_message, { angel_list }) => this.onFinishAngelRoom(angel_list)),
    [Kind.receiveGiftRankStatusChanged]: toRoom((_message, { rank_list }) => this.#rank(rank_list)),
  };

  override onEntered() {
    this.atClose(
      this.room.effects.giftDispatcher.registerGiftModelReceiver(EffectType.angel, (item) => this.#honour(item)),
    );
    void this.#load();
    this.after(AFTER_PICTURES, () => void this.#loadLooks());
  }

  override onMessagesMissed() {
    void this.#load();
  }
  override onSeatTaken() {
    this.update();
  }
  override onSeatLeft() {
    this.update();
  }

  get isPlaying(): boolean {
    return this.#status === AngelStatus.playing;
  }
  get operation(): AngelOperationBtnType {
    if (this.#status === AngelStatus.finished) return 'finished';
    if (this.isPlaying) return this.angelRankList[0]?.isAngel === 1 ? 'waitingFinish' : 'unableFinish';
    return this.room.getOnLiveUsersCount() < LEAST_PLAYERS ? 'unableOpen' : 'waitingOpen';
  }

  /** Whether the user has the button that opens and finishes the game. */
  get isOperated(): boolean {
    return this.room.isOwner && this.#status !== AngelStatus.finished;
  }

  /** The guest who leads a game that runs. */
  get leader(): AngelRoomRankListModel | undefined {
    return this.isPlaying ? this.angelRankList[0] : undefined;
  }

  /** The marks on a user's window. */
  markOf(uid: number | undefined): { leads: boolean; level: number } {
    const entry = this.isPlaying ? this.angelRankList.find((each) => each.uid === uid) : undefined;
    return {
      leads: !!entry && entry === this.leader && entry.receivedDiamond > 0,
      level: entry?.isAngel === 1 ? entry.currentLevel : 0,
    };
  }

  // Begin and end.

  readonly start = this.own(new Act(() => roomAction.doStartAngelRoom(this.roomInfo.liveId ?? '', this.#streams)));
  readonly #finish = this.own(new Act(() => roomAction.doFinishAngelRoom(this.roomInfo.liveId ?? '', this.#streams)));

  /** Ends the game: the guests on the mic become its angels. */
  async finishAngelRoom() {
    const title = '麦上嘉宾只能留有备选天使，其他人均需抱下麦，才能选出天使哦~';
    const question = { title, confirmText: '确认', cancelText: '取消' };
    if (!(await askedBy(this, () => showConfirmDialog(question)))) return;
    const answer = await this.#finish.run();
    if (answer && answer.errorCode !== 0) toastFailure(answer);
    maidianApi.upload('angel_v2_8', 'click');
  }

  get #streams(): string[] {
    return this.room.getOnLiveUsers().flatMap(({ streamId }) => streamId || []);
  }

  async onOpenAngelRoom({ start_time, count_down_number }: Json) {
    await attempt('the game of angels begins', () => roomViews.showRoomTurns('天使场正在开启'));
    if (this.closed) return;
    this.#play(Number(start_time ?? 0), Number(count_down_number ?? 0));
    await this.#load();
  }

  #play(start: number, length: number) {
    this.#status = AngelStatus.playing;
    this.angelRankList = [];
    this.room.liveRanks.beginAnew();
    this.clock.run(start, length);
    this.update();
    maidianApi.upload('angel_v2_4', 'click');
  }

  async onFinishAngelRoom(angels: unknown) {
    this.#end();
    for (const { user_id, user_angel_level: level = 1, guard_info: guard } of mapsIn(angels)) {
      const angel = this.room.checkUserOnLive(Number(user_id))?.publisher;
      const guardId = isMap(guard) ? Number(guard.user_id) : 0;
      if (!angel) continue;
      this.#announce(angel, level === 1 ? 'v1' : 'v2', guardId > 0 ? await userOf(guardId) : undefined);
    }
  }

  #end() {
    this.#status = AngelStatus.finished;
    this.clock.run(0, 0);
    this.update();
  }

  /** Loads the state of the game, after entering or a lost connection. */
  async #load() {
    const answer = await untilAnswered(this, () => roomAction.doGetAngelInfo(this.roomInfo.liveId ?? ''));
    answer?.read(({ start_time, count_down_number, receive_rank_list, owner }) => {
      const [start, length] = [Number(start_time ?? 0), Number(count_down_number ?? 0)];
      const isRunning = start > 0 && Dadavav.instance.getServerTimestampInSeconds() < start + length;
      if (isRunning && !this.isPlaying) this.#play(start, length);
      if (!isRunning && (start > 0 || this.isPlaying)) this.#end();
      this.room.liveRanks.handleReceiveGiftRankStatusChangedData({ rank_list: receive_rank_list, owner });
      this.#rank(receive_rank_list ?? []);
    });
  }

  #rank(ranks: unknown) {
    if (Array.isArray(ranks)) this.angelRankList = readEach(ranks, AngelRoomRankListModel);
    this.update();
  }

  // Honours.

  /** The pictures of the levels, and the films that play for angels. */
  async #loadLooks() {
    const looks = DorvZTConfigManager.instance;
    if (!looks.angelRoomOptimizeConfigMap) await looks.refresh('angel_room_optimize_config_key');
    if (!Object.keys(looks.angelRoomEffectResMap).length) await looks.refresh('angel_room_enhance_effect');
    for (const gift of Object.values(looks.angelRoomEffectResMap)) {
      if (this.closed) return;
      await GiftResourcePreDownloadManager.preDownload(gift);
    }
  }

  #announce(angel: UserInfo, level: 'v1' | 'v2', guard: UserInfo | undefined) {
    const films = DorvZTConfigManager.instance.angelRoomEffectResMap;
    const giftData = films[`${level}_${guard ? 'double' : 'single'}`];
    if (!giftData) return;
    const [senderAvatar, receiverAvatar] = [guard?.portrait, angel.portrait];
    this.room.effects.giftDispatcher.enqueue({ type: EffectType.angel, giftData, senderAvatar, receiverAvatar });
  }

  async #honour(item: QueueGiftModel) {
    const gift = item.giftData as GiftModel;
    await GiftResourcePreDownloadManager.whenPreDownloaded(gift);
    const { media } = streamEngine;
    if (gift.giftSoundPath) {
      media.setVolume(100);
      void media.play(gift.giftSoundPath);
    }
    this.#showFaces(gift.shouldPlay3DAnimation ? item : undefined);
    await this.room.effects.play(item);
    this.#showFaces(undefined);
    if (gift.giftSoundPath) await media.stop();
  }

  #showFaces(item: QueueGiftModel | undefined) {
    this.angelAvatarQueueGiftModel = item;
    this.update();
  }
}
