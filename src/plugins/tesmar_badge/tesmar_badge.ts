import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('com.tesmar.morva/badge');

export const TesMarBadge = {
  /** Sets the number on the app's icon. Android only. */
  async updateBadgeCount(count: number): Promise<boolean | undefined> {
    if (hostPlatform() === 'android') return channel.invoke<boolean>('updateBadgeCount', { count });
  },
};
