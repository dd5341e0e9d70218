import { linear, pick, radial, times } from './drawing';
import { hasIcon } from './icon_sets';
import { thing } from './picture';

/** A wall, the light on it, and the ground. */
const ROOMS = [
  ['#ffe3d3', '#fff6ee', '#f5c6ab'],
  ['#dceeff', '#f6fbff', '#b3d3ef'],
  ['#e6dcff', '#f8f5ff', '#c6b6ee'],
  ['#ffdbe6', '#fff5f8', '#f3b3c8'],
  ['#d9f1e4', '#f4fcf7', '#a9d8be'],
  ['#fff0c9', '#fffaeb', '#f0d188'],
  ['#e9e2da', '#faf7f3', '#cdbfae'],
  ['#3f3a68', '#5b5391', '#2b2750'],
] as const;

/** "teapot~egg" names what is seen, the largest first. */
export const thingsIn = (name: string) => name.split('~').filter((part) => hasIcon('fluent-emoji', part));

/** Some things on a table, 400 by 400. */
export function stillLife(things: readonly string[], random: () => number): string {
  const [wall, light, ground] = pick(random, ROOMS);
  const side = random() < 0.5 ? 1 : -1;
  const places = things.length > 1 ? [pair(side), beside(side)] : [{ size: 250, x: 200, foot: 332 }];
  const slant = 60 + random() * 90;
  return `<defs>${linear('wall', [light, wall], [0.4, 1])}${linear('ground', [ground, wall])}${radial('glow', ['#fff/.7', '#fff/0'])}${radial('shade', ['#2b1a33/.34', '#2b1a33/0'])}</defs>
<rect width="400" height="400" fill="url(#wall)"/><circle cx="${200 - side * 110}" cy="70" r="190" fill="url(#glow)"/>
${times(3, (i) => `<path d="M${slant + i * 74} 0h52l${-side * 90} 262h-52Z" fill="#fff" opacity=".16"/>`)}
<rect y="262" width="400" height="128" fill="url(#ground)"/><rect y="262" width="400" height="3" fill="#fff" opacity=".45"/>
${places.map(({ size, x, foot }) => `<ellipse cx="${x + side * size * 0.06}" cy="${foot - size * 0.03}" rx="${size * 0.52}" ry="${size * 0.1}" fill="url(#shade)"/>`).join('')}
${places.map(({ size, x, foot }, i) => thing(things[i] ?? '', size, x - size / 2, foot - size * 0.97)).join('')}`;
}

const pair = (side: number) => ({ size: 232, x: 200 - side * 46, foot: 322 });
const beside = (side: number) => ({ size: 142, x: 200 + side * 104, foot: 362 });
