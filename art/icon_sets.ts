import {
  closeSync,
  existsSync,
  mkdirSync,
  openSync,
  readFileSync,
  readSync,
  renameSync,
  statSync,
  writeFileSync,
} from 'node:fs';

/** Outlines, and coloured things; with the units that their icons are high. */
const HEIGHTS = { ph: 256, 'fluent-emoji': 32 };
export type IconSet = keyof typeof HEIGHTS;

interface Icon {
  body: string;
  height: number;
}

/** Where an icon's record begins in the file of its set, and where it ends. */
type Places = Record<string, [from: number, to: number]>;

const CACHE = 'node_modules/.cache/icons';
const places = new Map<IconSet, Places>();
const fileOf = (set: IconSet) => `node_modules/@iconify-json/${set}/icons.json`;

export const hasIcon = (set: IconSet, name: string) => Object.hasOwn(placesIn(set), name);

export function iconIn(set: IconSet, name: string): Icon {
  const place = placesIn(set)[name];
  if (!place) throw new Error(`${set} has no ${name}`);
  const [from, to] = place;
  const record = Buffer.alloc(to - from);
  const file = openSync(fileOf(set), 'r');
  readSync(file, record, 0, record.length, from);
  closeSync(file);
  return { height: HEIGHTS[set], ...JSON.parse(record.toString()) };
}

/** Kept for all processes: to read a whole set, 104 MB of coloured things, halts a server for seconds. */
function placesIn(set: IconSet): Places {
  const known = places.get(set);
  if (known) return known;
  const kept = `${CACHE}/${set}-${statSync(fileOf(set)).size}.json`;
  const found: Places = existsSync(kept) ? JSON.parse(readFileSync(kept, 'utf8')) : find(set, kept);
  places.set(set, found);
  return found;
}

/** Each name has a line of its own: `"acorn": {`. Aliases, which come after the icons, are left out. */
function find(set: IconSet, kept: string): Places {
  const file = readFileSync(fileOf(set));
  const found: Places = {};
  const end = file.indexOf('\n\t}');
  let name = '';
  let from = 0;
  for (let at = file.indexOf('\n'); at < end; at = file.indexOf('\n', at + 1)) {
    const line = file.toString('utf8', at + 1, at + 100);
    const [head, next] = /^\t\t"(.+)": /.exec(line) ?? [];
    if (head && next) [name, from] = [next, at + 1 + head.length];
    if (line.startsWith('\t\t}')) found[name] = [from, at + 4];
  }
  mkdirSync(CACHE, { recursive: true });
  writeFileSync(`${kept}.${process.pid}`, JSON.stringify(found));
  renameSync(`${kept}.${process.pid}`, kept); // others may read it
  return found;
}
