import { mkdirSync, writeFileSync } from 'node:fs';
import { svgOf } from '../picture';
import { smallPng } from '../png';
import { results } from '../stickers/die';
import { svga } from '../svga';
import { films, sprites, worn } from './effects';
import { film } from './film';
import { filmSheet, movieSheet } from './sheet';

const FOLDER = 'sandbox/effects';
const SHEETS = 'node_modules/.cache/effects';
/** How wide stickers for faces are, in pixels. */
const WORN = 384;
const args = process.argv.slice(3);
const isSheet = args.includes('sheet');
const named = args.filter((arg) => arg !== 'sheet');
const isDue = (name: string) => !named.length || named.includes(name);
const due = <T>(pictures: Record<string, T>) => Object.entries(pictures).filter(([name]) => isDue(name));
mkdirSync(isSheet ? SHEETS : FOLDER, { recursive: true });

for (const [name, told] of due(sprites)) {
  const source = typeof told === 'function' ? await told() : told;
  const file = isSheet ? `${SHEETS}/${name}.png` : `${FOLDER}/${name}.svga`;
  writeFileSync(file, await (isSheet ? movieSheet(source) : svga(source)));
  console.log(file);
}
for (const [name, source] of due(films)) {
  const file = isSheet ? `${SHEETS}/${name}.png` : `${FOLDER}/${name}.mp4`;
  if (isSheet) writeFileSync(file, await filmSheet(source));
  else await film(source, file); // needs ffmpeg
  console.log(file);
}

for (const [name, picture] of isSheet ? [] : due(worn))
  writeFileSync(`${FOLDER}/${name}.png`, await smallPng(svgOf(picture), WORN, true));

if (isDue('sticker-die') && !isSheet)
  for (const [at, picture] of (await results()).entries()) writeFileSync(`${FOLDER}/die-${at + 1}.png`, picture);
