import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { MethodChannel, type PlatformError } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('morva.channel.progressHud');

/** In milliseconds. Most answers are here sooner, and nobody needs to see that they were waited for. */
const MOMENT = 300;

/** What the user waits for now. */
const awaited = new Set<Promise<unknown>>();
/** What of it takes longer: the sign stays until all of that is over. */
const slow = new Set<Promise<unknown>>();

const ask = (method: 'showHud' | 'dismissHud') =>
  channel.invoke(method).catch((error: PlatformError) => Logger.warning(error.message));

/** The phone's own sign that something takes a while. Nobody needs to wait for it to come or go. */
export const ShowProgressHud = {
  showProgressHud: () => ask('showHud'),
  dismissHud: () => ask('dismissHud'),

  /** Shows it while the user waits for `work` after a tap, once that takes longer than a moment. */
  async during<T>(work: Promise<T>): Promise<T> {
    const before = nav.stack;
    const timer = setTimeout(() => {
      if (!nav.stack.every((route) => before.includes(route))) return; // he is asked something, or has got it
      slow.add(work);
      void ShowProgressHud.showProgressHud();
    }, MOMENT);
    awaited.add(work);
    try {
      return await work;
    } finally {
      clearTimeout(timer);
      awaited.delete(work);
      if (slow.delete(work) && !slow.size) void ShowProgressHud.dismissHud();
    }
  },
  /** The user waits for something: nothing is to come by itself. */
  get isAwaited(): boolean {
    return awaited.size > 0;
  },

  /** Writes down when an iPhone is short of memory. */
  init() {
    channel.setHandler(async (method) => {
      if (hostPlatform() === 'ios' && method === 'onApplicationDidReceiveMemoryWarning')
        Logger.info('iOS:收到系统的内存警告');
    });
  },
};
