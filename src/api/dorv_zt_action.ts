import type { Json } from '#/model/record';
import { Dadavav } from '#/utils/dadavav';
import type { ApiResponse } from './api_common';
import { Fetcher } from './fetcher';

/** An entry of the remote configuration. Its values stand beside its key, or under "data". */
export type ConfigEntry = Json & { key?: unknown; onoff?: unknown; data?: unknown };

interface Options {
  connectTimeout?: number;
  readTimeout?: number;
  writeTimeout?: number;
  /** Goes before what is told of the user. */
  dynamicQueryParams?: Json;
}

/** The service that knows the remote configuration. What it answers depends on who asks. */
export const ztAction = {
  doGetDynConfigByKey: (key: string, { dynamicQueryParams }: Pick<Options, 'dynamicQueryParams'> = {}) =>
    ztAction.doGetDynConfigByKeys([key], { dynamicQueryParams }),

  doGetDynConfigByKeys: (
    keys: readonly string[],
    { connectTimeout = 5000, readTimeout = 5000, writeTimeout = 5000, dynamicQueryParams }: Options = {},
  ): Promise<ApiResponse<{ configs?: ConfigEntry[] }>> =>
    Fetcher.apiZt.doPost('/api/v1/base/dynconfig/cfg/get', {
      data: keys.length ? { keys } : {},
      queryParameters: { ...userAttributes(), ...dynamicQueryParams },
      headers: { 'uberctx-_namespace_appkey_': 'tesmar' },
      connectTimeout,
      readTimeout,
      writeTimeout,
    }),
};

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
