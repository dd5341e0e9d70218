import { expect, test, vi } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { streamEngine } from '#/platform/stream/engine';
import { initZegoSdk } from './streaming_sdk';

test('what the server sets of the streams holds also where it says so late', async () => {
  const set = vi.spyOn(streamEngine, 'setConfig').mockResolvedValue();
  const config = DorvZTConfigManager.instance;
  let tell = () => {};
  config.beforeLogonTold = new Promise<void>((told) => (tell = told));
  expect(await initZegoSdk()).toBe(0);
  config.zegoInitConfig = ['room_retry_time=30'];
  tell();
  await vi.waitFor(() => expect(set.mock.calls).toEqual([['room_retry_time=30']]));
});
