import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';
import { Tracer } from './tracer';

const channel = new MethodChannel('com.tesmar.morva/trace_plugin');

/** Reports how long the start took, on Android only. */
export const TracerReport = {
  /** The steps that have ended since the last report. */
  reportTraceEvent() {
    for (const event of Tracer.takeFinished()) report('shell_trace_event', event);
  },

  /** The steps that Android measured before the app's own code ran. */
  async reportPlatformTraceEvent() {
    if (hostPlatform() !== 'android') return;
    const events = await channel.invoke<Json[] | undefined>('dumpTraceEvent');
    for (const event of events ?? []) report('platform_trace_event', event);
  },
};

function report(id: string, event: Json) {
  if (hostPlatform() !== 'android') return;
  Logger.info(`${id} : ${JSON.stringify(event)}`);
  maidianApi.upload(id, 'basic', event);
}
