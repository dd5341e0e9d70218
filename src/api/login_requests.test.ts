import { beforeEach, vi } from 'vitest';
import { expectRequests, me } from '#/api/expect_requests';
import { encrypt } from '#/utils/encrypt';
import { GetPhoneMethod, loginAction } from './login_action';

const phone = '13800001234';
const md5 = encrypt.getMd5;
const black_box = null;
const proof = { request_id: 'r', secret: md5('8613800001234#1234'), phone: 'hidden 8613800001234', code: '1234' };
const typed = { phone, requestId: 'r', code: '1234' };
const account = 'POST /api/user/account';

beforeEach(() => {
  // Otherwise it differs each time.
  vi.spyOn(encrypt, 'getRsa').mockImplementation((text) => `hidden ${text}`);
});

expectRequests({
  loggedOut: [
    [
      () => loginAction.doGetPhoneCode(phone, '86'),
      `${account}/phone_code`,
      { region: 'cn', secret: md5(`86${phone}`), phone: `hidden 86${phone}`, source: '', prefix: '86', black_box },
    ],
    [
      () => loginAction.doGetPhoneCode('51234567', '852'),
      `${account}/phone_code`,
      {
        ...{ region: 'other', secret: md5('85251234567'), phone: 'hidden 85251234567', source: '', prefix: '852' },
        black_box,
      },
    ],
    [
      () => loginAction.doLogoinWithPhoneCode('1234', '86', phone, 'r'),
      `${account}/phone_login?devi=`,
      { ...proof, visitor_uid: 0, prefix: '86', black_box },
    ],
    [
      () => loginAction.doLoginWithJiguangVerify('carrier'),
      `${account}/jiguang_login`,
      { login_token: 'carrier', black_box },
    ],
    [() => loginAction.doLoginWithWechat('w'), `${account}/weixin_login?devi=`, { code: 'w', black_box }],
    [
      () => loginAction.loginWithApple({ code: 'a', td_blackbox: '' }, { devi: 'd' }),
      `${account}/apple_login?devi=d`,
      { code: 'a', td_blackbox: '' },
    ],
    [
      () => loginAction.doWechatPhoneBind('u', GetPhoneMethod.JIGUANG, { loginToken: 'carrier' }),
      `${account}/weixin_bind?devi=`,
      { unionid: 'u', prefix: '86', type: 'jiguang', param: { login_token: 'carrier' }, black_box },
    ],
    [
      () => loginAction.doAppleLoginPhoneBind('u', GetPhoneMethod.CODE, typed),
      `${account}/apple_bind?devi=`,
      { unionid: 'u', prefix: '86', type: 'phone', param: { ...proof, visitor_uid: 0 }, black_box },
    ],
    [
      () => loginAction.doCancellationCancel(7, 2, 'old'),
      `${account}/cancellation_cancel?uid=7&sid=old`,
      { type: 2, black_box },
    ],
    [() => loginAction.getCancelReasons(), 'GET /api/user/account/get_cancellation_reasons'],
    [() => loginAction.startLogin(true), null],
    [() => loginAction.getBindInfo(), null],
    [() => loginAction.getRecommendUserList('', ''), null],
  ],
  loggedIn: [
    [
      () => loginAction.doPhoneBindFromWechat(GetPhoneMethod.CODE, typed),
      `${account}/phone_bind?devi=`,
      { prefix: '86', type: 'phone', param: proof, black_box },
    ],
    [
      () => loginAction.closeAccount('r', phone, '1234', '3', '86'),
      `${account}/cancellation`,
      { ...proof, visitor_uid: 0, uid: me.id, reason: '3', prefix: '86', black_box },
    ],
    [
      () => loginAction.closeAccount('r', phone, '1234', '3', '86', ''),
      `${account}/cancellation`,
      { ...proof, visitor_uid: 0, uid: me.id, reason: '3', prefix: '86', black_box, explanation: '' },
    ],
    [() => loginAction.getBindInfo(), 'GET /api/user/account/get_bind_info?sid=my-session'],
    [() => loginAction.getLiveAuthStatus(), 'GET /api/user/profile/face/info?sid=my-session'],
    [() => loginAction.getAuthentication(), 'GET /api/user/profile/authentication?from_wash=0'],
    [() => loginAction.getBlindAddCard(), 'GET /api/user/feed/add_readable_num'],
    [() => loginAction.startLogin(true), `${account}/start_login`, { uid: me.id, is_first: 1 }],
    [
      () => loginAction.uploadGeopos('浙江', '', ''),
      `GET /api/user/account/upload_geopos?province=${encodeURIComponent('浙江')}&city=&district=`,
    ],
    [
      () => loginAction.getRecommendUserList('25-30', ''),
      `${account}/register_guild?sid=my-session`,
      { friend_ages: '25-30' },
    ],
    [() => loginAction.getLoginIntroduceRecommendFollowUserList(), 'POST /api/user/recommend/register_guild_v2'],
    [() => loginAction.getRealityRecent(), 'GET /api/user/profile/reality_recent'],
  ],
});
