/*
 * Gathers the fields that describe app and phone, and writes queries onto addresses. `commonQuery`
 * reads shared state from `Dadavav.instance` and `Fetcher` at each call, so values that arrive
 * late show up in later requests. `withQuery` leaves the writing of keys and values to
 * `queryText`.
 */
import { settings } from '#/config/settings';
import { isMap, type Json } from '#/model/record';
import { hostPlatform } from '#/platform/host';
import { Dadavav } from '#/utils/dadavav';
import { ImeiEncrytion } from '#/utils/imei_encryption';
import { encodeQueryComponent } from '#/utils/query';
import { Fetcher } from './fetcher';

/** What every request tells about the app, the phone and its place. What isn't known yet is empty, but there. */
export function commonQuery(): Json {
  const { cv, channel, idfa, deviceData, osVersion, ua, conn, logId } = Dadavav.instance;
  const isIos = hostPlatform() === 'ios';
  const { longitude, latitude } = Fetcher;
  // One missing coordinate empties both fields, and so does a numeric 0.
  const isPlaceKnown = longitude && latitude;
  return {
    cv,
    lc: isIos ? cv : settings.http.clientCode,
    cc: channel ?? '',
    smid: Fetcher.smid,
    devi: Fetcher.devi,
    cpu: '',
    oaid: Fetcher.oaid,
    oaid_sm: Fetcher.oaid_sm,
    aid: isIos ? '' : (deviceData?.androidId ?? ''),
    idfa: isIos ? (idfa ?? '') : '',
    meid: ImeiEncrytion.entry(Fetcher.imei),
    osversion: deviceData ? osVersion : '',
    ua,
    conn,
    ongd: isPlaceKnown ? ImeiEncrytion.entry(longitude) : '',
    atid: isPlaceKnown ? ImeiEncrytion.entry(latitude) : '',
    logid: logId,
  };
}

export function withQuery(url: string, query: Json = {}): string {
  const text = queryText(query);
  // "/a?x=1" with { y: 2 } becomes "/a?x=1&y=2"; an empty query leaves the address as it is.
  return text ? `${url}${url.includes('?') ? '&' : '?'}${text}` : url;
}

/** "k" without a value, "k=" for an empty text, lists repeat their key, maps write "k[inner]". */
function queryText(query: Json): string {
  const pair = (key: string, value: unknown) =>
    value == null ? encodeQueryComponent(key) : `${encodeQueryComponent(key)}=${encodeQueryComponent(String(value))}`;
  return Object.entries(query)
    .flatMap(([key, value]) => {
      // { id: [1, 2] } gives "id=1&id=2", and an empty list leaves no trace of its key.
      if (Array.isArray(value)) return value.map((item) => pair(key, item));
      // Goes one level deep: a list inside a map is written as one text, "1,2".
      if (isMap(value)) return Object.entries(value).map(([inner, item]) => pair(`${key}[${inner}]`, item));
      return pair(key, value);
    })
    .join('&');
}
