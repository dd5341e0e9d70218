import type { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { isOffline } from '#/platform/device/is_offline';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    /** A region was chosen for a phone number: its calling code, without "+". */
    'change-phone-code': string;
  }
}

export const CODE_LENGTH = 4;
const CHINA = '86';
/** Seconds until another code may be asked for. */
const PAUSE = 59;

const SPENT = [2001, 2024];

/** Only another code is of use now. So it may be where no answer came. */
export const isCodeSpent = ({ errorCode, isUnknown }: ApiResponse) => isUnknown || SPENT.includes(errorCode);

/** A phone number, and the code that the house sends to it. */
export abstract class SentCodeState extends Controller {
  phone = '';
  regionCode = CHINA;
  code = '';
  /** Of the last code that was sent to this number. It stays good where no other follows: messages may come late. */
  #requestId = '';
  #asking = Promise.resolve();
  /** The code that was asked for last is on its way. */
  protected isSent = false;
  #isLengthWrong = false;
  /** The last request for a code. The answers to earlier ones no longer count. */
  #asked: { number: string } | undefined;
  #pause = 0;
  #endCountdown = () => {};

  override onInit() {
    this.listen('change-phone-code', (code) => {
      this.regionCode = code;
      this.update();
    });
  }

  get needsEleven() {
    return this.#isLengthWrong && this.regionCode === CHINA;
  }
  /** Until another code may be asked for; undefined when it may, as for a number that has got none. */
  get secondsLeft(): number | undefined {
    return (this.#asked?.number === this.number && this.#pause) || undefined;
  }
  get retryText() {
    return this.secondsLeft ? `重新获取(${this.secondsLeft})` : '重新获取';
  }

  typePhone(text: string) {
    this.phone = text.replace(/\D/g, '');
    this.#isLengthWrong = this.phone.length !== 11;
    this.update();
  }

  protected get number() {
    return `+${this.regionCode} ${this.phone}`;
  }

  protected problem(): string {
    if (!this.phone) return '请输入手机号码';
    const isPhone = this.regionCode !== CHINA || /^1\d{10}$/.test(this.phone);
    return isPhone ? '' : '请输入正确格式的手机号';
  }

  /** The server has answered a request for a code. */
  protected answered(_: ApiResponse) {}

  protected askForCode(): Promise<void> {
    this.#asking = this.#ask();
    return this.#asking;
  }

  /** Goes with the code that was typed: on a weak signal its message is here before the server's answer. */
  protected async requestId(): Promise<string> {
    await ShowProgressHud.during(this.#asking);
    return this.#requestId;
  }

  async #ask() {
    const { phone, regionCode, number } = this;
    if (this.#asked?.number !== number) this.#requestId = '';
    const asked = { number };
    this.#asked = asked;
    this.isSent = false;
    this.#endCountdown();
    this.#wait(PAUSE);
    const answer = (await isOffline()) ? undefined : await loginAction.doGetPhoneCode(phone, regionCode);
    if (this.closed || this.#asked !== asked) return;
    if (!answer) return this.#refuse('网络连接异常');

    const { errorCode, errorMsg } = answer;
    this.answered(answer);
    Logger.info(`doGetPhoneCode: ${errorCode} : ${errorMsg}`);
    if (errorCode < 0) return this.#refuse();
    const id = answer.readOr('', (data) => String(data.request_id ?? ''));
    if (!id) return this.#refuse(errorMsg || '验证码不可用，请重新获取验证码');
    this.#requestId = id;
    this.isSent = true;
    this.#endCountdown();
    const end = Date.now() + PAUSE * 1000; // timers rest while he reads the message
    this.#endCountdown = this.every(1000, () => this.#wait(Math.max(0, Math.round((end - Date.now()) / 1000))));
    this.update();
  }

  /** Another code may be asked for at once. */
  protected endPause() {
    this.#wait(0);
  }

  /** Without a reason, no answer came. */
  #refuse(why?: string) {
    this.#wait(0);
    why ? showToastWidget(why) : toastNoAnswer();
  }

  #wait(seconds: number) {
    this.#pause = seconds;
    if (!seconds) this.#endCountdown();
    this.update();
  }
}
