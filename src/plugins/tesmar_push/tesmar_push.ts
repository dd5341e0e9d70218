import type { Json } from '#/base/record';
import { EventChannel, MethodChannel, PlatformError } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/tesmar_push');
const androidLink = new MethodChannel('com.tesmar.morva/push');
const androidLinks = new EventChannel('com.tesmar.morva/push_event');

/** The events of the push service. */
const EVENTS = [
  'onOpenNotification',
  'onReceiveMessage',
  'onReceiveNotification',
  'onReceiveNotificationAuthorization',
] as const;

type PushHandlers = Record<(typeof EVENTS)[number], (payload: Json) => void>;

const isDone = async (method: string, userId: number | undefined) =>
  !!userId && (await channel.invoke<number>(method, { userId })) === 0;

/** Push notifications. */
export const TesmarPush = {
  /** On iPhones: the link of a notification that was tapped before the home page was there. */
  data: '',

  /** iPhones only: asks the user for the permission to show notifications. */
  async setupTesmarPush() {
    if (hostPlatform() === 'ios') await channel.invoke('setupPush', { globalUseTestEnv: false });
  },

  // The phone gets the user's notifications from login to logout.
  bindPushUserId: (userId: number | undefined) => isDone('bindUserId', userId),
  unBindPushUserId: (userId: number | undefined) => isDone('unBindUserId', userId),

  /** Returns the link of the notification that started the app, once. */
  async takePushLink(): Promise<string | undefined> {
    if (hostPlatform() === 'android') return androidLink.invoke<string | undefined>('getPushLinkData');
    const { data } = TesmarPush;
    TesmarPush.data = '';
    return data;
  },

  /** Android only: called for each notification that is tapped while the app runs. The result ends it. */
  onPushLink(listener: (link: string) => void): () => void {
    if (hostPlatform() !== 'android') return () => {};
    return androidLinks.listen((link) => typeof link === 'string' && link && listener(link));
  },

  addEventHandler(handlers: PushHandlers) {
    channel.setHandler(async (method, payload) => {
      const event = EVENTS.find((name) => name === method);
      if (!event) throw new PlatformError('unsupported', 'Unrecognized Event');
      handlers[event]((payload ?? {}) as Json);
    });
  },
};
