import { ztAction } from '#/api/dorv_zt_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { getLastLogId } from '#/utils/prefs/login';
import { within } from '#/utils/within';

/** The longest wait in milliseconds. The home page asks again for what is missing. */
const PATIENCE = 3000;

/**
 * Loads the configuration of the user who has just logged in. Never fails. The server chooses it by a log id, which is
 * renewed first. `isReturning`: for a stored login. It uses the stored log id, so that all requests start at once, and
 * the home page renews the id.
 */
export const getLogid = ({ isReturning = false } = {}) => within(PATIENCE, load(isReturning));

async function load(isReturning: boolean) {
  const config = DorvZTConfigManager.instance;
  if (isReturning) Dadavav.instance.logId ||= getLastLogId();
  const userConfig = UserConfigManager.instance.doGetCurrentUserConfig();
  if (isReturning)
    await Promise.all([userConfig, config.loadDynConfigBeforeIndex(), config.loadDynConfigBeforeLogon()]);
  else {
    await ztAction.updateLogId();
    await Promise.all([userConfig, config.loadDynConfigBeforeIndex()]);
  }
}
