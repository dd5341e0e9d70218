import sharp from 'sharp';
import { render } from './render';

/** With as few colours as its look allows: on a soft ground, a palette's steps would be seen. */
export function smallPng(svg: string, width: number, isSoft = false): Promise<Buffer> {
  const drawn = render(svg, width).asPng();
  return sharp(drawn)
    .png(isSoft ? { compressionLevel: 9 } : { palette: true, quality: 92, effort: 10, dither: 0.9 })
    .toBuffer();
}
