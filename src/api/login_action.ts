import { isMap } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Risk } from '#/model/risk';
import { encrypt } from '#/utils/encrypt';
import type { ApiResponse } from './api_common';
import { Fetcher, sources } from './fetcher';
import { bit, filled, get, given, inSession, ownId, post, required, sid } from './request';

/** How users prove that a phone number is theirs. */
export enum GetPhoneMethod {
  /** With the code of a text message. */
  CODE,
  /** With the carrier's token. */
  JIGUANG,
}

interface PhoneProof {
  phone?: string;
  requestId?: string;
  code?: string;
  countryCode?: string;
  loginToken?: string;
}

/** Logging in, and what belongs to the account. */
class LoginAction {
  /** How the last login with a phone number went. The report of the phone's id tells it. */
  loginPlatform = '';
  loginChannel = '';
  isFirstLogin = false;
  /** The phone's id wasn't known yet at that login. */
  smidReportPending = false;

  /** Has a code sent; the answer's "request_id" goes with it when it is typed. */
  doGetPhoneCode(phone: string, prefix: string) {
    return post('/api/user/account/phone_code', {
      region: prefix === '86' ? 'cn' : 'other',
      secret: encrypt.getMd5(prefix + phone),
      phone: encrypt.getRsa(prefix + phone),
      source: '',
      prefix,
      black_box: null,
    });
  }

  doLogoinWithPhoneCode(code: string, prefix: string, phone: string, requestId: string) {
    const body = { ...phoneCode({ phone, requestId, code, countryCode: prefix }), visitor_uid: 0, prefix };
    return this.#logIn('/api/user/account/phone_login', body, { devi: Fetcher.devi }, 'phone');
  }

  doLoginWithJiguangVerify(token: string) {
    return this.#logIn('/api/user/account/jiguang_login', { login_token: token }, undefined, 'phone', 'jiguang');
  }

  doLoginWithWechat(code: string) {
    return post('/api/user/account/weixin_login', { code, black_box: null }, { devi: Fetcher.devi });
  }

  loginWithApple(body: Record<string, string>, query: Record<string, string>) {
    return post('/api/user/account/apple_login', body, query);
  }

  doWechatPhoneBind(unionid: string, method: GetPhoneMethod, proof: PhoneProof) {
    return this.#bind('/api/user/account/weixin_bind', unionid, method, proof, 'wenxin');
  }

  doAppleLoginPhoneBind(unionid: string, method: GetPhoneMethod, proof: PhoneProof) {
    return this.#bind('/api/user/account/apple_bind', unionid, method, proof, 'apple');
  }

  /** For a user who is logged in already. */
  doPhoneBindFromWechat(method: GetPhoneMethod, proof: Omit<PhoneProof, 'countryCode'>) {
    const body = { prefix: '86', ...proven(method, proof), black_box: null };
    return post('/api/user/account/phone_bind', body, { devi: Fetcher.devi });
  }

  #bind(path: string, unionid: string, method: GetPhoneMethod, proof: PhoneProof, platform: string) {
    const body = { unionid, prefix: proof.countryCode ?? '86', ...proven(method, proof, { visitor_uid: 0 }) };
    return this.#logIn(path, body, { devi: Fetcher.devi }, platform);
  }

  async #logIn(path: string, body: object, query: { devi: string } | undefined, platform: string, channel = platform) {
    this.smidReportPending = !Fetcher.smid;
    this.loginPlatform = platform;
    this.loginChannel = channel;
    const answer = await post(path, { ...body, black_box: null }, query);
    this.checkFirstLogin(answer);
    return answer;
  }

  checkFirstLogin(answer: ApiResponse) {
    this.isFirstLogin = answer.readOr(false, (data) => data.first_login === true);
  }

  /** The home page has opened. */
  startLogin(isNewUser: boolean) {
    return post('/api/user/account/start_login', { uid: required(ownId), is_first: bit(isNewUser) });
  }

  /** Whenever the phone's id becomes known: tells from which phone the user has registered, if that is still owed. */
  reportSmid() {
    if (!Fetcher.smid || !this.smidReportPending || !this.isFirstLogin) return;
    this.smidReportPending = false;
    void this.#reportSmid('register');
  }

  reportRestart() {
    void this.#reportSmid('login');
  }

  async #reportSmid(event: 'register' | 'login') {
    const uid = Dadavav.instance.currentLogonUser?.id;
    if (!uid) return;
    const answer = await post('/api/user/account/report_smid', {
      smid: Fetcher.smid,
      uid,
      platform: this.loginPlatform,
      phone_channel: this.loginChannel,
      event,
      black_box: null,
    });
    const risk = answer.readAny(({ risk_data: json }) => (isMap(json) ? Risk.fromJson(json) : undefined));
    if (!risk) return;
    sources.setRisk(risk, uid);
    if (risk.level === 3) sources.logout('logout');
  }

  /** Where the user is; three empty texts leave it to the server to find out. */
  uploadGeopos(province: string, city: string, district: string) {
    return get('/api/user/account/upload_geopos', { province, city, district });
  }

  getCancelReasons() {
    return get('/api/user/account/get_cancellation_reasons');
  }

  closeAccount(
    requestId: string,
    phone: string,
    code: string,
    reason: string,
    prefix: string,
    explanation?: string | null,
  ) {
    return post('/api/user/account/cancellation', {
      ...phoneCode({ phone, requestId, code, countryCode: prefix }),
      visitor_uid: 0,
      uid: required(ownId),
      reason,
      prefix,
      black_box: null,
      explanation: given(explanation),
    });
  }

  /** About a closed account, with its own session. `type`: 2 opens it again, 1 gives it up for a new one. */
  doCancellationCancel(uid: number, type: number, session: string) {
    return post('/api/user/account/cancellation_cancel', { type, black_box: null }, { uid, sid: session });
  }

  getBindInfo() {
    return inSession(() => get('/api/user/account/get_bind_info', { sid }));
  }

  getLiveAuthStatus() {
    return inSession(() => get('/api/user/profile/face/info', { sid }));
  }

  /** `fromWash`: to clear the account of a risk. */
  getAuthentication(fromWash = false) {
    return inSession(() => get('/api/user/profile/authentication', { from_wash: bit(fromWash) }));
  }

  /** The certified user may read more marriage cards. */
  getBlindAddCard() {
    return inSession(() => get('/api/user/feed/add_readable_num'));
  }

  /** People who fit the wishes of a new user. */
  getRecommendUserList(ages: string, locations: string) {
    const body = { friend_ages: filled(ages), friend_locations: filled(locations) };
    return post('/api/user/account/register_guild', body, { sid: required(sid) });
  }

  getLoginIntroduceRecommendFollowUserList() {
    return post('/api/user/recommend/register_guild_v2');
  }

  /** People who were certified as real persons lately. */
  getRealityRecent() {
    return get('/api/user/profile/reality_recent');
  }
}

export const loginAction = new LoginAction();

function proven(method: GetPhoneMethod, proof: PhoneProof, more = {}) {
  return method === GetPhoneMethod.JIGUANG
    ? { type: 'jiguang', param: { login_token: proof.loginToken } }
    : { type: 'phone', param: { ...phoneCode(proof), ...more } };
}

/** Only the server can read the number; the digest proves that neither it nor the code was exchanged. */
function phoneCode({ phone = '', requestId, code = '', countryCode = '86' }: PhoneProof) {
  const number = countryCode + phone;
  const secret = encrypt.getMd5(`${number}#${code}`);
  return { request_id: requestId, secret, phone: encrypt.getRsa(number), code };
}
