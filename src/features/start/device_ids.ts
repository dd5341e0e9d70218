import { ztAction } from '#/api/dorv_zt_action';
import { Fetcher } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { heartbeat, maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { LoginNotification } from '#/features/login/login_notification';
import { decodeExtraJson } from '#/model/extra_json';
import { hostPlatform } from '#/platform/host';
import { HuaweiMarketChannelPlugin } from '#/plugins/install_channel/install_channel';
import { OaidPlugin } from '#/plugins/oaid_plugin/oaid_plugin';
import { Shuzilm } from '#/plugins/shuzilm/shuzilm';
import { attempt } from '#/utils/attempt';

/** Milliseconds between the attempts to get the id on Android. */
const PAUSES = [0, 2000, 5000, 10_000];

/** The advertising id. */
export async function initOAID() {
  const code = await OaidPlugin.fetchDeviceIds(({ oaid }) => {
    if (typeof oaid !== 'string' || !oaid) return;
    Fetcher.oaid = oaid;
    heartbeat();
  });
  Logger.info(`initOAID, start fetch devices id, errorCode = ${code}`);
}

/** The phone's fingerprint id. It comes as an event or, on Android, as the answer to a question, maybe as both. */
export async function initShuzilm() {
  Shuzilm.init();
  Shuzilm.onIDBackListener(hear);
  if (hostPlatform() === 'ios') return;
  void attempt('shuzilm oaid', async () => {
    Fetcher.oaid_sm = await Shuzilm.getOaid();
  });
  for (const pause of PAUSES) {
    if (pause) await new Promise((next) => setTimeout(next, pause));
    if (Fetcher.smid) return;
    await attempt('shuzilm smid', async () => keepSmid(await Shuzilm.getSmid()));
  }
}

function hear(told: string) {
  if (hostPlatform() === 'ios') return void keepSmid(told);
  const { smid, oaid } = decodeExtraJson(told);
  if (typeof smid === 'string') void keepSmid(smid);
  else if (typeof oaid === 'string') Fetcher.oaid_sm = oaid;
}

async function keepSmid(smid: string) {
  if (!smid || smid === Fetcher.smid) return;
  Fetcher.smid = smid;
  heartbeat();
  await ztAction.updateLogId();
  void LoginNotification.instance.loadConfig();
  loginAction.reportSmid();
  await reportHuaweiMarketChannelTraceId();
}

async function reportHuaweiMarketChannelTraceId() {
  if (HuaweiMarketChannelPlugin.hasReportMarketTrackId) return;
  const label = await HuaweiMarketChannelPlugin.getMarketTrackId();
  if (!label || HuaweiMarketChannelPlugin.hasReportMarketTrackId) return;
  HuaweiMarketChannelPlugin.hasReportMarketTrackId = true;
  maidianApi.upload('huawei_virtual_channel', 'basic', { label }, { realTime: true });
}
