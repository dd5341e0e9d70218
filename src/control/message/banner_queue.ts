import { emiter } from '#/base/events';
import { Dadavav } from '#/model/dadavav';
import type { GlobalFloatMsgBase } from '#/model/global_float_msg';

declare module '#/base/events' {
  interface AppEvents {
    /** A banner has joined the queue of `Dadavav`. */
    global_float_msg_add: GlobalFloatMsgBase;
  }
}

/** In milliseconds: older banners are not shown any more. */
export const OUTDATED = 5 * 60_000;

/** Adds a banner to the queue. `isUrgent`: before all others. */
export function queueBanner(banner: GlobalFloatMsgBase, isUrgent = false) {
  const { globalFloatMsgQueue: queue } = Dadavav.instance;
  dropOutdated();
  banner.queuedAt = Date.now();
  if (isUrgent) queue.unshift(banner);
  else queue.push(banner);
  emiter.emit('global_float_msg_add', banner);
}

/** The banner whose turn it is. It stays in the queue until `endBanner`. */
export function nextBanner(): GlobalFloatMsgBase | undefined {
  dropOutdated();
  return Dadavav.instance.globalFloatMsgQueue.find(({ isPlaying }) => !isPlaying);
}

export function endBanner(banner: GlobalFloatMsgBase) {
  const { globalFloatMsgQueue: queue } = Dadavav.instance;
  const at = queue.indexOf(banner);
  if (at >= 0) queue.splice(at, 1);
}

function dropOutdated() {
  const { globalFloatMsgQueue: queue } = Dadavav.instance;
  const isOld = ({ isPlaying, queuedAt }: GlobalFloatMsgBase) => !isPlaying && Date.now() - queuedAt > OUTDATED;
  const kept = queue.findIndex((banner) => !isOld(banner));
  queue.splice(0, kept < 0 ? queue.length : kept);
}
