import { settings } from '#/config/settings';
import type { Json } from '#/model/record';
import { PlatformError } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';
import { type PostOptions, TesmarNetwork } from '#/plugins/tesmar_network/tesmar_network';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { showToastWidget } from '#/utils/toast/toast_util';
import { ApiResponse } from './api_common';
import { commonQuery, queryText } from './common_query';
import { getSignFromMap } from './signature';

/** Where a request goes: to the facade's own host, or to that of payments where the configuration names one. */
export type HostType = 'defaultType' | 'payType';

interface GetOptions {
  queryParameters?: Json;
  hostType?: HostType;
  msgKey?: string;
  dataKey?: string;
}

interface DataOptions extends GetOptions, PostOptions {
  data?: Json;
  codeKey?: string;
}

/** What requests need of parts that stand above them. Each puts its own function here. */
export const sources = {
  /** The host of payments; empty while they have none of their own. */
  payHost: () => '',
  /** The token that a room's answer gave to whoever is in it. */
  roomActionToken: (_roomId: string): string | undefined => undefined,
  logout: (_source: string): unknown => undefined,
};

/**
 * The one road to the servers, a `Fetcher` for each host. It adds what every request carries and signs what is sent.
 * No request throws: whatever happens becomes an `ApiResponse`. Nothing is retried.
 */
export class Fetcher {
  static readonly apiBase = new Fetcher(() => settings.server);
  static readonly apiCert = new Fetcher(() => settings.hosts.cert);
  static readonly apiZt = new Fetcher(() => settings.hosts.zt);
  /** Another firm's: it learns no session. */
  static readonly apiTencentVerify = new Fetcher(() => settings.hosts.tencentVerify, false);

  // What the phone tells about itself, as soon as it is known.
  static smid = '';
  static oaid = '';
  static oaid_sm = '';
  static imei = '';
  static longitude = '';
  static latitude = '';

  /** The phone's id. */
  static get devi(): string {
    const { deviceData, idfv } = Dadavav.instance;
    return (hostPlatform() === 'ios' ? idfv : deviceData?.androidId) ?? '';
  }

  /** True from the first answer that calls the session expired until somebody logs in, who sets it to false. */
  static sessionInvalidHandled = false;

  private constructor(
    readonly host: () => string,
    readonly isOurs = true,
  ) {}

  doGet<T = Json>(path: string, options: GetOptions = {}): Promise<ApiResponse<T>> {
    const { queryParameters, hostType, dataKey = 'data' } = options;
    return answerOf(() => TesmarNetwork.get(this.#address(path, queryParameters, hostType)), {
      ...options,
      request: `get ${path}`,
      path,
      session: this.#session,
      payload: (json, code) => (code === 0 ? json[dataKey] : undefined),
    });
  }

  doPost<T = Json>(path: string, options: DataOptions = {}): Promise<ApiResponse<T>> {
    const { data, queryParameters, hostType, dataKey = 'data' } = options;
    return answerOf(
      () => {
        const body = data || this.#session ? this.#signed(data) : undefined;
        return TesmarNetwork.post(this.#address(path, queryParameters, hostType), body, options);
      },
      {
        ...options,
        request: `post ${path}`,
        path,
        readsText: true,
        session: data?.session ?? this.#session,
        payload: (json, code) => (code === 604 ? undefined : json[dataKey]),
      },
    );
  }

  doPut<T = Json>(path: string, data: Json, queryParameters?: Json): Promise<ApiResponse<T>> {
    return answerOf(() => TesmarNetwork.put(this.#address(path, queryParameters), this.#signed(data)), {
      request: `post ${path}`,
      path,
      session: data.session ?? this.#session,
      payload: (json, code) => (code === 0 ? json.data : undefined),
    });
  }

  /** Sends a file to a path of the upload host. */
  upload(
    path: string,
    filePath: string,
    queryParameters?: Json,
  ): Promise<ApiResponse<{ url?: string; etag?: string }>> {
    const url = withQuery(settings.hosts.upload + path, queryParameters);
    return answerOf(() => TesmarNetwork.upload(url, filePath), {
      request: `post ${path}`,
      session: this.#session,
      payload: ({ url, etag }, code) => (code === 0 ? { url, etag } : {}),
    });
  }

  get #session(): string | undefined {
    return this.isOurs ? Dadavav.instance.currentLogonUser?.session || undefined : undefined;
  }

  /** What the caller gave stays untouched: it may live on into the next user's requests. */
  #signed(data: Json = {}): Json {
    const session = this.#session;
    // Once through JSON, so that what is signed is what is sent.
    const body: Json = { ...JSON.parse(JSON.stringify(data)) };
    if (session) {
      if (!('session' in body)) body.session = session;
      if (!('sid' in body)) body.sid = session;
    }
    return { ...body, ss_s: getSignFromMap(body) };
  }

  #address(path: string, query: Json = {}, hostType: HostType = 'defaultType'): string {
    const host = (hostType === 'payType' && sources.payHost()) || this.host();
    const session = this.#session;
    const all: Json = { ...query, ...commonQuery(), ...(session && { sid: session, session }) };
    all.devi = query.devi ?? all.devi;
    return withQuery(host + path, all);
  }
}

const withQuery = (url: string, query: Json = {}) => {
  const text = queryText(query);
  return text ? `${url}${url.includes('?') ? '&' : '?'}${text}` : url;
};

interface Reading {
  /** As the log names it. */
  request: string;
  /** With it, failures without an answer name the path. */
  path?: string;
  /** The session that went along. */
  session: unknown;
  codeKey?: string;
  msgKey?: string;
  /** The code may be a text. */
  readsText?: boolean;
  payload(json: Json, code: number): unknown;
}

async function answerOf<T>(send: () => Promise<Json | undefined>, reading: Reading): Promise<ApiResponse<T>> {
  const { request, path, session, codeKey = 'dm_error', msgKey = 'err_msg', readsText, payload } = reading;
  try {
    const json = await send();
    if (!json) return new ApiResponse(-1, `http error: ${path ? `${path} ` : ''}no resp`);
    const given = json[codeKey] ?? undefined;
    if (given === undefined)
      return new ApiResponse(-1, `http error: ${path ? `${path} ` : ''}${json.dm_error ?? null}`);
    const code = readsText && typeof given === 'string' && /^-?\d+$/.test(given) ? Number(given) : given;
    if (!Number.isInteger(code)) throw new TypeError(`${codeKey} is no integer: ${given}`);
    const message = json[msgKey] ?? json.error_msg ?? undefined;
    if (message !== undefined && typeof message !== 'string') throw new TypeError(`${msgKey} is no text`);
    if (code === 604) handleSessionExpire(session);
    return new ApiResponse(
      code as number,
      message,
      (payload(json, code as number) ?? undefined) as T | undefined,
      json,
    );
  } catch (error) {
    Logger.error(`do ${request} failed with error: ${error}`);
    if (!(error instanceof PlatformError)) return new ApiResponse(-1, String(error));
    return new ApiResponse(Number.parseInt(error.code, 10) || -1, `错误码：${error.code}, ${error.message}`);
  }
}

/** An answer to a session that was over anyway logs nobody out. */
function handleSessionExpire(session: unknown) {
  if (!session || session !== Dadavav.instance.currentLogonUser?.session) return;
  if (Fetcher.sessionInvalidHandled) return Logger.info('sessionInvalidHandled: true, skip this navigate');
  Fetcher.sessionInvalidHandled = true;
  Logger.info('sessionInvalidHandled: true, start this navigate');
  showToastWidget('登录身份信息已过期，请重新登录', { duration: 2000 });
  sources.logout('session');
}
