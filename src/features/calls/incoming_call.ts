import { maidianApi } from '#/api/maidian';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { trackCompanyCallPush, trackReceiveCompanyWait } from '#/control/track/track_calls';
import { UserCompanyCallPrivacySettingManager } from '#/control/user/call_privacy_manager';
import { isUserOnLive } from '#/features/room/pre_check';
import { RoomAgent } from '#/features/room/room_agent';
import { CompanyActionOpType as Action } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { TesMarVideoCallWidget } from '#/plugins/tesmar_videocall/tesmar_videocall';
import { fromPageManager } from '#/utils/from_page_manager';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showVideoCallRemind } from './background_calls';
import { CompanyCall, NOT_MET } from './call';
import { doCallAction } from './call_action';
import { showCallBanner } from './call_banner';
import { handleCallConditions } from './call_conditions';
import { countRefusal } from './privacy_guide';
import { CallUtil } from './ringing';

/** Milliseconds until the banner replaces the closed page. */
const GONE = 500;
/** The server's answer to a user who takes a call that is already over. */
const IS_OVER = 1209;
/** Milliseconds after which the ringing ends by itself: without a network the phone doesn't hear that the call is over. */
const LONGEST = 120_000;

/** A call to the user, shown as a page, or as a banner over a room. */
export class IncomingCall extends CompanyCall {
  override readonly isOwn = false;
  readonly answering = this.own(new Act(() => this.#answer()));
  /** For the statistics: 0 on the page, 1 in the banner. */
  #place: 0 | 1 = 0;

  constructor(
    user: UserInfo,
    companyRecordId: string,
    readonly needVoice = true,
  ) {
    super(user);
    this.companyRecordId = companyRecordId;
  }

  override onInit() {
    this.after(LONGEST, () => this.isAnswered || this.finish());
    const { appLifecycleState } = Dadavav.instance;
    if (['resumed', 'inactive'].includes(appLifecycleState)) return this.#ring();
    const forget = this.listen('app_lifecycle_resumed', () => {
      forget();
      LocalNotification.cancelNotificationAbout(this.user.id); // the app shows the call now
      this.#ring();
    });
    this.#remind();
  }

  /** Shows the call while the app is in the background. */
  #remind() {
    const { uid, to_uid } = this.statistics;
    const about = { uid, to_uid, type: RoomAgent.getLatestJoinRoom() ? 1 : 0 };
    this.atClose(TesMarVideoCallWidget.cancelViewCallRemind);
    void showVideoCallRemind({
      user: this.user,
      about,
      rings: () => !this.closed && Dadavav.instance.appLifecycleState !== 'resumed',
      onAnswer: () => {
        if (this.closed) return;
        maidianApi.upload('receive_company_call_accept_window', 'visit', about);
        CallUtil.cancelVibrateAndReleaseAudioInApp();
        void this.answering.run();
      },
      onHangUp: () => {
        if (this.closed) return;
        maidianApi.upload('receive_company_call_window', 'visit', about);
        this.refuse();
      },
    });
  }

  #ring() {
    if (this.needVoice && !this.answering.isUnderWay()) CallUtil.vibrateAndPlayAudioWithLoopInApp();
    const isInRoom = !!RoomAgent.getLatestJoinRoom();
    if (isInRoom) this.#showInBanner();
    else this.#showOnPage();
    const { uid, to_uid } = this.statistics;
    trackCompanyCallPush({ uid, to_uid, type: isInRoom ? 1 : 0, push_type: this.needVoice ? 0 : 1 });
  }

  #showOnPage() {
    this.#place = 0;
    this.showPage();
    trackReceiveCompanyWait(0, { ...this.statistics, type: 0 });
  }

  #showInBanner() {
    this.#place = 1;
    this.show(showCallBanner(this));
    trackReceiveCompanyWait(0, { ...this.statistics, type: 1 });
  }

  protected onAction(action: Action) {
    if (action === Action.CompanyActionCancel) this.finish();
    if (action === Action.CompanyConversationTimeOut) this.finish(this.isAnswered ? NOT_MET : undefined);
  }

  /** From the page to the banner. It goes on ringing. */
  shrink() {
    this.hide();
    this.after(GONE, () => this.#showInBanner());
  }

  /** From the banner to the page, with the caller's chat below it. A room is left for that. */
  async enlarge() {
    this.hide();
    await RoomAgent.getLatestJoinRoom()?.exits.handleAudienceLeaveRoom();
    if (this.closed) return;
    const chat = fromPageManager.findTopRouteByName('/im_screen')?.args as { target_userinfo?: UserInfo } | undefined;
    if (chat?.target_userinfo?.id !== this.user.id) await jumpUtil.jumpToImScreenPage(this.user);
    if (!this.closed) this.#showOnPage();
  }

  refuse() {
    trackReceiveCompanyWait(2, { ...this.statistics, type: this.#place });
    this.giveUp();
    countRefusal();
  }

  /** Outside of rooms, the banner's button opens the page first. */
  async answerInBanner() {
    if (RoomAgent.getLatestJoinRoom()) return void (await this.answering.run());
    this.#trackAnswer();
    await this.enlarge();
  }

  #trackAnswer() {
    trackReceiveCompanyWait(1, { ...this.statistics, type: this.#place });
  }

  async #answer() {
    this.#trackAnswer();
    if (isUserOnLive())
      return void (await showConfirmDialog({
        title: '你当前正在麦上哦，下麦才能视频通话',
        confirmText: '知道了',
        singleButton: true,
      }));
    const handleUnRealNameFunc = this.#place === 1 ? () => void this.enlarge() : undefined;
    if (!(await handleCallConditions(this.user, 1, { handleUnRealNameFunc })) || this.closed) return;
    this.agree(); // the woman's app may open the room before the server's answer is here
    const { errorCode, errorMsg } = await doCallAction('answer', this.parties);
    if (this.closed) return;
    if (errorCode === 0) {
      UserCompanyCallPrivacySettingManager.instance.refusals = 0;
      return void this.meet();
    }
    showToastWidget(errorMsg || '请求失败, 请稍后重试!');
    if (errorCode === IS_OVER) this.finish();
  }

  protected silence() {
    CallUtil.cancelVibrateAndReleaseAudioInApp();
  }
}
