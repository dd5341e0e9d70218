import type { Json } from '#/base/record';
import { EventChannel, MethodChannel, PlatformError } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/tesmar_push');
const androidLink = new MethodChannel('com.tesmar.morva/push');
const androidLinks = new EventChannel('com.tesmar.morva/push_event');

/** What the push service tells. */
const EVENTS = [
  'onOpenNotification',
  'onReceiveMessage',
  'onReceiveNotification',
  'onReceiveNotificationAuthorization',
] as const;

type PushHandlers = Record<(typeof EVENTS)[number], (payload: Json) => void>;

const isDone = async (method: string, userId: number | undefined) =>
  !!userId && (await channel.invoke<number>(method, { userId })) === 0;

/** Notices that come while the app is away. */
export const TesmarPush = {
  /** On an iPhone, the link of a notice that was tapped before the home page stood. */
  data: '',

  /** An iPhone asks its user for leave here. */
  async setupTesmarPush() {
    if (hostPlatform() === 'ios') await channel.invoke('setupPush', { globalUseTestEnv: false });
  },

  // From its login to its logout the phone gets what is for the user.
  bindPushUserId: (userId: number | undefined) => isDone('bindUserId', userId),
  unBindPushUserId: (userId: number | undefined) => isDone('unBindUserId', userId),

  /** The link of the notice that started the app. It is given once. */
  async takePushLink(): Promise<string | undefined> {
    if (hostPlatform() === 'android') return androidLink.invoke<string | undefined>('getPushLinkData');
    const { data } = TesmarPush;
    TesmarPush.data = '';
    return data;
  },

  /** Android tells here of each notice that is tapped while the app runs. The result ends it. */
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
