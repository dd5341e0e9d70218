/*
 * Leads through the binding of a phone number: it asks the carrier first, then binds by the SIM
 * card's number or by a code sent to a typed one. Both ways end in `#finish`, the one place that
 * judges the server's answer and sets `complete`. Each change of `loginView` is followed by
 * `update()`, which tells the page to draw again.
 */
import type { ApiResponse } from '#/api/api_common';
import { GetPhoneMethod, loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { Controller, registry } from '#/base/controller';
import { Act } from '#/control/act';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { PhoneProof } from './phone_code_state';

/** Binds a phone number to the logged-in account. `source` names what asked for it. */
export class PhoneBindingState extends Controller {
  loginView: 'oneClickIndex' | 'phoneCode' | 'complete' = 'oneClickIndex';
  readonly oneClick = this.own(new Act(() => this.#bindByOneClick()));
  /** The carrier can't help: there is nothing to go back to. */
  #isPhoneCodeFirst = false;

  constructor(readonly source: string) {
    super();
  }

  /**
   * Not awaited: the page shows `oneClickIndex` at once and changes if the carrier turns out to be
   * of no help.
   */
  override onInit() {
    maidianApi.upload('bind_phone_enter', 'action', { block: this.source });
    void this.#askCarrier();
  }

  async #askCarrier() {
    await jverifyPreLogin.preLogin();
    if (!jverifyPreLogin.isReady) {
      this.#isPhoneCodeFirst = true;
      this.loginView = 'phoneCode';
    }
    // Needed in both cases: even where the view stays the same, the number and the carrier's words
    // have just arrived.
    this.update();
  }

  typeNumber() {
    this.loginView = 'phoneCode';
    this.update();
  }

  async #bindByOneClick() {
    const loginToken = await jverifyPreLogin.authorise();
    // No token, no request: the user is led to typing a number, and may still go back to try the
    // button again.
    if (!loginToken) {
      showToastWidget('一键绑定失败，请尝试验证码绑定');
      return this.typeNumber();
    }
    const answer = await loginAction.doPhoneBindFromWechat(GetPhoneMethod.JIGUANG, { loginToken });
    // The token stands for the number, so the app knows just what the carrier told it,
    // `securityNum`, and passes that on.
    this.#finish(answer, jverifyPreLogin.securityNum);
  }

  readonly bindByCode = async ({ phone, requestId, code }: PhoneProof) => {
    const answer = await loginAction.doPhoneBindFromWechat(GetPhoneMethod.CODE, { phone, requestId, code });
    this.#finish(answer, phone);
  };

  #finish(answer: ApiResponse, phone: string) {
    // A refusal leaves the view and the typed number alone, so the user can try again from the
    // same place.
    if (answer.errorCode !== 0) return toastFailure(answer);
    // The controller may not be registered; the binding counts as complete all the same.
    registry.find(NotBindWechatController)?.handleSetPhoneCode(phone);
    maidianApi.upload('bind_phone_successful', 'action', { block: this.source });
    this.loginView = 'complete';
    this.update();
  }

  /** From typing a number back to that of the SIM card; false where the page closes. */
  goBack(): boolean {
    // Also false in `complete`, so that a bound number can't be followed by another attempt on
    // this page.
    if (this.loginView !== 'phoneCode' || this.#isPhoneCodeFirst) return false;
    this.loginView = 'oneClickIndex';
    this.update();
    return true;
  }
}
