import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { gzipSync } from 'fflate';
import { randomBytes } from '#/platform/random';

export { bytesToHex, hexToBytes };

export const utf8 = (text: string) => new TextEncoder().encode(text);
const textOf = (bytes: Uint8Array) => new TextDecoder().decode(bytes);

/** 32 hexadecimal digits in lower case. */
export const md5Hex = (content: string | Uint8Array) =>
  bytesToHex(md5(typeof content === 'string' ? utf8(content) : content));

export const gzip = (text: string) => gzipSync(utf8(text), { mtime: 0 });

export interface RsaPublicKey {
  modulus: bigint;
  exponent: bigint;
}

/** With the two primes, decrypting takes a quarter of the time. */
export interface RsaPrivateKey {
  modulus: bigint;
  primes: [p: bigint, q: bigint];
  exponents: [forP: bigint, forQ: bigint];
  /** The inverse of q, modulo p. */
  inverse: bigint;
}

/** A public key as PEM text. */
export function readPublicKey(pem: string): RsaPublicKey {
  const [modulus, exponent] = integers(pem).slice(-2);
  if (!modulus || !exponent) throw new Error('Not an RSA public key');
  return { modulus, exponent };
}

/** A private key as PEM text. */
export function readPrivateKey(pem: string): RsaPrivateKey {
  const [modulus, , , p, q, forP, forQ, inverse] = integers(pem).slice(-8);
  if (!modulus || !p || !q || !forP || !forQ || !inverse) throw new Error('Not an RSA private key');
  return { modulus, primes: [p, q], exponents: [forP, forQ], inverse };
}

/** One block with PKCS#1 v1.5 padding: a text of at most 245 bytes for a key of 2048 bits. */
export function rsaEncrypt(text: string, { modulus, exponent }: RsaPublicKey): Uint8Array {
  const message = utf8(text);
  const size = sizeOf(modulus);
  if (message.length > size - 11) throw new Error('The text is too long for the key');
  const block = new Uint8Array(size);
  block[1] = 2;
  block.set(
    randomBytes(size - message.length - 3).map((byte) => byte || 1), // a zero ends the padding
    2,
  );
  block.set(message, size - message.length);
  return toBytes(power(toInteger(block), exponent, modulus), size);
}

export function rsaDecrypt(bytes: Uint8Array, { modulus, primes: [p, q], exponents, inverse }: RsaPrivateKey): string {
  const cipher = toInteger(bytes);
  const [modP, modQ] = [power(cipher % p, exponents[0], p), power(cipher % q, exponents[1], q)];
  const difference = (((modP - modQ) % p) + p) % p;
  const block = toBytes(modQ + ((difference * inverse) % p) * q, sizeOf(modulus));
  const end = block.indexOf(0, 2);
  if (block[0] !== 0 || block[1] !== 2 || end < 10) throw new Error('Not encrypted for this key');
  return textOf(block.subarray(end + 1));
}

const sizeOf = (modulus: bigint) => Math.ceil(modulus.toString(16).length / 2);
const toInteger = (bytes: Uint8Array) => BigInt(`0x${bytesToHex(bytes)}`);
const toBytes = (value: bigint, size: number) => hexToBytes(value.toString(16).padStart(size * 2, '0'));

function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n;
  for (let square = base, rest = exponent; rest > 0n; rest >>= 1n) {
    if (rest & 1n) result = (result * square) % modulus;
    square = (square * square) % modulus;
  }
  return result;
}

const INTEGER = 0x02;
const BIT_STRING = 0x03;
const OCTET_STRING = 0x04;
const SEQUENCE = 0x30;

/** All the integers in a key's structure, in order. */
function integers(pem: string): bigint[] {
  const found: bigint[] = [];
  const read = (bytes: Uint8Array) => {
    for (let at = 0; at < bytes.length; ) {
      const tag = bytes[at];
      let length = bytes[at + 1] ?? 0;
      at += 2;
      if (length > 127) {
        const digits = length & 127;
        length = Number(toInteger(bytes.subarray(at, at + digits)));
        at += digits;
      }
      const content = bytes.subarray(at, at + length);
      at += length;
      if (tag === INTEGER) found.push(toInteger(content));
      else if (tag === SEQUENCE || tag === OCTET_STRING) read(content);
      else if (tag === BIT_STRING) read(content.subarray(1)); // its first byte counts unused bits
    }
  };
  const base64 = pem.replace(/-----[^-]+-----|\s/g, '');
  read(Uint8Array.from(atob(base64), (char) => char.charCodeAt(0)));
  return found;
}
