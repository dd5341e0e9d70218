import { hostPlatform } from '#/platform/host';
import { randomHex } from '#/platform/random_hex';
import { keyValues } from '#/platform/storage/key_value';
import app from '../../../app.json';
import type { AppFacts, DeviceFacts } from './facts';

export const appFacts = (): AppFacts => ({
  name: app.expo.name,
  id: app.expo.android.package,
  version: app.expo.version,
  build: '1',
});

/** The phone that the browser stands for. */
export const deviceFacts = (): DeviceFacts =>
  hostPlatform() === 'ios'
    ? { manufacturer: 'Apple', model: 'iPhone14,2', systemVersion: '17.0', sdkLevel: 0, androidId: '' }
    : { manufacturer: 'Google', model: 'Pixel 8', systemVersion: '14', sdkLevel: 34, androidId: androidId() };

function androidId() {
  const id = keyValues.get('android_id') ?? randomHex(8);
  keyValues.set('android_id', id);
  return id;
}
