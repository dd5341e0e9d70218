import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { Fetcher } from '#/api/fetcher';
import { maidianApi } from '#/api/maidian';
import { get } from '#/api/request';
import { Logger } from '#/base/logger';
import { int } from '#/base/record';
import { isOn } from '#/control/config/setting';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { Shuzilm } from '#/plugins/shuzilm/shuzilm';
import { getLoadedIndex } from '#/utils/prefs/login';

const KEY = 'login_local_notification_enable';

/** Reminds users once who have left the login and never got to the home page. */
export class LoginNotification {
  static readonly instance = new LoginNotification();

  enabled = false;
  /** In seconds. */
  timeout = 5;
  /** The reminder was sent. */
  isShowLoginNotification = false;
  /** When the reminder comes. Undefined while the app is in the foreground. */
  #due?: number;
  #timer: ReturnType<typeof setTimeout> | undefined;

  async loadConfig() {
    if (getLoadedIndex()) return;
    const told = entriesOf(await ztAction.doGetDynConfigByKey(KEY)).find(({ key }) => key === KEY);
    if (!told) return;
    this.enabled = isOn(told);
    this.timeout = int(0).read(told.timeout ?? this.timeout);
  }

  /** The app goes to the background. */
  sendNotification() {
    if (this.isShowLoginNotification || getLoadedIndex()) return;
    void reportPhone();
    if (!this.enabled) return;
    LocalNotification.sendNotificationWithMain({ title: '完成注册领红包', desc: '1秒脱单成功！', delay: this.timeout });
    this.#due = Date.now() + this.timeout * 1000;
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => this.#hasCome(), this.timeout * 1000);
  }

  /** The app is in the foreground again. */
  cancelNotification() {
    if (!this.#due) return;
    clearTimeout(this.#timer);
    if (Date.now() >= this.#due) void this.#hasCome(); // a phone's timers rest with the app
    this.#due = undefined;
    LocalNotification.cancelAllNotification();
    if (this.isShowLoginNotification) maidianApi.upload('login_local_notification_focus', 'basic');
  }

  /** The phone shows the reminder. */
  async #hasCome() {
    if (this.isShowLoginNotification) return;
    this.isShowLoginNotification = true;
    maidianApi.upload('login_local_notification_trigger', 'basic');
    const { errorCode, errorMsg } = await get('/api/activation/push/record', { smid: Fetcher.smid });
    Logger.info(`sendLocalNotification & sync status: errorCode = ${errorCode}, errorMsg = ${errorMsg}`);
  }
}

/** Tells the statistics whether the phone has a fingerprint id. */
async function reportPhone() {
  const status = await Shuzilm.getStatus().catch((error) => void Logger.error(`shuzilm status failed with ${error}`));
  if (status === undefined) return;
  const { smid } = Fetcher;
  Logger.info(`report s = ${smid}, shuzilm_fetch_status = ${status}`);
  maidianApi.upload('login_send_local_notification', 'basic', { smid, shuzilm_fetch_status: status });
}
