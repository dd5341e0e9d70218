import { createPublicKey, publicEncrypt } from 'node:crypto';
import { expect, test } from 'vitest';
import { settings } from '#/config/settings';
import { files } from '#/platform/storage/files';
import { decrypt } from '../../sandbox/api/server_key';
import { encrypt } from './encrypt';

const forApp = (text: string) =>
  publicEncrypt({ key: createPublicKey(settings.clientKey), padding: 1 }, Buffer.from(text)).toString('hex');

test('only the server reads what was encrypted for it', () => {
  const phone = encrypt.getRsa('8613800138000');
  expect(phone).toMatch(/^[0-9a-f]{512}$/);
  expect(decrypt(phone)).toBe('8613800138000');
});

test('reads what the server encrypted, and leaves plain tokens as they are', () => {
  expect(encrypt.getIdCard(forApp('11010119900101001X'))).toBe('11010119900101001X');
  expect(encrypt.getIdCard('')).toBe('');
  const token = forApp('token@im');
  expect(encrypt.getRcToken(token)).toBe('token@im');
  for (const plain of [undefined, '', token.slice(1), `@${token.slice(1)}`])
    expect(encrypt.getRcToken(plain)).toBe(plain);
  expect(() => encrypt.getRcToken('x'.repeat(512))).toThrow();
});

test('the digest of a file, empty where there is none', async () => {
  await files.write('/cache/voice.m4a', 'abc');
  expect(await encrypt.getFileMd5('/cache/voice.m4a')).toBe('900150983cd24fb0d6963f7d28e17f72');
  expect(await encrypt.getFileMd5('/cache/none')).toBe('');
});
