import { EventChannel, MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('com.tesmar.morva/shuzilm');
const events = new EventChannel('com.tesmar.morva/shuzilmEvent');

/** The service that identifies devices. */
export const Shuzilm = {
  init: () => void channel.invoke('init').catch(() => {}), // the ids come as events
  getStatus: () => channel.invoke<string>('getStatus'),
  /** The advertising id as this service sees it. */
  getOaid: () => channel.invoke<string>('getOaid'),
  getSmid: () => channel.invoke<string>('getSmid'),
  /** On Android `told` is JSON with "smid" or "oaid", on iPhones the id itself. The result ends it. */
  onIDBackListener: (listener: (told: string) => void) =>
    events.listen((told) => {
      if (typeof told === 'string') listener(told);
    }),
};
