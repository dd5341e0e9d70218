import { Image } from 'react-native';
import { asset } from '#/base/asset';

/** An address for an image view on phones, pixels for a canvas in the browser. */
export type Picture = string | ImageBitmap | HTMLImageElement;

export async function decodePicture(file: Uint8Array): Promise<Picture> {
  return `data:image/png;base64,${base64(file)}`;
}

/** Another picture in the place of a movie's own. */
export async function fetchPicture(src: string): Promise<Picture> {
  return src.startsWith('images/') ? Image.resolveAssetSource(asset(src)).uri : src;
}

const DIGITS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

function base64(bytes: Uint8Array): string {
  const parts: string[] = [];
  for (let at = 0; at < bytes.length; at += 3) {
    const left = bytes.length - at;
    const group = ((bytes[at] ?? 0) << 16) | ((bytes[at + 1] ?? 0) << 8) | (bytes[at + 2] ?? 0);
    parts.push(
      DIGITS.charAt(group >> 18) +
        DIGITS.charAt((group >> 12) & 63) +
        (left > 1 ? DIGITS.charAt((group >> 6) & 63) : '=') +
        (left > 2 ? DIGITS.charAt(group & 63) : '='),
    );
  }
  return parts.join('');
}
