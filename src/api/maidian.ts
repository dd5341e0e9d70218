import { gzip } from '#/base/crypto';
import { Logger } from '#/base/logger';
import { withQuery } from '#/base/query';
import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import type { UserInfo } from '#/model/user';
import { hostPlatform } from '#/platform/host';
import { DorvDataAnalytics } from '#/plugins/dorv_data_analytics/dorv_data_analytics';
import { encrypt } from '#/utils/encrypt';
import { ImeiEncrytion } from '#/utils/imei_encryption';
import { mayTellOfUser } from '#/utils/prefs/login';
import { commonQuery, Fetcher } from './fetcher';

export type LogType = 'click' | 'visit' | 'basic' | 'quality' | 'action' | 'batch' | 'other';

const HEARTBEAT = 'pirvane_app_heartbeat';
const MINUTE = 60_000;

/**
 * Records what happens in the app:
 *
 *   maidianApi.upload('feed_exposure', 'visit', { feed_id: id });
 *
 * A record is sent at once and never waited for. A failed one is lost.
 */
class LogUpload {
  /** "source_info" of the link that was opened last. */
  linkSource = '';
  readonly #session = encrypt.getMd5(String(Date.now()));
  #nextSeq = 1;

  /** `realTime`: Android's collector sends the record without waiting for more. */
  upload(event: string, type: LogType, info: Json = {}, { realTime = false } = {}) {
    if (!mayTellOfUser()) return;
    try {
      const eid = event.trim();
      const details = textsOf(info);
      const record = this.#record(eid, type, details);
      if (hostPlatform() === 'android') collect({ eid, path: false, isRealTime: realTime, etype: type }, record);
      else send(eid, record);
      const text = Object.keys(details).length ? JSON.stringify(details) : '';
      Logger.info(`maidian upload log success with eid: ${eid},info: ${text}`);
    } catch (error) {
      Logger.info(`maidian upload log failed with error: ${error}`);
    }
  }

  #record(eid: string, type: LogType, details: Json): Json {
    const { currentLogonUser: user, isAway, logId } = Dadavav.instance;
    const time = String(Date.now());
    const id = String(user?.id ?? 0);
    const { salt, shortIdSalt } = settings.analytics;
    return {
      seq: eid === HEARTBEAT ? 0 : this.#nextSeq++,
      md_eid: eid,
      md_mod: isAway ? '0' : '1',
      md_session: this.#session,
      md_etype: type,
      md_userid: id,
      md_etime: time,
      logid: logId,
      atid: ImeiEncrytion.entry(Fetcher.latitude),
      ongd: ImeiEncrytion.entry(Fetcher.longitude),
      location: user?.location ?? '',
      md_einfo: { start_time: time, source_info: this.linkSource, ...details },
      md_chk: encrypt.getMd5(time + id + salt + this.#session + (id.length < 5 ? shortIdSalt : '')),
    };
  }
}

export const maidianApi = new LogUpload();

/** Reports that the app is running, with the phone's ids as far as they are known. */
export const heartbeat = () => maidianApi.upload(HEARTBEAT, 'batch', {}, { realTime: true });

/** Reports the start, and then a heartbeat every minute. The result ends it. */
export function beginHeartbeat(): () => void {
  maidianApi.upload('pirvane_app_startup', 'batch', {}, { realTime: true });
  heartbeat();
  const timer = setInterval(heartbeat, MINUTE);
  return () => clearInterval(timer);
}

export const MaidianUtils = {
  /** A person was shown in a list; positions count from 0. */
  reportMaidian(position: number, user?: UserInfo) {
    if (!user) return;
    maidianApi.upload('first_show_stranger', 'visit', {
      uid: user.id,
      tab_key: 'recommend',
      position: position + 1,
      status: statusOf(user),
      distance: user.distance,
      token: user.token,
      type: user.conditionType,
    });
  },

  /** A moment was shown. */
  reportDynamicMaidian(position: unknown, moment: DynamicInfo, tabKey: string) {
    maidianApi.upload('feed_exposure', 'visit', {
      feed_id: moment.feedIdS,
      tab_key: tabKey,
      topic: moment.content?.topic?.[0]?.topicName,
      position,
      token: moment.token,
      publisher_id: moment.user?.id,
      tag: moment.relation,
    });
  },
};

function statusOf({ liveinfo, alinestatus, onlineStatus }: UserInfo) {
  if (liveinfo?.state === 1) return 'blind_date';
  const status = alinestatus === -1 ? onlineStatus : alinestatus;
  return ({ 0: 'online', 2: 'just_online' } as Record<number, string>)[status] ?? 'offline';
}

const textsOf = (info: Json): Json =>
  Object.fromEntries(
    Object.entries(info)
      .filter(([key]) => key)
      .map(([key, value]) => [key.trim(), textOf(value).trim()]),
  );

const textOf = (value: unknown): string =>
  Array.isArray(value) ? `[${value.map(textOf).join(', ')}]` : String(value ?? '');

function phone(id: Json, check: Json = {}): Json {
  const { cc, cv, devi, smid, oaid, oaid_sm, aid, osversion, idfa, ua } = commonQuery();
  const idfv = hostPlatform() === 'ios' ? (Dadavav.instance.idfv ?? '') : '';
  return { cc, cv, devi, smid, oaid, oaid_sm, aid, osversion, ...id, idfa, idfv, ...check, ua };
}

/** Android phones have a collector of their own. */
function collect(about: Json, record: Json) {
  const device = phone({ meid: ImeiEncrytion.entry(Fetcher.imei) });
  DorvDataAnalytics.track({ ...about, cpu: '', ...device, ...record }).catch((error) =>
    Logger.info(`check failed with error: ${error}`),
  );
}

function send(eid: string, record: Json) {
  const url = withQuery(`${settings.hosts.analytics}/log/upload`, phone({ imei: Fetcher.imei }, { eid_check: eid }));
  const body = gzip(JSON.stringify(record)) as BodyInit;
  fetch(url, { method: 'POST', headers: { 'Content-Type': 'gzip' }, body }).catch((error) =>
    Logger.error(`request ${url} error: ${error}`),
  );
}
