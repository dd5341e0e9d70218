import { Logger } from '#/base/logger';
import { MethodChannel, type PlatformError } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('morva.channel.progressHud');

const ask = (method: 'showHud' | 'dismissHud') =>
  channel.invoke(method).catch((error: PlatformError) => Logger.warning(error.message));

/** The phone's own sign that something takes a while. Nobody needs to wait for it to come or go. */
export const ShowProgressHud = {
  showProgressHud: () => ask('showHud'),
  dismissHud: () => ask('dismissHud'),

  /** Writes down when an iPhone is short of memory. */
  init() {
    channel.setHandler(async (method) => {
      if (hostPlatform() === 'ios' && method === 'onApplicationDidReceiveMemoryWarning')
        Logger.info('iOS:收到系统的内存警告');
    });
  },
};
