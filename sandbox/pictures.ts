import { readFileSync } from 'node:fs';
import { parse } from 'node:path';
import sharp from 'sharp';
import { mix, seeded } from '../art/drawing';
import { activity, type Picture, picture, svgOf, thing } from '../art/picture';
import { portrait } from '../art/portrait';
import { scene } from '../art/scene';
import { banner } from './banners';
import { drawn } from './drawn';
import { cutOut, drawing, mark, saleMovie } from './gift_pictures';
import { poster } from './posters';
import { Answer, type Server } from './server';
import { stamp } from './stamps';
import { stranger } from './world/crowd';
import { effectFile } from './world/effects';
import type { World } from './world/world';

const SIZE = 400;

/** The pictures of the sample world, drawn when they are requested, and the proxy that makes pictures smaller. */
export function servePictures(server: Server, world: World) {
  const pictures: Record<string, (name: string) => Buffer | Promise<Buffer>> = {
    portrait: (id) => {
      const { gender } = world.people.get(Number(id)) ?? stranger(Number(id));
      return drawn(portrait(id, gender === 2 ? 'm' : 'f'), SIZE);
    },
    photo: (name) => readFileSync(`sandbox/photos/${name}.jpg`),
    ...DRAWINGS,
    die: (result) => readFileSync(`sandbox/effects/die-${result}.png`),
  };
  for (const [folder, find] of Object.entries(pictures))
    server.handle(`/sandbox/${folder}/`, async ({ path }) => new Answer(await find(parse(path).name), 'image/png'));
  server.handle('/sandbox/gift_box_sale.svga', async () => new Answer(await saleMovie(), 'application/octet-stream'));
  server.handle('/sandbox/effects/', ({ path }) => {
    const bundle = effectFile(parse(path).base);
    return bundle ? new Answer(bundle, 'application/octet-stream') : new Answer('', undefined, 404);
  });

  const scaled = new Map<string, Buffer>();
  server.handle('/imageproxy2/dimgm/scaleImage', async ({ query }) => {
    const key = String(query);
    const kept = scaled.get(key);
    if (kept) return new Answer(kept, 'image/webp');
    const { dir, base, name } = parse(new URL(query.get('url') ?? '', 'http://localhost').pathname);
    const original = (await pictures[parse(dir).name]?.(name)) ?? world.files.get(base);
    if (!original) return new Answer('', undefined, 404);
    const size = { width: Number(query.get('w')) || undefined, height: Number(query.get('h')) || undefined };
    const small = await sharp(original).resize(size).webp().toBuffer();
    scaled.set(key, small);
    return new Answer(small, 'image/webp');
  });
}

const draws = (make: (name: string) => Picture) => (name: string) => drawn(svgOf(make(name)));

const DRAWINGS = {
  icon: draws(icon),
  tool: draws(tool),
  banner: draws(banner),
  poster: draws(poster),
  mark: draws(mark),
  drawing: draws(drawing),
  stamp: draws(stamp),
  /** "picnic.png" is square, "picnic_600x900.png" has that size. */
  scene: (name: string) => {
    const [, width = SIZE * 2, height = SIZE * 2] = name.match(/_(\d+)x(\d+)$/) ?? [];
    return drawn(scene(name, Number(width), Number(height)));
  },
};

/** "rose_small.png" is for drawings, in which a gift is as wide as a third of its dots. */
function icon(name: string): Picture {
  const [, small] = name.match(/(.*)_small$/) ?? [];
  return small
    ? picture(54, 54, thing(small, 50, 2, 2), 2)
    : picture(64, 64, cutOut[name]?.() ?? thing(name, 56, 4, 4));
}

/** An icon on a light ground, as games stand in the tool boxes of rooms. */
function tool(name: string): Picture {
  const tint = mix('#c8dcff', '#ffd0e0', seeded(name)());
  return activity(name, mix(tint, '#ffffff', 0.5), tint);
}
