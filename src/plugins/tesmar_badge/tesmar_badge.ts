import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/badge');
let shown: number | undefined;

export const TesMarBadge = {
  /** The number on the app's icon. iPhones take it from the notices themselves. */
  async updateBadgeCount(count: number): Promise<boolean | undefined> {
    if (hostPlatform() !== 'android' || count === shown) return; // each message has all kinds counted anew
    shown = count;
    return channel.invoke<boolean>('updateBadgeCount', { count });
  },
};
