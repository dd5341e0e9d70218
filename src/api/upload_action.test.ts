/*
 * Runs the upload actions against a sandbox server, so files really travel and are fetched back by
 * their address. The upload host in the shared settings points to that server during the tests and
 * is put back afterwards. The log report is checked separately, by its request alone.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { settings } from '#/config/settings';
import '#/platform/channels/network';
import { md5Hex } from '#/base/crypto';
import { Dadavav } from '#/model/dadavav';
import * as host from '#/platform/host';
import { files } from '#/platform/storage/files';
import { startServices } from '../../sandbox/services';
import { expectRequests } from './expect_requests';
import { uploadImageAction, uploadLogAction, uploadVoiceAction } from './upload_action';

const { upload } = settings.hosts;
let services: Awaited<ReturnType<typeof startServices>>;

beforeAll(async () => {
  // Port 0 lets the system pick a free one, so the address is known only after the start.
  services = await startServices({ port: 0 });
  settings.hosts.upload = services.address.slice(0, -1);
  await files.write('/cache/a.m4a', 'sound');
});
afterAll(async () => {
  settings.hosts.upload = upload;
  await services.server.close();
});

const bytesAt = async (url: string) => (await fetch(url)).text();

test.each(['android', 'ios'] as const)('an %s phone uploads pictures and voices', async (system) => {
  vi.spyOn(host, 'hostPlatform').mockReturnValue(system);
  expect(await bytesAt(await uploadImageAction.uploadImage('/cache/a.m4a'))).toBe('sound');
  expect(await uploadImageAction.uploadImage('/cache/none')).toBe('');

  const etag = md5Hex('sound');
  const { url, ...rest } = await uploadVoiceAction.uploadVoice('/cache/a.m4a', etag);
  expect([await bytesAt(url), rest]).toEqual(['sound', { etag }]);
  // The given hash is wrong, but hashing the file again yields the stored copy's etag, so the
  // upload counts.
  expect(await uploadVoiceAction.uploadVoice('/cache/a.m4a', 'outdated')).toEqual({ url, etag });
  expect(await uploadVoiceAction.uploadVoice('/cache/none', etag)).toEqual({ url: '', etag: '' });

  // Now the fresh hash differs from the etag too: the address is kept and the etag comes back
  // empty.
  vi.spyOn(files, 'md5').mockResolvedValue('changed meanwhile');
  expect(await uploadVoiceAction.uploadVoice('/cache/a.m4a', 'other')).toEqual({ url, etag: '' });
});

test('a picture or voice whose upload breaks off is sent once more', async () => {
  // Only the first fetch fails; the next one reaches the real server.
  const send = vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('fetch failed'));
  expect(await uploadImageAction.uploadImage('/cache/a.m4a')).not.toBe('');
  send.mockRejectedValueOnce(new TypeError('fetch failed'));
  expect((await uploadVoiceAction.uploadVoice('/cache/a.m4a', md5Hex('sound'))).url).not.toBe('');
});

expectRequests({
  loggedIn: [
    [
      () => uploadLogAction.uploadZQLog('7', 'http://a/log'),
      'POST /api/user/profile/report_error',
      { content: `{"uid":"7","url":"http://a/log","cv":"${Dadavav.instance.cv}","sid":false}` },
    ],
  ],
});
