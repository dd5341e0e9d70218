import type { Replacement } from '#/base/svga/load';
import type { Movie, Sprite } from '#/base/svga/movie';

export type Draw = Exclude<Replacement, string>;

/** Neighbouring sprites that are drawn together, or one in whose place the app draws something of its own. */
export type Layer = { sprites: Sprite[]; draw?: undefined } | { sprites: [Sprite]; draw: Draw };

/** From the back to the front. Masks (".matte") are no pictures. */
export function layersOf(movie: Movie, replace: Record<string, Replacement>): Layer[] {
  const layers: Layer[] = [];
  for (const sprite of movie.sprites) {
    if (sprite.image.endsWith('.matte')) continue;
    const draw = replace[sprite.image];
    const last = layers.at(-1);
    if (typeof draw === 'function') layers.push({ sprites: [sprite], draw });
    else if (last && !last.draw) last.sprites.push(sprite);
    else layers.push({ sprites: [sprite] });
  }
  return layers;
}

export type Fit = 'contain' | 'cover' | 'fill';

/** How a movie lies in its box: scale and shift along both axes. */
export function placed(movie: Movie, fit: Fit, width: number, height: number) {
  let x = width / movie.width;
  let y = height / movie.height;
  if (fit !== 'fill') x = y = fit === 'cover' ? Math.max(x, y) : Math.min(x, y);
  return { x, y, left: (width - movie.width * x) / 2, top: (height - movie.height * y) / 2 };
}

export function frameAt(movie: Movie, once: boolean, startedAt: number | undefined, now: number): number {
  if (startedAt === undefined) return 0;
  const frame = Math.max(0, Math.floor(((now - startedAt) * movie.fps) / 1000));
  return once ? Math.min(frame, movie.frames - 1) : frame % movie.frames;
}
