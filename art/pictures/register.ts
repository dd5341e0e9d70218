import { linear, radial } from '../drawing';
import { centred, disc, icon, PINK, type Pictures, picture, text, thing } from '../picture';
import { type Gender, portrait } from '../portrait';

const person = (seed: string, gender: Gender) =>
  portrait(seed, gender)
    .replace(/<rect width="200" height="200"[^>]*>/, '')
    .replace(/<svg[^>]*>|<\/svg>/g, '');

const inWindow = (light: [string, string], inside: string) =>
  `<defs>${linear('light', light)}<clipPath id="window"><circle cx="45" cy="45" r="45"/></clipPath></defs><g clip-path="url(#window)"><rect width="90" height="90" fill="url(#light)"/>${inside}</g>`;

/** Somebody smiling in a round window. */
const smiling = (seed: string, gender: Gender, light: [string, string]) =>
  picture(90, 90, inWindow(light, inFrame(seed, gender)));

const inFrame = (seed: string, gender: Gender) =>
  `<g transform="translate(-3.6 3)scale(.486)">${person(seed, gender)}</g>`;

/** One of the pictures that show which portraits will do. */
function sample(place: number, word: string, inside: string, isGood = false) {
  const x = 4 + place * 82;
  const [mark, colour] = isGood ? ['check-bold', '#2ec27e'] : ['x-bold', '#ff5b6b'];
  return `<g transform="translate(${x} 2)scale(.81)">${inWindow(['#ffe0ea', '#ff9fbf'], inside)}</g>
${disc(x + 61, 64, 10, '#ffffff')}${disc(x + 61, 64, 8.4, colour)}${icon(mark, 10, '#ffffff', x + 56, 59)}
${text(word, x + 36.5, 99, 12, isGood ? '#333333' : '#999999', 500)}`;
}

/** A portrait with a camera on it, to ask for a photo. */
const taking = (
  somebody: string,
) => `<defs>${radial('glow', ['#ffd3e0', '#ffd3e0/0'])}</defs><ellipse cx="70" cy="62" rx="70" ry="56" fill="url(#glow)"/>
${disc(70, 56, 49, '#ffffff')}<g transform="translate(25 11)">${inWindow(['#dbe6ff', '#b7a6ff'], somebody)}</g>
${disc(108, 92, 19, '#ffffff')}${disc(108, 92, 16.5, PINK)}${icon('camera-fill', 19, '#ffffff', 98.5, 82.5)}`;

/** Pictures that ask for a portrait. Men see a man there. */
const asking = (somebody: string, whom = '') => ({
  [`avatar_sample${whom}`]: picture(
    327,
    112,
    `<defs><filter id="blur"><feGaussianBlur stdDeviation="7"/></filter></defs>${sample(0, '清晰正脸', somebody, true)}
${sample(1, '模糊不清', `<g filter="url(#blur)">${somebody}</g>`)}${sample(2, '遮挡五官', `${somebody}${thing('sunglasses', 50, 20, 20)}`)}
${sample(3, '非本人', thing('cat-face', 66, 12, 13))}`,
  ),
  [`invite_upload_icon${whom}`]: picture(140, 118, taking(somebody)),
  [`ab_upload_avatar_pick${whom}`]: picture(210, 177, `<g transform="scale(1.5)">${taking(somebody)}</g>`),
});

export const register: Pictures = {
  registered_male_on: smiling('reg13', 'm', ['#dbe6ff', '#9dbcff']),
  registered_female_on: smiling('reg11', 'f', ['#ffe0ea', '#ff9fbf']),
  register_random_name: centred('dice-five-fill', 24, 20, PINK),

  ...asking(inFrame('reg11', 'f')),
  ...asking(inFrame('reg13', 'm'), '_male'),
};
