import type { ApiResponse } from '#/api/api_common';
import { type LogType, maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { Act } from '#/control/act';
import { announceLogin } from '#/features/login/announce_login';
import { finishLogin, keepRisk } from '#/features/login/finish_login';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { type Binding, explainRefusal, showBanNotice } from '#/features/login/login_answer';
import { oneClickLogin } from '#/features/login/one_click_login';
import { wechatLogin } from '#/features/login/wechat_login';
import { AppleLoginModel } from '#/model/login';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';
import { within } from '#/utils/within';
import { Consent } from './consent';
import type { LandingState } from './landing_state';

/** What the landing page offers: the ways to log in, or a way to add a phone number to an account without one. */
type LoginView = 'init' | 'oneClickIndex' | 'oneCLickBind' | 'phoneCode' | 'phoneCodeBind';

/** The longest time for which the button waits. */
const LONGEST = 15_000;
const NO_PHONE = 1;

const report = (event: string, type: LogType = 'click', info = {}) =>
  maidianApi.upload(event, type, info, { realTime: true });

/** The ways to log in, as taps lead through them. */
export class LoginModes {
  readonly consent: Consent;
  loginView: LoginView = 'init';
  /** The account that gets a phone number in the views for binding. */
  binding: Binding | undefined;
  readonly oneClick = new Act(() => {
    if (!this.binding || !this.page.isNewDesign) report('quick_click_quick');
    return within(LONGEST, oneClickLogin(this.binding));
  });

  constructor(readonly page: LandingState) {
    this.consent = new Consent(page);
  }

  /** A view of its own lies over the first one. */
  get showGoBack() {
    return this.loginView !== 'init' && this.loginView !== 'oneClickIndex';
  }

  /** Begins with the one-click login if it is ready. False in the old design on iPhones, which never does. */
  chooseFirstView(): boolean {
    const mayBeOneClick = this.page.isNewDesign || hostPlatform() === 'android';
    // After a logout, the user may have left the first view before the configuration is there.
    if (mayBeOneClick && !this.showGoBack) this.#show(firstView());
    return mayBeOneClick;
  }

  readonly oneClickLogin = () =>
    this.consent.before('quick', 'quick_click_quick_block', () => void this.oneClick.run());

  readonly phoneLogin = () =>
    this.#goOnByPhone('choice_click_phone_block', () => {
      if (!this.page.isNewDesign) report('enter_test');
      if (jverifyPreLogin.isReady) this.#show('oneClickIndex');
      else {
        this.#show('phoneCode');
        if (this.page.isNewDesign) report('enter_test', 'click', { from: 'choice_click_phone' });
      }
      report('choice_click_phone');
    });

  readonly goPhoneCodeLogin = () =>
    this.#goOnByPhone('quick_click_other_block', () => {
      if (!this.consent.deferConsent) report('enter_test');
      this.#show(this.binding ? 'phoneCodeBind' : 'phoneCode');
      report(this.binding ? 'bind_click_other' : 'quick_click_other');
    });

  /** Needs the user's consent, unless that is only asked for before a code is sent. */
  #goOnByPhone(blocked: string, goOn: () => void) {
    if (!this.consent.deferConsent) return void this.consent.before('phone', blocked, goOn);
    if (!this.consent.isGiven) report(blocked);
    goOn();
  }

  readonly wechatLogin = () =>
    this.consent.before('wechat', 'choice_clikc_wechat_block', () => {
      if (this.loginView === 'init') report('choice_clikc_wechat');
      if (this.loginView === 'oneClickIndex') report('quick_click_wechat');
      void wechatLogin();
    });

  readonly appleLogin = () =>
    this.consent.before('apple', 'apple_login_block', async () => {
      const answer = await this.page.apple?.loginByApple();
      if (answer) this.appleDidLogin(answer);
    });

  /** The account is known; its owner adds a phone number next. */
  bind(binding: Binding) {
    this.binding = binding;
    this.#show(jverifyPreLogin.isReady ? 'oneCLickBind' : 'phoneCodeBind');
    if (this.loginView === 'oneCLickBind') report('enter_bind', 'visit');
    else if (binding.to === 'Apple') report('enter_test');
    showToastWidget('登录成功请绑定手机号');
  }

  appleDidLogin(answer: ApiResponse) {
    const login = answer.read((data) => AppleLoginModel.fromJson(data));
    if (!login) return this.#explainAppleRefusal(answer);
    if (login.wxStatus !== NO_PHONE) return void announceLogin(finishLogin('Apple', login));
    keepRisk(login);
    this.bind({ to: 'Apple', unionId: login.unionId });
  }

  #explainAppleRefusal(answer: ApiResponse) {
    const { errorCode, errorMsg, data } = answer;
    const words = appleRefusals[errorCode] ?? (data ? undefined : withoutData[errorCode]);
    if (words) showToastWidget(words);
    else if (errorCode === 2030 && !this.page.isNewDesign) void showBanNotice(errorMsg);
    else if (!explainRefusal(answer, 'Apple')) toastFailure(answer);
  }

  /** Leads back to the first view. False where it is there already. */
  goBack(): boolean {
    if (!this.showGoBack) return false;
    trackBack();
    this.binding = undefined;
    this.#show(firstView());
    return true;
  }

  #show(view: LoginView) {
    this.loginView = view;
    this.page.update();
  }
}

export const trackBack = () => maidianApi.upload('test_click_back', 'click');

const firstView = (): LoginView => (jverifyPreLogin.isReady ? 'oneClickIndex' : 'init');

const appleRefusals: Record<number, string> = { 499: '参数错误', 718: '账户已注销', 2024: '验证码已被使用' };
/** An answer that should have named the account. */
const withoutData: Record<number, string> = { 0: '登录失败,请重试!', 721: '登录失败,请重试!' };
