import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { MethodChannel, type PlatformError } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

declare module '#/base/events' {
  interface AppEvents {
    'ios.onApplicationDidBecomeActive': undefined;
    'ios.onApplicationDidResignActive': undefined;
    /** The system is short of memory: animations that run only for show end. */
    ios_close_animation: undefined;
  }
}

const channel = new MethodChannel('morva.channel.progressHud');

const ask = (method: 'showHud' | 'dismissHud') =>
  channel.invoke(method).catch((error: PlatformError) => console.warn(error.message));

/** The phone's own sign that something takes a while. Nobody needs to wait for it to come or go. */
export const ShowProgressHud = {
  showProgressHud: () => ask('showHud'),
  dismissHud: () => ask('dismissHud'),

  /** Hands on what an iPhone tells of the app. */
  init() {
    channel.setHandler(async (method) => {
      if (hostPlatform() !== 'ios') return;
      if (method === 'onApplicationDidBecomeActive') emiter.emit('ios.onApplicationDidBecomeActive');
      if (method === 'onApplicationDidResignActive') emiter.emit('ios.onApplicationDidResignActive');
      if (method !== 'onApplicationDidReceiveMemoryWarning') return;
      Logger.info('iOS:收到系统的内存警告');
      emiter.emit('ios_close_animation');
    });
  },
};
