import type { Json } from '#/model/record';
import { MethodChannel, PlatformError } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/tesmar_push');

/** What the push service tells. */
const EVENTS = [
  'onOpenNotification',
  'onReceiveMessage',
  'onReceiveNotification',
  'onReceiveNotificationAuthorization',
] as const;

export type PushHandlers = Record<(typeof EVENTS)[number], (payload: Json) => void>;

const isDone = async (method: string, userId: number | undefined) =>
  !!userId && (await channel.invoke<number>(method, { userId })) === 0;

/** Notices that come while the app is away. */
export const TesmarPush = {
  /** An iPhone asks its user for leave here. */
  async setupTesmarPush() {
    if (hostPlatform() === 'ios') await channel.invoke('setupPush', { globalUseTestEnv: false });
  },

  // From its login to its logout the phone gets what is for the user.
  bindPushUserId: (userId: number | undefined) => isDone('bindUserId', userId),
  unBindPushUserId: (userId: number | undefined) => isDone('unBindUserId', userId),

  addEventHandler(handlers: PushHandlers) {
    channel.setHandler(async (method, payload) => {
      const event = EVENTS.find((name) => name === method);
      if (!event) throw new PlatformError('unsupported', 'Unrecognized Event');
      handlers[event]((payload ?? {}) as Json);
    });
  },
};
