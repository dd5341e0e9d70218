import { constants, generateKeyPairSync, privateDecrypt, publicEncrypt } from 'node:crypto';
import { gunzipSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { gzip, md5Hex, readPrivateKey, readPublicKey, rsaDecrypt, rsaEncrypt, utf8 } from './crypto';

const { publicKey, privateKey } = generateKeyPairSync('rsa', {
  modulusLength: 2048,
  publicKeyEncoding: { type: 'spki', format: 'pem' },
  privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
});

test.each([
  ['', 'd41d8cd98f00b204e9800998ecf8427e'],
  ['abc', '900150983cd24fb0d6963f7d28e17f72'],
  ['同城暖柚🌸', '191cc55941a148bc47cc065754c74280'],
])('MD5 of "%s"', (text, digest) => {
  expect(md5Hex(text)).toBe(digest);
});

test('RSA both ways, with another padding each time', () => {
  const key = readPublicKey(publicKey);
  const [one, other] = [rsaEncrypt('13800138000', key), rsaEncrypt('13800138000', key)];
  expect(one).toHaveLength(256);
  expect(one).not.toEqual(other);
  expect(rsaDecrypt(one, readPrivateKey(privateKey))).toBe('13800138000');
  // Node refuses to take this padding off itself.
  const block = privateDecrypt({ key: privateKey, padding: constants.RSA_NO_PADDING }, other);
  expect(block.subarray(-12).toString()).toBe('\u000013800138000');

  const padding = constants.RSA_PKCS1_PADDING;
  expect(rsaDecrypt(publicEncrypt({ key: publicKey, padding }, utf8('令牌')), readPrivateKey(privateKey))).toBe('令牌');
  expect(() => rsaDecrypt(new Uint8Array(256).fill(9), readPrivateKey(privateKey))).toThrow('this key');
  expect(() => rsaEncrypt('x'.repeat(246), key)).toThrow('too long');
});

test('gzip as others read it', () => {
  expect(gunzipSync(gzip('记录')).toString()).toBe('记录');
});
