import { md5Hex } from '#/base/crypto';
import { files } from '#/platform/storage/files';

const PIECE = 0x8000;

/** A picture as a data URL, for SVG drawings that are turned into images: these can't load anything. */
export async function embedded(address: string): Promise<string> {
  const path = `${files.cache}/embedded/${md5Hex(address)}`;
  if (!(await files.exists(path))) await files.download(address, path);
  return `data:image/png;base64,${base64Of(await files.read(path))}`; // readers go by the data, whatever the format
}

export function base64Of(bytes: Uint8Array): string {
  let text = '';
  for (let at = 0; at < bytes.length; at += PIECE) text += String.fromCharCode(...bytes.subarray(at, at + PIECE));
  return btoa(text);
}
