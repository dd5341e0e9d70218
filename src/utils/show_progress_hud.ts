import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { MethodChannel, type PlatformError } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('morva.channel.progressHud');

/** Milliseconds until the sign is shown: most answers are here sooner. */
const MOMENT = 300;

/** What the user waits for now. */
const awaited = new Set<Promise<unknown>>();
/** Those of them that take longer: the sign stays until all of these are over. */
const slow = new Set<Promise<unknown>>();

const ask = (method: 'showHud' | 'dismissHud') =>
  channel.invoke(method).catch((error: PlatformError) => Logger.warning(error.message));

/** The sign that something takes a while. Its promises needn't be awaited. */
export const ShowProgressHud = {
  showProgressHud: () => ask('showHud'),
  dismissHud: () => ask('dismissHud'),

  /** Shows it while the user waits for `work` after a tap, once that takes longer than a moment. */
  async during<T>(work: Promise<T>): Promise<T> {
    const before = nav.stack;
    const timer = setTimeout(() => {
      if (!nav.stack.every((route) => before.includes(route))) return; // something has opened: a question, or the result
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
  /** True while the user waits for something. Prompts hold back then. */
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
