import { files } from '#/platform/storage/files';

export async function readQrCode(path: string): Promise<string | undefined> {
  const { decodeQR } = await import('qr/decode.js');
  const picture = await createImageBitmap(await (await fetch(await files.address(path))).blob());
  const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d');
  context?.drawImage(picture, 0, 0);
  const pixels = context?.getImageData(0, 0, picture.width, picture.height);
  try {
    return pixels && decodeQR(pixels);
  } catch {
    return undefined; // it says that way that there is no code
  }
}
