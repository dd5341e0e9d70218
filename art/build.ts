import { execFileSync } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { iconModule } from './icons';
import { movies } from './movies';
import { type Picture, type Pictures, picture, svgOf } from './picture';
import { app } from './pictures/app';
import { controls } from './pictures/controls';
import { empty } from './pictures/empty';
import { grounds } from './pictures/grounds';
import { room } from './pictures/room';
import { signs } from './pictures/signs';
import { start } from './pictures/start';
import { smallPng } from './png';
import { makeSounds } from './sounds';
import { svga } from './svga';

const pictures: Pictures = {
  /** What stands for a picture that nobody has drawn yet: a tint that suits any size. */
  stand_in: picture(4, 4, '<rect width="4" height="4" fill="#8d7aa8" fill-opacity=".14"/>', 1),
  ...controls,
  ...signs,
  ...room,
  ...empty,
  ...grounds,
  ...start,
};

mkdirSync('assets', { recursive: true });
for (const [name, source] of Object.entries(app)) write(`assets/${name}.png`, await pngOf(source));

mkdirSync('public/images', { recursive: true });
const made = new Set<string>();
for (const [name, source] of Object.entries(pictures)) make(`${name}${suffix(source)}.png`, await pngOf(source));
for (const [name, source] of Object.entries(movies)) make(`${name}.svga`, await svga(source));
for (const file of readdirSync('public/images')) if (!made.has(file)) rmSync(`public/images/${file}`);

if (process.argv.includes('sounds')) makeSounds('public/audios'); // needs ffmpeg
const sounds = readdirSync('public/audios').sort();
const files = [
  ...Object.keys(movies).map((name) => [`images/${name}.svga`, `images/${name}.svga`]),
  ...sounds.map((name) => [`assets/audios/${name}`, `audios/${name}`]),
];
writeModule('src/base/asset_modules.ts', phoneModule());
writeModule('src/base/asset_names.ts', browserModule());
writeModule('src/base/views/icon_paths.ts', iconModule());
console.log(
  `${Object.keys(pictures).length} pictures, ${Object.keys(movies).length} animations, ${sounds.length} sounds`,
);

function suffix({ scale }: Picture) {
  return scale === 1 ? '' : `@${scale}x`;
}

function pngOf(source: Picture) {
  return smallPng(svgOf(source), source.width * source.scale);
}

function make(file: string, content: Buffer) {
  made.add(file);
  write(`public/images/${file}`, content);
}

function writeModule(path: string, content: string) {
  const biome = ['node_modules/@biomejs/biome/bin/biome', 'format', `--stdin-file-path=${path}`];
  write(path, execFileSync(process.execPath, biome, { input: content }));
}

/** Leaves a file alone that is as it was: bundlers watch these folders. */
function write(path: string, content: Buffer) {
  if (!existsSync(path) || !readFileSync(path).equals(content)) writeFileSync(path, content);
}

/** Phones carry the files in their package: the bundler must see each of them. */
function phoneModule(): string {
  const all = [...Object.keys(pictures).map((name) => [`images/${name}.png`, `images/${name}.png`]), ...files];
  const lines = all.map(([name, path]) => `  '${name}': () => require('../../public/${path}'),`);
  return `// Written by "npm run art".\nexport const modules: Record<string, () => number> = {\n${lines.join('\n')}\n};\n`;
}

/** The browser fetches them when it shows them: it needs to know which there are, and how large. */
function browserModule(): string {
  const lines = Object.entries(pictures).map(
    ([name, { width, height, scale }]) => `${name} ${width} ${height} ${scale}`,
  );
  return `// Written by "npm run art".
/** Name, width, height and dots per unit. */
export const pictures = \`
${lines.join('\n')}
\`;

export const files = \`
${files.map(([name]) => name).join('\n')}
\`;
`;
}
