import { isMap, type Json, text } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { hostPlatform } from '#/platform/host';
import { getLastLogId, setLastLogId } from '#/utils/prefs/login';
import type { ApiResponse } from './api_common';
import { afterIndexKeys, beforeIndexKeys, beforeLogonKeys } from './config_keys';
import { commonQuery, Fetcher } from './fetcher';

/** An entry of the remote configuration. Its values stand beside its key, or under "data". */
export type ConfigEntry = Json & { key?: unknown; onoff?: unknown; data?: unknown };
export type ConfigAnswer = ApiResponse<{ configs?: ConfigEntry[] }>;

interface Options {
  connectTimeout?: number;
  readTimeout?: number;
  writeTimeout?: number;
  /** Takes the place of the user's attributes of the same name. */
  dynamicQueryParams?: Json;
}

const timeouts = (connectTimeout: number, others: number) => ({
  connectTimeout,
  readTimeout: others,
  writeTimeout: others,
});

/** The service that knows the remote configuration. What it answers depends on who asks. */
export const ztAction = {
  doGetDynConfigByKey: (key: string, { dynamicQueryParams }: Pick<Options, 'dynamicQueryParams'> = {}) =>
    ztAction.doGetDynConfigByKeys([key], { dynamicQueryParams }),

  doGetDynConfigByKeys: (
    keys: readonly string[],
    { connectTimeout = 5000, readTimeout = 5000, writeTimeout = 5000, dynamicQueryParams }: Options = {},
  ): Promise<ConfigAnswer> =>
    Fetcher.apiZt.doPost('/api/v1/base/dynconfig/cfg/get', {
      data: keys.length ? { keys } : {},
      queryParameters: { ...userAttributes(), ...dynamicQueryParams },
      headers: { 'uberctx-_namespace_appkey_': 'tesmar' },
      connectTimeout,
      readTimeout,
      writeTimeout,
    }),

  doGetDynConfigBeforeLogon: () =>
    ztAction.doGetDynConfigByKeys([...beforeLogonKeys, ...updateKeys()], timeouts(2500, 1500)),
  doGetDynConfigBeforeIndex: () => ztAction.doGetDynConfigByKeys(beforeIndexKeys, timeouts(3000, 2000)),
  doGetDynConfigAfterIndex: () => ztAction.doGetDynConfigByKeys(afterIndexKeys),

  /** Asks for the id under which A/B tests know this phone and its user. Never fails. */
  async updateLogId() {
    const app = Dadavav.instance;
    app.logId ||= getLastLogId();
    const answer = await Fetcher.apiZt.doPost('/api/v2/base/abtest/logid', {
      data: logIdBody(),
      ...timeouts(5000, 5000),
    });
    const logId = answer.read(({ logid }) => text('').read(logid ?? ''));
    if (logId === undefined) return;
    app.logId = logId;
    setLastLogId(logId);
  },
};

/** The entries of an answer in their order, up to an empty one. There are none where the request failed. */
export function entriesOf(answer: ConfigAnswer): ConfigEntry[] {
  const { configs } = answer.readOr({}, (data) => data);
  if (!Array.isArray(configs)) return [];
  const end = configs.findIndex((entry) => entry == null);
  return configs.slice(0, end < 0 ? undefined : end).filter(isMap);
}

/** The keys that describe the newest build and how urgent it is. They depend on the app's package. */
export function updateKeys(): [build: string, urgency: string] {
  const own = Dadavav.instance.appId === 'com.tesmar.halvinost' ? '_halvinost' : '';
  return [`version_check_manual${own}`, `force_update${own}`];
}

function userAttributes(): Json {
  const user = Dadavav.instance.currentLogonUser;
  if (!user) return {};
  const { vip, svip } = user.vipInfo ?? {};
  return {
    uid: user.id,
    user_level: user.levelInfo?.level ?? 0,
    role: user.role,
    role_level: user.roleLevel,
    gender: user.gender ?? 0,
    vip: vip?.status === 1 || svip?.status === 1 ? 1 : 0,
    location: user.location,
    user_flag: user.userFlag,
    register_time: user.registerTime,
    hometown: user.hometown,
    age: user.age,
    real_age: user.realAge,
    face_verified: user.faceInfo?.reality === 1 ? 1 : 0,
    noble: user.nobleInfo?.noble ?? 0,
  };
}

function logIdBody(): Json {
  const { currentLogonUser: user, idfv, idfa } = Dadavav.instance;
  const { atid, ongd, cc, cv, ua, devi, osversion } = commonQuery();
  const phone = { atid, ongd, cc, cv, ua, devi, osversion };
  return {
    app_id: 'quelvar',
    smid: Fetcher.smid,
    ...(user && { uid: String(user.id) }),
    atom: JSON.stringify(phone),
    ...(hostPlatform() === 'ios' && { idfv, idfa }),
    ...phone,
  };
}
