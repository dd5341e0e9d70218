import type { MovieSource } from '../svga';
import { castleInTheSky } from './castle';
import type { FilmSource } from './film';
import { toTheMoon } from './rocket';
import { starfall } from './starfall';

/**
 * What fills the screen when a gift arrives, by the name of the gift's picture: sprites for things with shape and
 * portraits, films for light and smoke.
 */
export const sprites: Record<string, MovieSource> = {
  castle: castleInTheSky,
  rocket: toTheMoon,
};
export const films: Record<string, FilmSource> = {
  'shooting-star': starfall,
};
