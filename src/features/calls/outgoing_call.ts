/*
 * Runs a call made by the user, from the request to the server until the two meet or the call
 * ends. onInit shows the page and starts #call, whose promise stays in #started; hear waits for
 * it, so onAction sees a message only after the answer was handled. That answer brings the record
 * id and sets #since, the clock for the hint, the longest ringing and the earliest hang-up.
 */
import { text } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackMalePopUpHangupEvent, trackStartCompanyWait } from '#/control/track/track_calls';
import { CompanyActionOpType as Action, type LiveCompanyRoomActionModel } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { askedBy } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { CompanyCall, NOT_MET } from './call';
import { doCallAction } from './call_action';
import { CallUtil } from './ringing';

const SECOND = 1000;
/** Unless the configuration says otherwise: seconds of ringing, and seconds before the caller may hang up. */
const [LONGEST, SHORTEST] = [60, 5];
/** The seconds of the call during which the page says that there is no answer yet. */
const HINT = { from: 30, until: 35 };

/** A call by the user. */
export class OutgoingCall extends CompanyCall {
  override readonly isOwn = true;
  #since = 0;
  /** Done once the server has given the call its id. */
  #started?: Promise<void>;

  override onInit() {
    this.showPage();
    // Not awaited, so the call starts at once. Until the configuration is there, #limit returns
    // the defaults, 60 and 5 seconds.
    if (!DorvZTConfigManager.instance.liveOneCallConfigMap)
      void DorvZTConfigManager.instance.refresh('company_room_config_key');
    // The caller agrees from the start, whereas IncomingCall does so only when the user answers.
    this.agree();
    this.#started = this.#call();
  }

  async #call() {
    const answer = await doCallAction('call', this.parties);
    const { errorCode, errorMsg, isUnknown } = answer;
    this.companyRecordId = answer.readOr('', ({ company_record_id: id }) => text('').read(id ?? ''));
    // The call may have closed during the request. It is cancelled only here, after the id has
    // been stored, and not if it was answered.
    if (this.closed) return this.isAnswered ? undefined : this.tell('cancel');
    if (!this.companyRecordId) {
      if (isUnknown) void doCallAction('cancel', this.parties); // the other's phone may ring
      // An answer with code 0 but without an id ends the call silently; any other failure shows
      // the server's message or the general one.
      return this.finish(errorCode === 0 ? undefined : errorMsg || '请求失败, 请稍后重试!');
    }
    trackStartCompanyWait(0, this.statistics);
    this.#since = Date.now();
    if (this.isAnswered) return;
    CallUtil.playAudioWithLoopInApp();
    this.every(SECOND, () => this.#tick());
  }

  /** Messages about the call can arrive before the server's answer with its id. */
  override async hear(action: LiveCompanyRoomActionModel, senderId: number) {
    await this.#started;
    await super.hear(action, senderId);
  }

  protected onAction(action: Action) {
    if (action === Action.CompanyActionAnswer) return this.meet();
    if (action === Action.CompanyActionRefuse) this.finish();
    if (action === Action.CompanyConversationTimeOut) this.finish(this.isAnswered ? NOT_MET : NOBODY);
    if (action === Action.CompanyConversationReceiverBusy) this.finish('对方在忙，请一会再试吧');
  }

  /**
   * Before the server's answer #since is 0 and `&&` returns that 0, so neither the hint nor the
   * limit applies yet. A start 30,500 ms ago gives 30.
   */
  get elapsedSeconds() {
    return this.#since && Math.floor((Date.now() - this.#since) / SECOND);
  }
  get noAnswerHintVisible() {
    return !this.isAnswered && this.elapsedSeconds >= HINT.from && this.elapsedSeconds < HINT.until;
  }

  #tick() {
    if (this.isAnswered) return;
    // With the default of 60 the tick at second 60 gives up. Earlier ticks redraw the page,
    // because elapsedSeconds changes without telling anyone.
    if (this.elapsedSeconds >= this.#limit('call_max_time', LONGEST)) return this.giveUp(NOBODY);
    this.update();
  }

  #limit(key: string, orElse: number) {
    // A missing key falls back through `??`, and a value that isn't a finite number through the
    // check below: '45' gives 45, 'abc' gives NaN and so `orElse`.
    const seconds = Number(DorvZTConfigManager.instance.liveOneCallConfigMap?.[key] ?? orElse);
    return Number.isFinite(seconds) ? seconds : orElse;
  }

  /** Asks for confirmation, and only after a minimum time. */
  askToHangUp() {
    trackStartCompanyWait(1, this.statistics);
    const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
    const shortest = this.#limit(isWoman ? 'female_min_hang_duration' : 'male_min_hang_duration', SHORTEST);
    // The time is checked on confirmation, not when the question opens. With a minimum of 5, a
    // user who asks at second 3 and confirms at second 6 does hang up.
    const hangUp = () => {
      if (this.elapsedSeconds < shortest) return showToastWidget(`呼叫${shortest}秒后才能挂断哦`);
      trackMalePopUpHangupEvent(1, this.statistics);
      this.giveUp();
    };
    const content = `${isWoman ? '他' : '她'}正在赶来的路上，再等等呗～`;
    const buttons = { cancelText: '再等等', confirmText: '挂断', destructive: true, onConfirm: hangUp };
    const ask = () => showConfirmDialog({ title: '提示', content, ...buttons });
    void askedBy(this, ask).then((answer) => {
      // Compares with false itself, so that a question which ends without a choice isn't tracked
      // as a decision to wait.
      if (answer === false) trackMalePopUpHangupEvent(0, this.statistics);
    });
  }

  protected silence() {
    CallUtil.releaseAudioWithLoopInApp();
  }
}

const NOBODY = '对方暂未接通，留言稍后呼叫吧';
