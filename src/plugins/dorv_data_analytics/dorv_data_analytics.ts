import type { Json } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('dorv_data_analytics');

/** The plugin that collects what the app records. */
export const DorvDataAnalytics = {
  track: (record: Json) => channel.invoke('track', record),
};
