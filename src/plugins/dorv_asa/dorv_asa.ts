import { at, int, record, text } from '#/base/record';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('dorv_asa');

/** The outcome of a step. Code 0 is success. */
export class ZQASAResponse extends record({ code: at('dm_error', int()), errorMsg: text() }) {}

const ask = async (method: string, args?: object) =>
  hostPlatform() === 'ios' ? ZQASAResponse.fromJson(await channel.invoke<unknown>(method, args)) : undefined;

/** Finds the advertisement in Apple's store that led to the install, and reports it to an address. iPhones only. */
export const DorvAsa = {
  init: (address: string) => ask('init', { retry_upload_interval: 15, attribution_url: address }),
  uploadAttribution: () => ask('uploadAttribution'),
};
