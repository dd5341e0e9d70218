import type { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { isOffline } from '#/platform/device/is_offline';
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

/** A phone number, and the code that the server sends to it. */
export abstract class SentCodeState extends Controller {
  phone = '';
  regionCode = CHINA;
  code = '';
  /** Of the last code that was sent. The server wants it back with the code. */
  protected requestId = '';
  #isLengthWrong = false;
  /** The number to which a code was to be sent last. */
  #askedFor = '';
  #pause = 0;
  #stopCountdown = () => {};

  override onInit() {
    this.listen('change-phone-code', (code) => {
      this.regionCode = code;
      this.update();
    });
  }

  get needsEleven() {
    return this.#isLengthWrong && this.regionCode === CHINA;
  }
  /** Until another code may be asked for. A corrected number needn't wait for its own. */
  get secondsLeft() {
    return this.#askedFor === this.number ? this.#pause : 0;
  }
  get retryText() {
    return this.secondsLeft ? `重新获取(${this.secondsLeft})` : '重新获取';
  }

  typePhone(text: string) {
    this.phone = text.replace(/\D/g, '');
    this.#isLengthWrong = this.phone.length !== 11;
    this.update();
  }

  /** As it is shown. */
  get number() {
    return `+${this.regionCode} ${this.phone}`;
  }

  protected problem(): string {
    if (!this.phone) return '请输入手机号码';
    const isPhone = this.regionCode !== CHINA || /^1\d{10}$/.test(this.phone);
    return isPhone ? '' : '请输入正确格式的手机号';
  }

  /** Gives the server's answer; nothing without a network. */
  protected async askForCode(): Promise<ApiResponse | undefined> {
    this.#stopCountdown();
    this.#askedFor = this.number;
    this.#wait(PAUSE);
    if (await isOffline()) {
      this.endPause();
      return void showToastWidget('网络连接异常');
    }
    const answer = await loginAction.doGetPhoneCode(this.phone, this.regionCode);
    Logger.info(`doGetPhoneCode: ${answer.errorCode} : ${answer.errorMsg}`);
    const id = answer.readOr('', (data) => String(data.request_id ?? ''));
    if (id) {
      this.requestId = id;
      const end = Date.now() + PAUSE * 1000; // timers rest while the user reads the message
      this.#stopCountdown = this.every(1000, () => this.#wait(Math.max(0, Math.round((end - Date.now()) / 1000))));
    } else {
      this.endPause();
      if (answer.isUnknown) toastNoAnswer();
      else showToastWidget(answer.errorMsg || '验证码不可用，请重新获取验证码');
    }
    return answer;
  }

  /** Another code may be asked for at once. */
  protected endPause() {
    this.#wait(0);
  }

  #wait(seconds: number) {
    this.#pause = seconds;
    if (!seconds) this.#stopCountdown();
    this.update();
  }
}
