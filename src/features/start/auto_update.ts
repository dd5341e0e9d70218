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

const THREE_DAYS = 259_200_000;

/** How much a newer build is wanted. Others than these offer none, but whatever is below 0 is optional. */
const Urgency = { none: 0, forced: 1, optional: 2, silent: 3, rarely: 4, rarelyAndSilent: 5 };

const config = DorvZTConfigManager.instance;

/** Newer builds of the app, as the remote configuration tells of them. */
export const AutoUpdate = {
  get checkResult(): UpdateCheckModel | undefined {
    return config.versionUpdateCheckResultOnAppStart;
  },

  get updateType(): number {
    return config.versionUpdateTypeOnAppStart;
  },

  /** Whether there is a newer build. */
  versionCheck: () => (AutoUpdate.checkResult?.updateNum ?? 0) > Number(Dadavav.instance.buildNumber),

  /** Nobody gets past it. */
  get isForeUpdate(): boolean {
    return AutoUpdate.updateType === Urgency.forced && AutoUpdate.versionCheck();
  },

  /** Whoever closes the offer isn't asked again for three days. */
  hasThreeDayLimit: () => [Urgency.rarely, Urgency.rarelyAndSilent].includes(AutoUpdate.updateType),

  /** The user asks. Nothing where the server doesn't answer: then what is known holds. */
  async tryUpdateManual(): Promise<boolean | undefined> {
    const [key] = updateKeys();
    const answer = await ztAction.doGetDynConfigByKeys([key]);
    if (answer.errorCode !== 0) return;
    const entries = entriesOf(answer);
    take(config, beforeLogon, entries);
    return entries.some((entry) => entry.key === key && isOn(entry) && AutoUpdate.versionCheck());
  },

  /** Whether to offer the newer build now. One that is to be fetched silently is, where that costs nothing. */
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

  /** Gets the newer build. On an iPhone the store does; on Android the events of the update tell how far it is. */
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
