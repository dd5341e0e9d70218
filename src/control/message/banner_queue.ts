import { emiter } from '#/base/events';
import type { GlobalFloatMsgBase } from '#/model/global_float_msg';

declare module '#/base/events' {
  interface AppEvents {
    /** A banner has joined the queue. */
    global_float_msg_add: GlobalFloatMsgBase;
  }
}

/** Banners that wait to be shown, the next one first, and the one that is shown. */
export const globalFloatMsgQueue: GlobalFloatMsgBase[] = [];

/** In milliseconds: older banners are not shown any more. */
export const OUTDATED = 5 * 60_000;

/** Adds a banner to the queue. `isUrgent`: before all others. */
export function queueBanner(banner: GlobalFloatMsgBase, isUrgent = false) {
  dropOutdated();
  banner.queuedAt = Date.now();
  if (isUrgent) globalFloatMsgQueue.unshift(banner);
  else globalFloatMsgQueue.push(banner);
  emiter.emit('global_float_msg_add', banner);
}

/** The banner whose turn it is. It stays in the queue until `endBanner`. */
export function nextBanner(): GlobalFloatMsgBase | undefined {
  dropOutdated();
  return globalFloatMsgQueue.find(({ isPlaying }) => !isPlaying);
}

export function endBanner(banner: GlobalFloatMsgBase) {
  const at = globalFloatMsgQueue.indexOf(banner);
  if (at >= 0) globalFloatMsgQueue.splice(at, 1);
}

function dropOutdated() {
  const isOld = ({ isPlaying, queuedAt }: GlobalFloatMsgBase) => !isPlaying && Date.now() - queuedAt > OUTDATED;
  const kept = globalFloatMsgQueue.findIndex((banner) => !isOld(banner));
  globalFloatMsgQueue.splice(0, kept < 0 ? globalFloatMsgQueue.length : kept);
}
