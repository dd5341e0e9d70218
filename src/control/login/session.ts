import { ztAction } from '#/api/dorv_zt_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import type { UserInfo } from '#/model/user';
import { Dadavav } from '#/utils/dadavav';

export { setRcUser } from '#/control/sdk/sdk_adapter';

/** Whether this login still holds: a wait may outlast it. */
export const isLoggedIn = ({ session }: UserInfo) => Dadavav.instance.currentLogonUser?.session === session;

/** What the server wants of the app for the user who has come in. Never fails. */
export async function getLogid() {
  await ztAction.updateLogId();
  await DorvZTConfigManager.instance.loadDynConfigBeforeIndex();
  await UserConfigManager.instance.doGetCurrentUserConfig();
}
