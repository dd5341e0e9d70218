import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { shared } from '#/base/shared';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { type CarrierLogin, carrier } from '#/platform/vendor/carrier';

type PreLoginStatus =
  | 'preInit'
  | 'preLoginSuccess'
  | 'preLoginfailed'
  /** Not supported by the phone or its network. */
  | 'verifyDisable'
  /** The result can be used once, and was used. */
  | 'preLoginInvalid';

const carriers = {
  CM: { slogan: '中国移动提供认证服务', terms: '中国移动认证服务条款' },
  CU: { slogan: '中国联通提供认证服务', terms: '联通统⼀认证服务条款' }, // with U+2F00, as the carrier writes it
  CT: { slogan: '天翼账号提供认证服务', terms: '天翼账号服务与隐私协议' },
};

// The carrier's codes.
/** The number is known. */
const SUCCESS = 7000;
/** The user has confirmed: the message is the token. */
export const TOKEN = 6000;
/** The request has to be repeated. */
const AGAIN = [6005, 6006];
const RETRIES = 2;

/** What the carrier says of the SIM card's number, before the user logs in with it. */
export class JverifyPreLogin {
  preLoginStatus: PreLoginStatus = 'preInit';
  /** The remote configuration may switch it off. */
  oneClickEnabled = true;
  /** The number, masked. */
  securityNum = '';
  operatorCode: keyof typeof carriers | '' = '';

  get isReady() {
    return this.preLoginStatus === 'preLoginSuccess' && this.oneClickEnabled;
  }
  get oprSlogan() {
    return this.operatorCode && carriers[this.operatorCode].slogan;
  }
  /** The carrier's terms of service. */
  get oprProtocal() {
    return this.operatorCode && carriers[this.operatorCode].terms;
  }

  /** At the app's start. */
  async init() {
    if (this.preLoginStatus === 'preInit') await this.preLogin();
  }

  /** Never fails. Calls that overlap share one request. */
  readonly preLogin = shared(() =>
    this.#ask().catch((error) => Logger.error(`jverify pre login failed with ${error}`)),
  );

  async #ask() {
    if (!(await carrier.isAvailable())) {
      this.preLoginStatus = 'verifyDisable';
      return;
    }
    const { code, phone, operator } = await carrier.preLogin();
    this.securityNum = phone;
    const isDone = code === SUCCESS && phone !== '';
    if (isDone) this.operatorCode = operator;
    this.preLoginStatus = isDone ? 'preLoginSuccess' : 'preLoginfailed';
    const errmsg = isDone ? '预取号成功' : '预取号失败';
    maidianApi.upload('login_open_quick', 'action', {
      errocode: code,
      errmsg,
      layout: UserConfigManager.instance.layout,
    });
  }

  /**
   * Lets the user confirm on the carrier's own page. Gives the token that proves the number, or undefined after the last
   * attempt has failed. `onAnswer` gets each of the carrier's answers.
   */
  async authorise(onAnswer?: (result: CarrierLogin) => void): Promise<string | undefined> {
    for (let retry = 0; ; retry++) {
      const result = await carrier.login();
      if (this.operatorCode === 'CT') this.preLoginStatus = 'preLoginInvalid';
      onAnswer?.(result);
      const { code, message } = result;
      if (code === TOKEN) return message; // a secret: it is not logged
      Logger.info(`jverify one click login auth failed with code: ${code}, message: ${message}`);
      if (!AGAIN.includes(code) || retry === RETRIES) return;
      await this.preLogin();
      if (!this.isReady) return;
    }
  }
}

export const jverifyPreLogin = new JverifyPreLogin();
