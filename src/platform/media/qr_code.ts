const context = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true });

/** The text of the QR code in a picture or in what a video shows, if there is one. */
export async function qrCodeIn(source: CanvasImageSource, width: number, height: number): Promise<string | undefined> {
  const { decodeQR } = await import('qr/decode.js');
  if (!context || !width || !height) return undefined;
  Object.assign(context.canvas, { width, height });
  context.drawImage(source, 0, 0);
  try {
    return decodeQR(context.getImageData(0, 0, width, height));
  } catch {
    return undefined; // thrown if there is no code
  }
}
