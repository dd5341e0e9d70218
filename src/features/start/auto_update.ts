import { Linking } from 'react-native';
import { entriesOf, updateKeys, ztAction } from '#/api/dorv_zt_action';
import { announce } from '#/api/request';
import { Logger } from '#/base/logger';
import { beforeLogon } from '#/control/config/before_logon';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isOn, take } from '#/control/config/setting';
import type { UpdateCheckModel } from '#/model/app_store';
import { Dadavav } from '#/model/dadavav';
import { connectivity } from '#/platform/device/connectivity';
import { installPackage } from '#/platform/device/installer';
import { hostPlatform } from '#/platform/host';
import { getUpdateDialogPopLastTime } from '#/utils/prefs/login';
import { hasPassed } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { fetchPackage, isPackageReady } from './update_package';

declare module '#/base/events' {
  interface AppEvents {
    update_failed: undefined;
    update_installing: undefined;
  }
}

const THREE_DAYS = 259_200_000;

/** How a newer build is offered. Larger numbers offer none, and negative ones count as `optional`. */
const Urgency = { none: 0, forced: 1, optional: 2, silent: 3, rarely: 4, rarelyAndSilent: 5 };

const config = DorvZTConfigManager.instance;

/** Updates of the app, which the remote configuration announces. */
export const AutoUpdate = {
  get checkResult(): UpdateCheckModel | undefined {
    return config.versionUpdateCheckResultOnAppStart;
  },

  get updateType(): number {
    return config.versionUpdateTypeOnAppStart;
  },

  /** Whether there is a newer build. */
  versionCheck: () => (AutoUpdate.checkResult?.updateNum ?? 0) > Number(Dadavav.instance.buildNumber),

  /** The user can't go on without the newer build. */
  get isForeUpdate(): boolean {
    return AutoUpdate.updateType === Urgency.forced && AutoUpdate.versionCheck();
  },

  /** An offer that was closed isn't shown again for three days. */
  hasThreeDayLimit: () => [Urgency.rarely, Urgency.rarelyAndSilent].includes(AutoUpdate.updateType),

  /** Asks the server whether there is a newer build. Undefined if it doesn't answer. */
  async tryUpdateManual(): Promise<boolean | undefined> {
    const [key] = updateKeys();
    const answer = await ztAction.doGetDynConfigByKeys([key]);
    if (answer.errorCode !== 0) return;
    const entries = entriesOf(answer);
    take(config, beforeLogon, entries);
    return entries.some((entry) => entry.key === key && isOn(entry) && AutoUpdate.versionCheck());
  },

  /** Whether to offer the newer build now. A silent update is downloaded first, over Wi-Fi only. */
  async canPopUpdateDialog(): Promise<boolean> {
    const { checkResult: build, updateType: type } = AutoUpdate;
    if (type === Urgency.none || type > Urgency.rarelyAndSilent || !build?.url || !AutoUpdate.versionCheck())
      return false;
    if (AutoUpdate.hasThreeDayLimit() && !hasPassed(THREE_DAYS, getUpdateDialogPopLastTime())) return false;
    if (type !== Urgency.silent && type !== Urgency.rarelyAndSilent) return true;
    if (hostPlatform() === 'ios') return type === Urgency.rarelyAndSilent;
    if (await isPackageReady(build)) return true;
    void fetchSilently(build);
    return false;
  },

  /** An iPhone opens the store. Android downloads and installs the package; events tell how far it is. */
  async executeUpdate(): Promise<void> {
    const build = AutoUpdate.checkResult;
    if (!build) return;
    if (hostPlatform() === 'ios') {
      await Linking.openURL(build.url).catch(() => showToastWidget('无法打开链接的url'));
      return;
    }
    try {
      const path = await fetchPackage(build);
      announce('update_installing');
      await installPackage(path);
    } catch (error) {
      Logger.error(`auto update failed with ${error}`);
      showToastWidget('更新失败，请稍后再试');
      announce('update_failed');
    }
  },
};

async function fetchSilently(build: UpdateCheckModel) {
  try {
    if ((await connectivity.current()) === 'wifi') await fetchPackage(build);
    else Logger.info('apk download connectivity is not wifi');
  } catch (error) {
    Logger.info(`apk download failed: ${error}`);
  }
}
