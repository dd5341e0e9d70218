import { Image } from 'react-native';
import { asset } from '#/base/asset';
import { files } from '#/platform/storage/files';

/** An address for an image view on phones, pixels for a canvas in the browser. */
export type Picture = string | ImageBitmap | HTMLImageElement;

let written = 0;

/** Image views share a file, where each would get a copy of the bytes. The next start writes over it. */
export async function decodePicture(file: Uint8Array): Promise<Picture> {
  const path = `${files.cache}/svga/${++written}.png`;
  await files.write(path, file);
  return files.address(path);
}

/** Another picture in the place of a movie's own. */
export async function fetchPicture(src: string): Promise<Picture> {
  return src.startsWith('images/') ? Image.resolveAssetSource(asset(src)).uri : src;
}
