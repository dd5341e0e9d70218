import { linear } from '../drawing';
import { centred, PINK, type Pictures, picture } from '../picture';
import { type Gender, portrait } from '../portrait';

/** Somebody smiling in a round window. */
function smiling(seed: string, gender: Gender, light: [string, string]) {
  const person = portrait(seed, gender)
    .replace(/<rect width="200" height="200"[^>]*>/, '')
    .replace(/<svg[^>]*>|<\/svg>/g, '');
  return picture(
    90,
    90,
    `<defs>${linear('light', light)}<clipPath id="window"><circle cx="45" cy="45" r="45"/></clipPath></defs><g clip-path="url(#window)"><rect width="90" height="90" fill="url(#light)"/><g transform="translate(-3.6 3)scale(.486)">${person}</g></g>`,
  );
}

export const register: Pictures = {
  registered_male_on: smiling('reg13', 'm', ['#dbe6ff', '#9dbcff']),
  registered_female_on: smiling('reg11', 'f', ['#ffe0ea', '#ff9fbf']),
  register_random_name: centred('dice-five-fill', 24, 20, PINK),
};
