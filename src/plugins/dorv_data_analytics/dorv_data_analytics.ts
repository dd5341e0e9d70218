import type { Json } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('dorv_data_analytics');

/** Sends the statistics. */
export const DorvDataAnalytics = {
  track: (record: Json) => channel.invoke('track', record),
};
