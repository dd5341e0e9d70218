import { Logger } from '#/base/logger';
import { isTrusted } from '#/base/origin';
import { isMap, type Json, map, text } from '#/base/record';
import { whenCredited } from '#/features/wallet/pay_adapter';
import { refuse } from './refuse';
import type { WebHost } from './web_host';

/** The page that sent the last message. It may have started a payment. */
let latest: WebHost | undefined;
let stopListening = () => {};

/**
 * Receives messages of web pages: `QVBridge.postMessage('{"message": "show_toast", "data": {…}}')`. `messages.ts` lists
 * what they do. Only pages of the app's own sites can send them.
 */
export const jsBridge = {
  channelName: 'QVBridge',

  /** `origin`: the site that has sent it. Never fails: a message that can't be read has no effect. */
  async jsCallBack(said: string, origin: string, host: WebHost) {
    if (!isTrusted(origin)) return Logger.warning(`web page of ${origin || 'an unknown site'} may not call the app`);
    if (host !== latest) followPayments(host);
    try {
      const envelope = read(said);
      const type = envelope && text('').read(envelope.message);
      const data = envelope?.data == null ? undefined : map({}).read(envelope.data);
      const { messages, needData } = await import('./messages');
      const act = type && Object.hasOwn(messages, type) ? messages[type] : undefined;
      if (!act || (!data && needData.has(type ?? ''))) refuse();
      else await act(data ?? {}, host);
    } catch (error) {
      Logger.error(`web page's message failed with ${error}`);
    }
  },
};

/** Reloads the page after a payment, so that it shows the new balance. */
function followPayments(host: WebHost) {
  latest = host;
  stopListening();
  stopListening = host.listen('morva_pay_callback', () => whenCredited(host, () => host.options.page()?.reload()));
}

/** Undefined if the text has no "message". */
function read(said: string): Json | undefined {
  const envelope: unknown = JSON.parse(said);
  if (envelope === null) return;
  if (!isMap(envelope)) throw new TypeError('not a record');
  return envelope.message == null ? undefined : envelope;
}
