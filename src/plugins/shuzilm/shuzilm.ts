import { EventChannel, MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('com.tesmar.morva/shuzilm');
const events = new EventChannel('com.tesmar.morva/shuzilmEvent');

/** The service that knows a phone again. */
export const Shuzilm = {
  init: () => void channel.invoke('init').catch(() => {}), // what it finds out comes as events
  getStatus: () => channel.invoke<string>('getStatus'),
  /** The advertising id as this service sees it. */
  getOaid: () => channel.invoke<string>('getOaid'),
  getSmid: () => channel.invoke<string>('getSmid'),
  /** Android tells JSON with "smid" or "oaid", an iPhone the id itself. The result ends it. */
  onIDBackListener: (listener: (told: string) => void) =>
    events.listen((told) => {
      if (typeof told === 'string') listener(told);
    }),
};
