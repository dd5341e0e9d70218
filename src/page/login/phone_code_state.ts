import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { Act } from '#/control/act';
import { UserConfigManager } from '#/control/config/user_config_manager';
import type { LoginOutcome } from '#/features/login/login_answer';
import { clipboard } from '#/platform/device/clipboard';
import { isOffline } from '#/platform/device/is_offline';
import { showToastWidget } from '#/utils/toast/toast_util';
import { CODE_LENGTH, SentCodeState } from './sent_code_state';

export interface PhoneProof {
  phone: string;
  countryCode: string;
  code: string;
  requestId: string;
}

export interface PhoneCodeHost {
  /** Goes on with the code that was typed, and says whatever there is to say. */
  // biome-ignore lint/suspicious/noConfusingVoidType: binding a number logs nobody in
  submit(proof: PhoneProof): Promise<LoginOutcome | void>;
  /** Runs the step once the user has agreed to the terms. */
  consented?(step: () => void): void;
  /** From the code to the number. */
  wentBack?(): void;
  /** "下一步" has another code sent although one is on its way. */
  asksAgain?: boolean;
  /** Takes a code that was copied from the message. */
  takesCopies?: boolean;
}

/** Asks for a phone number, then for the code that was sent to it, and goes on once that is typed. */
export class PhoneCodeState extends SentCodeState {
  step: 'phone' | 'code' = 'phone';
  readonly #confirmation = this.own(new Act(() => this.#confirm()));

  constructor(readonly host: PhoneCodeHost) {
    super();
  }

  override onInit() {
    super.onInit();
    if (!this.host.takesCopies) return;
    this.atClose(clipboard.onChange(this.#takeCopy));
    this.listen('back_from_elsewhere', this.#takeCopy);
  }

  get canGoOn() {
    return this.phone !== '' && !this.needsEleven;
  }

  clearPhone() {
    this.phone = '';
    this.update();
  }

  readonly next = () => {
    const problem = this.problem();
    if (problem) return showToastWidget(problem);
    this.#consented(() => {
      this.step = 'code';
      this.update();
      if (!this.secondsLeft || this.host.asksAgain) void this.#ask();
    });
  };

  readonly retry = () => {
    if (!this.secondsLeft) this.#consented(() => void this.#ask());
  };

  async #ask() {
    maidianApi.upload('test_click_get', 'click', {}, { realTime: true });
    const answer = await this.askForCode();
    if (!answer) return;
    const { errorCode, errorMsg } = answer;
    const info = { errocode: String(errorCode), errmsg: errorMsg, layout: UserConfigManager.instance.layout };
    maidianApi.upload('login_callback_get_test', 'action', info);
  }

  /** Back to the number. False where it is in sight already. */
  goBack(): boolean {
    if (this.step === 'phone') return false;
    this.step = 'phone';
    this.host.wentBack?.();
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
    const text = await clipboard.read();
    if (!/^\d{4}$/.test(text)) return;
    Logger.info('autoFillCaptcha');
    this.typeCode(text);
  };

  #consented(step: () => void) {
    if (this.host.consented) this.host.consented(step);
    else step();
  }

  async #confirm() {
    if (await isOffline()) return showToastWidget('网络连接异常');
    const { phone, regionCode: countryCode, code, requestId } = this;
    const outcome = await this.host.submit({ phone, countryCode, code, requestId });
    if (outcome === 'lost') this.endPause();
    this.code = '';
    this.update();
  }
}
