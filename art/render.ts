import { Resvg } from '@resvg/resvg-js';

/** Fonts are looked for all over the machine, which takes twenty times as long as a drawing: only for one with words. */
export function render(svg: string, width?: number) {
  const font = svg.includes('<text') ? { defaultFontFamily: 'Noto Sans CJK SC' } : { loadSystemFonts: false };
  return new Resvg(svg, { font, fitTo: width ? { mode: 'width', value: width } : undefined }).render();
}
