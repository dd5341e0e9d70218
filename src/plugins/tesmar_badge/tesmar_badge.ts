import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/badge');

export const TesMarBadge = {
  /** The number on the app's icon. iPhones take it from the notices themselves. */
  updateBadgeCount: async (count: number): Promise<boolean | undefined> =>
    hostPlatform() === 'android' ? channel.invoke<boolean>('updateBadgeCount', { count }) : undefined,
};
