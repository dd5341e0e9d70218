import { provideEvents, provideMethods } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';
import { randomHex } from '#/platform/random_hex';
import { credentials } from '#/platform/storage/credentials';
import { keyValues } from '#/platform/storage/key_value';

/** A random id in place of one of the phone's own. It lasts as long as the app's data. */
function idOf(name: string): string {
  const key = `device_ids/${name}`;
  const id = keyValues.get(key) ?? randomHex(16);
  keyValues.set(key, id);
  return id;
}

provideMethods('com.tesmar.morva/shuzilm', () => ({
  init() {},
  getStatus: () => 'ok',
  getSmid: () => idOf('smid'),
  getOaid: () => idOf('oaid'),
}));

/** Sends the ids once to each listener. */
provideEvents('com.tesmar.morva/shuzilmEvent', (send) => {
  const smid = idOf('smid');
  return later(() => send(hostPlatform() === 'ios' ? smid : JSON.stringify({ smid, oaid: idOf('oaid') })));
});

const INIT_INFO_RESULT_OK = 1008610;
let tellOaid: ((event: unknown) => void) | undefined;

provideEvents('com.tesmar/oaid_event', (send) => {
  tellOaid = send;
  return () => {
    tellOaid = undefined;
  };
});

provideMethods('com.tesmar/oaid_plugin', () => ({
  fetchDeviceIds() {
    later(() => tellOaid?.({ oaid: idOf('oaid') }));
    return INIT_INFO_RESULT_OK;
  },
}));

provideMethods('morva.channel.keyChain', () => ({
  /** An iPhone's protected storage outlives the app. */
  async idfv() {
    const id = (await credentials.read('idfv')) ?? randomHex(16).toUpperCase();
    await credentials.write('idfv', id);
    return id;
  },
}));

// The build for a store replaces these marks.
provideMethods('com.tesmar.morva/hume', () => ({ getChannel: () => '' }));
provideMethods('vas_dolly', () => ({ getChannel: () => 'TG000017151' }));
provideMethods('com.tesmar.morva/huawei_market_channel', () => ({ getMarketTrackId: () => '' }));

function later(work: () => void) {
  const timer = setTimeout(work);
  return () => clearTimeout(timer);
}
