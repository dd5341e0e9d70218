import { expect, test, vi } from 'vitest';
import { texts } from '#/platform/storage/key_value.node';
import { LocalNotification } from './local_notification';

test('an app that has begun anew still knows by which notice it has called its user back', async () => {
  LocalNotification.sendNotificationWithLauncher({ deeplink: 'back' });
  const kept = [...texts];
  vi.resetModules();
  const phone = await import('#/platform/storage/key_value.node');
  for (const [key, text] of kept) phone.texts.set(key, text);
  const { LocalNotification: anew } = await import('./local_notification');
  expect(['back', 'another'].map(anew.isWayBack)).toEqual([true, false]);
});
