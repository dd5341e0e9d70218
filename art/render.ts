import { Resvg, type ResvgRenderOptions, renderAsync } from '@resvg/resvg-js';

export const render = (svg: string, width?: number) => new Resvg(svg, optionsFor(svg, width)).render();

/** While the process goes on with everything else. */
export const renderAside = (svg: string, width?: number) => renderAsync(svg, optionsFor(svg, width));

/**
 * Fonts are looked for all over the machine, which takes twenty times as long as a drawing: only for one with words.
 */
const optionsFor = (svg: string, width?: number): ResvgRenderOptions => ({
  font: svg.includes('<text') ? { defaultFontFamily: 'Noto Sans CJK SC' } : { loadSystemFonts: false },
  fitTo: width ? { mode: 'width', value: width } : undefined,
});
