import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { int, type Json, nested, record, text } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { untilAnswered } from '#/control/until_told';
import { type Reactions, toRoom } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { AudioUtil } from '#/utils/audio_util';
import { askedBy } from '#/utils/dialog_util';

/** How far the two guests have come. */
class LiveRoomSayLoveStateModel extends record({
  intimate: int(0),
  liveid: text(),
  /** 1: they are there. */
  success: int(0),
  total: int(0),
}) {
  get isComplete(): boolean {
    return this.success === 1 || (this.intimate > 0 && this.intimate === this.total);
  }
}

class Told extends record({ type: int(0), data: nested(() => LiveRoomSayLoveStateModel) }) {}

const ALL_DONE = 3;
/** In milliseconds: a moment for the gift, for the server and for the first picture; and longer than the film lasts. */
const [GIFT, SERVER, PICTURE, FILM] = [1000, 500, 500, 8000];
const LEVELS = 7;

/**
 * Gifts for the woman on the mic bring her and the man closer. When they have come close enough, the room sees it, and
 * they are friends. It begins anew whenever one of them leaves.
 */
export class LiveRoomSayLoveController extends RoomFeature {
  state?: LiveRoomSayLoveStateModel;
  /** Only grows while the two are there; -1 while no activity runs. */
  intimacyValue = -1;
  activityState: 'none' | 'doing' | 'playDone' | 'done' = 'none';
  /** The goal is reached, whatever late messages say. */
  #isComplete = false;
  /** Timers and questions that end when one of the two leaves. */
  #steps: (() => void)[] = [];
  #release = () => {};

  override readonly reactions: Reactions = {
    [Kind.liveSayLoveTask]: toRoom((_message, extra) => this.handleMsgReceiver(extra)),
  };

  override onInit() {
    if (this.kind.seating !== 'pair') return;
    const listener = { onUserJoinLive: () => this.#look(), onUserOffLive: () => this.#clear() };
    this.atClose(this.room.onLiveUsersController.registerOnLiveUserChangedListener(listener));
    this.listen('update_user_select_info', () => this.#look()); // the configuration may arrive after entering
  }
  override onMessagesMissed() {
    if (this.#isFull) void this.getActivityModel();
  }
  override onClose() {
    this.#clear();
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

  // What the server tells.

  /** Asks for the two who are there. Where one of them has only lost his connection for a moment, all goes on. */
  #look() {
    if (this.#isFull) this.#later(GIFT, () => void this.getActivityModel());
    else this.#clear();
  }

  async getActivityModel() {
    const { woman, man } = this;
    if (!this.getActivityTurnState() || !woman || !man) return;
    const { liveId = '' } = this.roomInfo;
    const answer = await untilAnswered(this, () => roomAction.getLiveRoomSayLoveState(liveId, man.id, woman.id));
    const isSamePair = woman.id === this.woman?.id && man.id === this.man?.id && liveId === this.roomInfo.liveId;
    if (!answer || !isSamePair || this.#isComplete) return;
    const state = answer.read((data) => LiveRoomSayLoveStateModel.fromJson(data));
    if (!state) return this.#clear();
    this.#take(state);
    this.#show(this.#isComplete ? 'done' : 'doing');
  }

  handleMsgReceiver(extra: Json) {
    if (!this.getActivityTurnState() || !this.woman || !this.man) return;
    const { type, data: state } = Told.fromJson(extra);
    if (!state) return;
    Logger.info(`say love: ${type}, ${state.intimate} of ${state.total}`);
    if (!this.#isComplete) {
      this.#take(state);
      if (this.#isComplete) this.#later(GIFT, () => this.#unlock());
      else this.#show('doing');
    }
    if (type === ALL_DONE && this.#isFull && this.room.role === 'guest') this.#later(SERVER, () => this.#befriend());
  }

  #take(state: LiveRoomSayLoveStateModel) {
    this.state = state;
    this.#isComplete = state.isComplete;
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

  /** One of the two has left: cancels everything that was planned for them. */
  #clear() {
    for (const callOff of this.#steps.splice(0)) callOff();
    this.#release();
    this.state = undefined;
    this.#isComplete = false;
    this.intimacyValue = -1;
    this.#show('none');
  }
  #later(ms: number, step: () => void) {
    this.#steps.push(this.after(ms, step));
  }

  // The film for the end. It and what gifts show over the screen wait for each other.

  #unlock() {
    const { giftDispatcher: gifts } = this.room.effects;
    const over = new Promise<void>((done) => {
      this.#release = () => {
        if (gifts.beforeNextDispatch === wait) gifts.beforeNextDispatch = undefined;
        if (gifts.onCurrentFinished === play) gifts.onCurrentFinished = undefined;
        done();
      };
    });
    const wait = () => over;
    const play = () => {
      this.#show('playDone');
      this.#later(PICTURE, () => AudioUtil.playLiveRoomSayLoveDone());
      this.#later(FILM, this.endUnlock);
    };
    gifts.beforeNextDispatch = wait;
    if (gifts.isPlaying) gifts.onCurrentFinished = play;
    else play();
  }

  /** The film is over, or can't be shown. */
  readonly endUnlock = () => {
    if (this.activityState !== 'playDone') return;
    this.#release();
    this.#show('done');
  };

  // What is shown.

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

  // What one can do about it.

  get isOneOfThem(): boolean {
    const me = Dadavav.instance.currentLogonUser?.id;
    return !!me && [this.woman?.id, this.man?.id].includes(me);
  }

  /** The two give each other something, and others the one whom they could like. */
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
  /** The question closes if the activity ends by itself. */
  #askToEnd(title: string) {
    const question = { title, confirmText: '确认结束', cancelText: '再等等', destructive: true };
    return askedBy(
      this,
      () => showConfirmDialog(question),
      (close) => {
        this.#steps.push(close);
        return close;
      },
    );
  }
}

const EXPLANATION =
  '亲密值为男嘉宾对女嘉宾爱意的表达，女嘉宾收到礼物，亲密值则会增加，当亲密值达到对应值后，则会解锁动效，同时男女嘉宾会结成密友关系。';
