import { execFileSync } from 'node:child_process';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { iconModule } from './icons';
import { movies, moving } from './movies';
import { type Picture, type Pictures, picture, svgOf } from './picture';
import { angels } from './pictures/angels';
import { app } from './pictures/app';
import { auction } from './pictures/auction';
import { auctionStage } from './pictures/auction_stage';
import { bidding } from './pictures/bidding';
import { certification } from './pictures/certification';
import { chatCards } from './pictures/chat_cards';
import { clubs } from './pictures/clubs';
import { controls } from './pictures/controls';
import { dialogs } from './pictures/dialogs';
import { empty } from './pictures/empty';
import { exclusiveVip } from './pictures/exclusive_vip';
import { gifts } from './pictures/gifts';
import { grounds } from './pictures/grounds';
import { guards } from './pictures/guards';
import { hall } from './pictures/hall';
import { hosting } from './pictures/hosting';
import { intimacy, rewards } from './pictures/intimacy';
import { ktv } from './pictures/ktv';
import { liveRoom } from './pictures/live_room';
import { marriageCards } from './pictures/marriage_cards';
import { matching } from './pictures/matching';
import { mic } from './pictures/mic';
import { mine } from './pictures/mine';
import { moments } from './pictures/moments';
import { nearby } from './pictures/nearby';
import { newUsers } from './pictures/new_users';
import { nobility } from './pictures/nobility';
import { openRoom } from './pictures/open_room';
import { people } from './pictures/people';
import { prompts } from './pictures/prompts';
import { publicScreen } from './pictures/public_screen';
import { rankings } from './pictures/rankings';
import { register } from './pictures/register';
import { room } from './pictures/room';
import { sharing } from './pictures/sharing';
import { signs } from './pictures/signs';
import { songs } from './pictures/songs';
import { start } from './pictures/start';
import { tasks } from './pictures/tasks';
import { tools } from './pictures/tools';
import { userCard } from './pictures/user_card';
import { visitors } from './pictures/visitors';
import { wallet } from './pictures/wallet';
import { withdrawal } from './pictures/withdrawal';
import { smallPng } from './png';
import { makeSounds } from './sounds';
import { svga } from './svga';
import { webp } from './webp';

const pictures: Pictures = {
  /** In place of pictures that aren't drawn yet: a tint that suits any size. */
  stand_in: picture(4, 4, '<rect width="4" height="4" fill="#8d7aa8" fill-opacity=".14"/>', 1),
  ...controls,
  ...signs,
  ...room,
  ...people,
  ...empty,
  ...dialogs,
  ...grounds,
  ...angels,
  ...start,
  ...register,
  ...sharing,
  ...hall,
  ...rankings,
  ...liveRoom,
  ...mic,
  ...ktv,
  ...songs,
  ...openRoom,
  ...auction,
  ...auctionStage,
  ...bidding,
  ...publicScreen,
  ...gifts,
  ...userCard,
  ...guards,
  ...nobility,
  ...exclusiveVip,
  ...tools,
  ...wallet,
  ...withdrawal,
  ...hosting,
  ...moments,
  ...chatCards,
  ...clubs,
  ...mine,
  ...certification,
  ...prompts,
  ...newUsers,
  ...visitors,
  ...intimacy,
  ...rewards,
  ...tasks,
  ...marriageCards,
  ...matching,
  ...nearby,
};

/** A file under `public/`, and the name by which the app asks for it. */
interface Made {
  name: string;
  file: string;
  width?: number;
  height?: number;
}

/** Pictures to draw again, besides those that are missing. Without names, all are drawn. */
const names = process.argv.slice(2).filter((name) => name !== 'sounds');
const isDue = (name: string, file: string) => !names.length || names.includes(name) || !existsSync(file);

for (const [name, source] of Object.entries(app))
  if (isDue(name, `assets/${name}.png`)) write(`assets/${name}.png`, await pngOf(source));

const drawn: Made[] = [];
for (const [name, source] of Object.entries(pictures)) {
  const dots = source.scale === 1 ? '' : `@${source.scale}x`;
  const made = {
    name: `images/${name}.png`,
    file: `images/${name}${dots}.png`,
    width: source.width,
    height: source.height,
  };
  drawn.push(made);
  if (isDue(name, `public/${made.file}`)) write(`public/${made.file}`, await pngOf(source));
}
for (const [name, source] of Object.entries(moving)) {
  const made = { name: `images/${name}.gif`, file: `images/${name}.webp`, width: source.width, height: source.height };
  drawn.push(made);
  if (isDue(name, `public/${made.file}`)) write(`public/${made.file}`, await webp(source));
}

const others: Made[] = [];
for (const [name, source] of Object.entries(movies)) {
  const file = `images/${name}.svga`;
  others.push({ name: file, file });
  if (isDue(name, `public/${file}`)) write(`public/${file}`, await svga(source));
}

if (process.argv.includes('sounds')) makeSounds('public/audios'); // needs ffmpeg
for (const name of readdirSync('public/audios').sort())
  others.push({ name: `assets/audios/${name}`, file: `audios/${name}` });

const used = new Set([...drawn, ...others].map(({ file }) => `public/${file}`));
for (const entry of readdirSync('public/images', { recursive: true, withFileTypes: true })) {
  const path = `${entry.parentPath}/${entry.name}`;
  if (entry.isFile() && !used.has(path)) rmSync(path);
}

writeModule('src/base/asset_modules.ts', phoneModule());
writeModule('src/base/asset_names.ts', browserModule());
writeModule('src/base/views/icon_paths.ts', iconModule());
console.log(`${drawn.length} pictures, ${others.length} animations and sounds`);

function pngOf(source: Picture) {
  return smallPng(svgOf(source), source.width * source.scale, source.scale === 1);
}

function writeModule(path: string, content: string) {
  const biome = ['node_modules/@biomejs/biome/bin/biome', 'format', `--stdin-file-path=${path}`];
  write(path, execFileSync(process.execPath, biome, { input: content }));
}

/** Writes a file only if it has changed, as bundlers watch these folders. */
function write(path: string, content: Buffer) {
  if (existsSync(path) && readFileSync(path).equals(content)) return;
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
}

/** Phones carry the files in their package: the bundler must see each of them. It finds "@3x" by itself. */
function phoneModule(): string {
  const line = ({ name, file }: Made) => `  '${name}': () => require('../../public/${file.replace(/@\dx/, '')}'),`;
  const lines = [...drawn, ...others].map(line).join('\n');
  return `// Written by "npm run art".\nexport const modules: Record<string, () => number> = {\n${lines}\n};\n`;
}

/** The browser fetches them when it shows them: it needs to know which there are, and how large. */
function browserModule(): string {
  const line = ({ name, file, width, height }: Made) => `${name} ${file} ${width} ${height}`.replaceAll('images/', '');
  return `// Written by "npm run art".
/** In the folder of pictures: name, file, width and height. */
export const pictures = \`
${drawn.map(line).join('\n')}
\`;

export const files = \`
${others.map(({ name }) => name).join('\n')}
\`;
`;
}
