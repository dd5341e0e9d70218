import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { int, type Json, nested, record, text } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { AudioUtil } from '#/utils/audio_util';
import { askedBy } from '#/utils/dialog_util';

/** The intimacy of the two guests, and its goal. */
class LiveRoomSayLoveStateModel extends record({
  intimate: int(0),
  liveid: text(),
  /** 1: the goal is reached. */
  success: int(0),
  total: int(0),
}) {
  get isComplete(): boolean {
    return this.success === 1 || (this.intimate > 0 && this.intimate === this.total);
  }
}

class Told extends record({ type: int(0), data: nested(() => LiveRoomSayLoveStateModel) }) {}

const ALL_DONE = 3;
/** In milliseconds: before the state loads or the film begins, before friends load, and before the film's sound. */
const [MOMENT, FRIENDS, SOUND] = [1000, 500, 500];
const LEVELS = 7;

/**
 * Gifts for the woman on the mic raise the intimacy between her and the man there. When it reaches its goal, the room sees
 * a film, and the two are close friends. It begins anew whenever one of them leaves the mic.
 */
export class LiveRoomSayLoveController extends RoomFeature {
  state?: LiveRoomSayLoveStateModel;
  /** Never falls while the two are there. -1: no activity. */
  intimacyValue = -1;
  activityState: 'none' | 'doing' | 'playDone' | 'done' = 'none';
  /** Lets the effects of gifts go on after the film. */
  #resumeGifts = () => {};

  override readonly reactions: Reactions = {
    [Kind.liveSayLoveTask]: toRoom((_message, extra) => this.handleMsgReceiver(extra)),
  };

  override onInit() {
    if (this.kind.seating !== 'pair') return;
    const listener = {
      onUserJoinLive: () => {
        if (this.#isFull) this.after(MOMENT, () => void this.getActivityModel());
        else this.#clear();
      },
      onUserOffLive: () => this.#clear(),
    };
    this.atClose(this.room.onLiveUsersController.registerOnLiveUserChangedListener(listener));
  }
  override onMessagesMissed() {
    if (this.#isFull) void this.getActivityModel();
  }

  getActivityTurnState(): boolean {
    return DorvZTConfigManager.instance.liveRoomSayLoveDetail?.onoff === 1;
  }
  get isRunning(): boolean {
    return this.activityState !== 'none';
  }

  get host() {
    return this.#userOn(0);
  }
  get woman() {
    return this.#userOn(Gender.female);
  }
  get man() {
    return this.#userOn(Gender.male);
  }
  #userOn(seat: number): UserInfo | undefined {
    return this.room.onLiveUsersController.onLiveItems[seat]?.onLiveUser?.publisher;
  }
  get #isFull(): boolean {
    return this.room.getOnLiveUsersCount() === 3;
  }

  async getActivityModel() {
    const { woman, man } = this;
    if (!this.getActivityTurnState() || !woman || !man) return;
    const answer = await roomAction.getLiveRoomSayLoveState(this.roomInfo.liveId ?? '', man.id, woman.id);
    const state = answer.read((data) => LiveRoomSayLoveStateModel.fromJson(data));
    if (!state) return this.#clear();
    this.#take(state);
    this.#show(state.isComplete ? 'done' : 'doing');
  }

  handleMsgReceiver(extra: Json) {
    if (!this.getActivityTurnState()) return;
    const { type, data: state } = Told.fromJson(extra);
    if (!state) return;
    Logger.info(`say love: ${type}, ${state.intimate} of ${state.total}`);
    const wasComplete = this.state?.isComplete;
    this.#take(state);
    if (!state.isComplete) this.#show('doing');
    else if (!wasComplete) this.after(MOMENT, () => this.#unlock());
    if (type === ALL_DONE && this.#isFull && this.room.role === 'guest') this.after(FRIENDS, () => this.#befriend());
  }

  #take(state: LiveRoomSayLoveStateModel) {
    this.state = state;
    this.intimacyValue = Math.max(this.intimacyValue, state.intimate);
    this.update();
  }
  #show(activity: LiveRoomSayLoveController['activityState']) {
    this.activityState = activity;
    this.update();
  }

  #befriend() {
    const other = isMe(this.woman?.id) ? this.man : this.woman;
    if (other) void this.room.profiles.updateRelationshipWithTargetUser(other.id);
  }

  #clear() {
    this.#resumeGifts();
    this.state = undefined;
    this.intimacyValue = -1;
    this.#show('none');
  }

  /** Plays the film between two gifts: after the effect that plays now, and before the next one. */
  #unlock() {
    const { giftDispatcher: gifts } = this.room.effects;
    const filmIsOver = new Promise<void>((done) => {
      this.#resumeGifts = done;
    });
    gifts.beforeNextDispatch = () => filmIsOver;
    if (gifts.isPlaying) gifts.onCurrentFinished = () => this.#playFilm();
    else this.#playFilm();
  }

  #playFilm() {
    if (!this.state) return this.#resumeGifts(); // one of the two has left
    this.#show('playDone');
    this.after(SOUND, () => AudioUtil.playLiveRoomSayLoveDone());
  }

  /** The film is over. */
  readonly endUnlock = () => {
    this.#resumeGifts();
    this.#show('done');
  };

  /** "36/99". */
  get progress(): [value: number, total: number] {
    const total = this.state?.total ?? 0;
    if (this.activityState === 'done' || this.activityState === 'playDone') return [total, total];
    return [Math.max(0, Math.min(this.intimacyValue, total)), total];
  }

  /** How full the heart is: 0 to 7, and 7 only at the end. */
  get heartLevel(): number {
    if (this.activityState === 'done' || this.activityState === 'playDone') return LEVELS;
    const [value, total] = this.progress;
    const level = total > 0 ? Math.min(LEVELS - 1, Math.trunc((value / total) * LEVELS)) : 0;
    return level || (value > 0 ? 1 : 0);
  }

  get getHeartValuePopTips(): string {
    const { heart_value_detail: told } = DorvZTConfigManager.instance.liveRoomSayLoveDetail ?? {};
    return typeof told === 'string' ? told : EXPLANATION;
  }

  /** Warns of turning the room into a private one. In brackets it follows other words. */
  transPrivateRoomHeartTips({ isNeedEncircle = false } = {}): string {
    if (!this.getActivityTurnState()) return '';
    return isNeedEncircle ? '(转专属房后，现有牵线的亲密值会清空重置哦~）' : '转专属房后，牵线的亲密值会清空重置哦~';
  }

  get place(): Json {
    return {
      female_uid: this.woman?.id,
      male_uid: this.man?.id,
      uid: this.host?.id,
      liveid: this.roomInfo.liveId,
      room_type: this.roomInfo.roomType === 'LIVE' ? 'normal' : 'private',
    };
  }

  get isOneOfThem(): boolean {
    const me = Dadavav.instance.currentLogonUser?.id;
    return !!me && [this.woman?.id, this.man?.id].includes(me);
  }

  /** Opens the gifts: the two give to each other, other women to the man, and everybody else to the woman. */
  readonly sendGift = () => {
    const me = Dadavav.instance.currentLogonUser;
    if (!this.#isFull || !me) return;
    const isForMan = me.id === this.woman?.id || (me.id !== this.host?.id && me.gender === Gender.female);
    this.room.gifts.handleOpenGiftWallToSendGiftToUser(isForMan ? this.man : this.woman);
  };

  async showGuestLiveOffAlertDialog() {
    if (await this.#askToEnd('现在下麦将会结束本次牵线，清空亲密值，确定结束吗')) await this.room.mic.leave();
  }
  async showHostKickGuestOffLiveAlertDialog(user: LiveRoomOnLiveUser) {
    if (await this.mayTakeOff()) await this.room.moderation.kickUserOffLive(user);
  }
  /** Asks the host to confirm, since it ends the activity of the two. */
  async mayTakeOff(): Promise<boolean> {
    return !this.isRunning || !!(await this.#askToEnd('嘉宾下麦将会结束本次牵线，清空亲密值，确定结束吗'));
  }
  #askToEnd(title: string) {
    const question = { title, confirmText: '确认结束', cancelText: '再等等', destructive: true };
    return askedBy(this, () => showConfirmDialog(question));
  }
}

const EXPLANATION =
  '亲密值为男嘉宾对女嘉宾爱意的表达，女嘉宾收到礼物，亲密值则会增加，当亲密值达到对应值后，则会解锁动效，同时男女嘉宾会结成密友关系。';
