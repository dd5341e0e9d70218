/*
 * Hands the lower layers functions that read the shared configuration at each call, so values
 * loaded or reset later take effect without connecting again.
 */
import { sources } from '#/api/fetcher';
import { pictureScaling } from '#/base/picture_address';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { DorvZTConfigManager } from './remote_config';

/** Gives the layers below their part of the configuration. */
export function connectConfig() {
  const config = DorvZTConfigManager.instance;
  pictureScaling.isOn = () => config.scaleImageEnabled;
  sources.payHost = () => config.payHost;
  sources.reportsStreamFailures = () => config.isUploadZegoError;
  // Until a model is there, the answer is false.
  sources.leadsToTasks = () => config.taskCenterTaskABModel?.onoff ?? false;
  sources.isPersonalised = () => PrivacyGlobalManager.instance.privacyState === 'open';
}
