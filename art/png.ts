import { Resvg } from '@resvg/resvg-js';
import sharp from 'sharp';

/** With as few colours as its look allows: on a soft ground, a palette's steps would be seen. */
export function smallPng(svg: string, width: number, isSoft = false): Promise<Buffer> {
  const fitTo = { mode: 'width', value: width } as const;
  const drawn = new Resvg(svg, { fitTo, font: { defaultFontFamily: 'Noto Sans CJK SC' } }).render().asPng();
  return sharp(drawn)
    .png(isSoft ? { compressionLevel: 9 } : { palette: true, quality: 92, effort: 10, dither: 0.9 })
    .toBuffer();
}
