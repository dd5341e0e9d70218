import { isMap, type Json } from '#/base/record';
import { EventChannel, MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar/oaid_plugin');
const events = new EventChannel('com.tesmar/oaid_event');

const RESULTS: Record<number, string> = {
  1008610: 'INIT_INFO_RESULT_OK',
  1008611: 'INIT_ERROR_MANUFACTURER_NOSUPPORT',
  1008612: 'INIT_ERROR_DEVICE_NOSUPPORT',
  1008613: 'INIT_ERROR_LOAD_CONFIGFILE',
  1008614: 'INIT_INFO_RESULT_DELAY',
  1008615: 'INIT_ERROR_SDK_CALL_ERROR',
  1008616: 'INIT_ERROR_CERT_ERROR',
};

let tell: (ids: Json) => void = () => {};
let isListening = false;

/** The advertising id of Android phones. */
export const OaidPlugin = {
  /** Returns the service's result code. The ids come later, to the latest callback. */
  async fetchDeviceIds(callback: (ids: Json) => void): Promise<number> {
    if (hostPlatform() !== 'android') return 0;
    tell = callback;
    if (!isListening) events.listen((ids) => isMap(ids) && tell(ids));
    isListening = true;
    const code = await channel.invoke<number>('fetchDeviceIds');
    if (RESULTS[code]) console.info(`fetchDeviceIds: ${RESULTS[code]}`);
    return code;
  },
};
