import { beginHeartbeat, maidianApi } from '#/api/maidian';
import { settings } from '#/config/settings';
import { LocationUtil } from '#/control/location_util';
import { initZegoSdk } from '#/control/sdk/streaming_sdk';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { AppleAsaManager } from './apple_asa_manager';
import './connections';
import { initOAID, initShuzilm } from './device_ids';
import { TracerReport } from './tracer_report';

type Step = [name: string, work: () => unknown, waitMs?: number];

let endHeartbeat = () => {};

/**
 * What is brought up before anybody logs in, in this order. Each step is begun when the one before it has handed off
 * its work; only one with `waitMs` holds up the others, for so long at most.
 */
const steps: readonly Step[] = [
  ['search ads', () => AppleAsaManager.getAppleAsaDataAndUpload(settings.hosts.searchAds)],
  ['progress hud', () => ShowProgressHud.init()],
  ['oaid', initOAID],
  ['shuzilm', initShuzilm],
  ['heartbeat', () => (endHeartbeat = beginHeartbeat())],
  ['streaming', initZegoSdk],
  ['last location', () => LocationUtil.loadLastUpdatedLocationCache()],
  ['connectivity', () => Dadavav.instance.listenConnectivityChange()],
  ['location', () => LocationUtil.requestLocationUpdateInSilentMode(), 300],
  ['done', () => maidianApi.upload('basic_after_app_init', 'basic', {}, { realTime: true })],
  ['platform trace', () => setTimeout(() => run('platform trace', TracerReport.reportPlatformTraceEvent), 2000)],
];

/** The start of the process: once, whatever becomes of it. */
export const AppStateUtil = {
  hasStarted: false,

  /** Never fails: a step that does, now or later, is logged and costs only itself. */
  async init() {
    if (AppStateUtil.hasStarted) return;
    AppStateUtil.hasStarted = true;
    for (const [name, work, waitMs = 0] of steps) {
      const done = run(name, work);
      if (waitMs) await Promise.race([done, new Promise((next) => setTimeout(next, waitMs))]);
    }
  },

  dispose() {
    endHeartbeat();
    Dadavav.instance.cancelListenConnectivityChange();
  },
};

async function run(name: string, work: () => unknown) {
  try {
    await work();
  } catch (error) {
    Logger.error(`start: ${name} failed with ${error}`);
  }
}
