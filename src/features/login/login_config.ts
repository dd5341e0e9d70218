import { ztAction } from '#/api/dorv_zt_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { getLastLogId } from '#/utils/prefs/login';
import { within } from '#/utils/within';

export { setRcUser } from '#/control/sdk/sdk_adapter';

/** The longest wait for it, in milliseconds: the home page asks again for what it lacks. */
const PATIENCE = 3000;

/**
 * Loads the configuration for the user who has just come in. Never fails. It depends on the log id: after a login that is
 * asked for first. A returning user has one, and waits for a single answer: with `isReturning`, all is asked for at once,
 * and the home page asks for a newer log id.
 */
export const getLogid = ({ isReturning = false } = {}) => within(PATIENCE, load(isReturning));

async function load(isReturning: boolean) {
  const config = DorvZTConfigManager.instance;
  if (isReturning) Dadavav.instance.logId ||= getLastLogId();
  const own = UserConfigManager.instance.doGetCurrentUserConfig();
  if (!isReturning) await ztAction.updateLogId();
  const told = [own, config.loadDynConfigBeforeIndex(), isReturning && config.loadDynConfigBeforeLogon()];
  await Promise.all(told);
}
