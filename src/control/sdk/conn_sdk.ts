import { Logger } from '#/base/logger';
import { settings } from '#/config/settings';
import { receiveConnMessage } from '#/control/message/global_float';
import { Dadavav } from '#/model/dadavav';
import { CommonPlugin, type ConnStateObserver } from '#/plugins/common_plugin/common_plugin';
import { ConnsdkPlugin } from '#/plugins/connsdk_plugin/connsdk_plugin';

const log = (event: string) => Logger.info(`connsdk_state_observer, ${event}`);

const observer: ConnStateObserver = {
  onLoginResult: (success) => log(`onLoginResult--->success:${success}`),
  onExceptionCaught: (message) => log(`onExceptionCaught--->message:${message}`),
  onConnectSuccess: (addr, cost) => log(`onConnectSuccess --->addr: ${addr} --->cost: ${cost}`),
  onConnectFailed: (cause, cost) => log(`onConnectFailed--->cause: ${cause} --->cost:${cost}`),
  onConnectBreak: () => log('onConnectBreak'),
};

/** Ends the current login. It remembers the user, since `currentLogonUser` may be unset by then. */
let logOut = () => {};

export function initConnsdk() {
  Logger.info('build & init connSDK');
  const { appKey, business, host, testHost } = settings.conn;
  CommonPlugin.build({ appKey, cv: Dadavav.instance.cv, session: business, host, testHost, isPublicEnv: 1 }, observer);
  ConnsdkPlugin.init();
}

/** Logs the user in, and subscribes to broadcasts. */
export function connSDKLogin() {
  Logger.info('connSDKLogin');
  const user = Dadavav.instance.currentLogonUser;
  if (!user) return;
  CommonPlugin.userDidLogin(user.id, user.token);
  const endBroadcasts = ConnsdkPlugin.subscribeGlobalBroadcast((content) => void receiveConnMessage(content));
  logOut = () => {
    endBroadcasts();
    CommonPlugin.userDidLogout(user.id);
  };
}

export function connSDKLogout() {
  Logger.info('connSDKLogout');
  logOut();
  logOut = () => {};
}

/**
 * Subscribes to the server's messages about a scene, for example a room by its id. Messages sent while the connection is lost
 * don't arrive later. The result ends the subscription.
 */
export function subscribeZTMessage(scene: string, listener: (content: string) => void): () => void {
  const { id = null, nick = null } = Dadavav.instance.currentLogonUser ?? {};
  Logger.info(`user id ${id},id: ${nick},subscribe scene_id ${scene}`);
  const end = ConnsdkPlugin.subscribeMessage(scene, listener);
  return () => {
    Logger.info(`user id ${id}, id: ${nick},unsubscribe scene_id ${scene}`);
    end();
  };
}
