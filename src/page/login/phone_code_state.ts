import { loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { clipboard } from '#/platform/device/clipboard';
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

export interface PhoneProof {
  phone: string;
  countryCode: string;
  code: string;
  requestId: string;
}

export interface PhoneCodeHost {
  /** Goes on with the code that was typed, and says whatever there is to say. "lost": the user needs another code. */
  submit(proof: PhoneProof): Promise<'lost' | unknown>;
  /** Runs the step once the user has agreed to the terms. */
  consented?(step: () => void): void;
  /** "下一步" has another code sent although one for the same number is on its way. */
  asksAgain?: boolean;
  /** Takes a code that was copied from the message. */
  takesCopies?: boolean;
}

/** A phone number, and the code that was sent to it. */
export class PhoneCodeState extends Controller {
  step: 'phone' | 'code' = 'phone';
  phone = '';
  regionCode = CHINA;
  code = '';
  /** Until another code may be asked for; undefined when it may. */
  secondsLeft: number | undefined;
  #isLengthWrong = false;
  readonly #confirmation = this.own(new Act(() => this.#confirm()));
  /** The last request for a code. The answers to earlier ones no longer count. */
  #asked: { number: string } | undefined;
  #requestId = '';
  #copied = '';
  #endCountdown = () => {};

  constructor(readonly host: PhoneCodeHost) {
    super();
  }

  override onInit() {
    this.listen('change-phone-code', (code) => {
      this.regionCode = code;
      this.update();
    });
    if (!this.host.takesCopies) return;
    this.atClose(clipboard.onChange(this.#takeCopy));
    this.listen('app_lifecycle_resumed', this.#takeCopy);
  }

  get needsEleven() {
    return this.#isLengthWrong && this.regionCode === CHINA;
  }
  get canGoOn() {
    return this.phone !== '' && !this.needsEleven;
  }
  /** Where the code went, or didn't. */
  get sentText() {
    const state = this.#requestId ? '已' : this.secondsLeft ? '正在' : '未能';
    return `${state}发送到：${this.#number}`;
  }
  get retryText() {
    return this.secondsLeft ? `重新获取(${this.secondsLeft})` : '重新获取';
  }

  typePhone(text: string) {
    this.phone = text.replace(/\D/g, '');
    this.#isLengthWrong = this.phone.length !== 11;
    this.update();
  }

  clearPhone() {
    this.phone = '';
    this.update();
  }

  readonly next = () => {
    const problem = this.#problem();
    if (problem) return showToastWidget(problem);
    this.#consented(() => {
      this.step = 'code';
      this.update();
      const isOnItsWay = this.secondsLeft && this.#asked?.number === this.#number;
      if (!isOnItsWay || this.host.asksAgain) void this.#askForCode();
    });
  };

  readonly retry = () => {
    if (!this.secondsLeft) this.#consented(() => void this.#askForCode());
  };

  /** Back to the number. False where it is in sight already. */
  goBack(): boolean {
    if (this.step === 'phone') return false;
    this.step = 'phone';
    this.update();
    return true;
  }

  typeCode(text: string) {
    if (this.#confirmation.isUnderWay()) return;
    this.code = text.slice(0, CODE_LENGTH);
    this.update();
    if (this.code.length === CODE_LENGTH) this.#consented(() => void this.#confirmation.run());
  }

  readonly #takeCopy = async () => {
    if (this.step !== 'code') return;
    const text = (await this.whileOpen(clipboard.read()))?.trim() ?? '';
    if (text === this.#copied || !/^\d{4}$/.test(text)) return;
    this.#copied = text; // one that was wrong is not tried again and again
    Logger.info('autoFillCaptcha');
    this.typeCode(text);
  };

  #consented(step: () => void) {
    if (this.host.consented) this.host.consented(step);
    else step();
  }

  #problem(): string {
    if (!this.phone) return '请输入手机号码';
    const isPhone = this.regionCode !== CHINA || /^1\d{10}$/.test(this.phone);
    return isPhone ? '' : '请输入正确格式的手机号';
  }

  get #number() {
    return `+${this.regionCode} ${this.phone}`;
  }

  async #askForCode() {
    const { phone, regionCode } = this;
    const asked = { number: this.#number };
    this.#asked = asked;
    this.#requestId = '';
    this.#endCountdown();
    this.#wait(PAUSE);
    maidianApi.upload('test_click_get', 'click', {}, { realTime: true });
    const answer = (await isOffline()) ? undefined : await loginAction.doGetPhoneCode(phone, regionCode);
    if (this.closed || this.#asked !== asked) return;
    if (!answer) return this.#refuse('网络连接异常');

    const { errorCode, errorMsg } = answer;
    const info = { errocode: String(errorCode), errmsg: errorMsg, layout: UserConfigManager.instance.layout };
    maidianApi.upload('login_callback_get_test', 'action', info);
    Logger.info(`doGetPhoneCode: ${errorCode} : ${errorMsg}`);
    if (errorCode < 0) return this.#refuse();
    this.#requestId = answer.read((data) => String(data.request_id ?? '')) ?? '';
    if (!this.#requestId) return this.#refuse(errorMsg || '验证码不可用，请重新获取验证码');
    this.#endCountdown();
    this.#endCountdown = this.every(1000, () => this.#wait((this.secondsLeft ?? 0) - 1));
    this.update();
  }

  /** Without a reason, no answer came. */
  #refuse(why?: string) {
    this.#wait(0);
    why ? showToastWidget(why) : toastNoAnswer();
  }

  #wait(seconds: number) {
    this.secondsLeft = seconds || undefined;
    if (!seconds) this.#endCountdown();
    this.update();
  }

  async #confirm() {
    maidianApi.upload('test_click_complete', 'click', {}, { realTime: true });
    try {
      const problem = (await isOffline()) ? '网络连接异常' : this.#problem();
      if (problem) showToastWidget(problem);
      else if ((await this.#submit()) === 'lost') this.#wait(0);
    } finally {
      this.code = '';
      this.update();
    }
  }

  #submit() {
    const { phone, regionCode: countryCode, code } = this;
    return this.host.submit({ phone, countryCode, code, requestId: this.#requestId });
  }
}
