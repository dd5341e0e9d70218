import { Logger } from '#/base/logger';
import { isMap } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('com.dorv.besk/common_plugin');

/** Is told about the state of the long connection. Times are in milliseconds. */
export interface ConnStateObserver {
  onLoginResult(success: boolean): void;
  onExceptionCaught(message: string): void;
  onConnectSuccess(addr: string, cost: number): void;
  onConnectFailed(cause: string, cost: number): void;
  onConnectBreak(): void;
}

interface Settings {
  appKey: string;
  cv: string;
  /** The app's number with the service. */
  session: number;
  host: string;
  testHost: string;
  /** 0 uses the test host. */
  isPublicEnv: number;
}

const ask = (method: string, args: unknown) =>
  void channel.invoke(method, args).catch((error) => Logger.error(`${method} failed with ${error}`));

/** Opens the long connection, which reconnects by itself. `ConnsdkPlugin` receives its messages. */
export const CommonPlugin = {
  build(settings: Settings, observer: ConnStateObserver) {
    channel.setHandler(async (method, args) => {
      const { addr, cost, message, success } = isMap(args) ? args : {};
      if (method === 'onConnectSuccess') observer.onConnectSuccess(String(addr), Number(cost));
      else if (method === 'onConnectFail') observer.onConnectFailed(String(message), Number(cost));
      else if (method === 'onConnectBreak') observer.onConnectBreak();
      else if (method === 'onLoginResult') observer.onLoginResult(success === true);
      else if (method === 'onExceptionCaught') observer.onExceptionCaught(String(message));
    });
    ask('build', settings);
  },

  userDidLogin: (userID: number, session: string) => ask('userDidLogin', { userID, session }),
  userDidLogout: (userID: number) => ask('userDidLogout', userID),
};
