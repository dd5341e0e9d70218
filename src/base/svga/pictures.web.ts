import { asset } from '#/base/asset';

export function decodePicture(file: Uint8Array): Promise<ImageBitmap> {
  return createImageBitmap(new Blob([file as BlobPart]));
}

/** Another picture in the place of a movie's own. */
export async function fetchPicture(src: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = src.startsWith('images/') ? (asset(src) as { uri: string }).uri : src;
  await image.decode();
  return image;
}
