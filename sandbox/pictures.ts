import { Resvg } from '@resvg/resvg-js';
import { picture, svgOf, thing } from '../art/picture';
import { portraitPng } from '../art/portrait';
import { scenePng } from '../art/scene';
import { Answer, type Server } from './server';
import { stranger } from './world/crowd';
import type { World } from './world/world';

const SIZE = 400;
const icons = new Map<string, Buffer>();

/** The drawn pictures of the sample world: /sandbox/portrait/ID.png, /sandbox/scene/ANYTHING.png, /sandbox/icon/rose.png */
export function servePictures(server: Server, world: World) {
  const serve = (folder: string, draw: (name: string) => Buffer) =>
    server.handle(`/sandbox/${folder}/`, ({ path }) => {
      const name = path.slice(path.lastIndexOf('/') + 1).replace(/\.png$/, '');
      return new Answer(draw(decodeURIComponent(name)), 'image/png');
    });

  serve('portrait', (id) => {
    const { gender } = world.people.get(Number(id)) ?? stranger(Number(id));
    return portraitPng(id, gender === 2 ? 'm' : 'f', SIZE);
  });
  serve('scene', (name) => scenePng(name, SIZE * 2, SIZE * 2));
  serve('icon', iconPng);
}

function iconPng(name: string): Buffer {
  const kept = icons.get(name);
  if (kept) return kept;
  const png = new Resvg(svgOf(picture(64, 64, thing(name, 56, 4, 4)))).render().asPng();
  icons.set(name, png);
  return png;
}
