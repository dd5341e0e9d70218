import { readFileSync } from 'node:fs';
import { parse } from 'node:path';
import sharp from 'sharp';
import { mix, seeded } from '../art/drawing';
import { activity, picture, svgOf, thing } from '../art/picture';
import { portraitPng } from '../art/portrait';
import { render } from '../art/render';
import { scenePng } from '../art/scene';
import { bannerPng } from './banners';
import { drawingPng, markPng, saleMovie } from './gift_pictures';
import { posterPng } from './posters';
import { Answer, type Server } from './server';
import { stampPng } from './stamps';
import { stranger } from './world/crowd';
import { effectFile } from './world/effects';
import type { World } from './world/world';

const SIZE = 400;

/** The pictures of the sample world, drawn when somebody looks, and the proxy that makes pictures smaller. */
export function servePictures(server: Server, world: World) {
  const drawings: Record<string, (name: string) => Buffer> = {
    portrait: (id) => {
      const { gender } = world.people.get(Number(id)) ?? stranger(Number(id));
      return portraitPng(id, gender === 2 ? 'm' : 'f', SIZE);
    },
    photo: (name) => readFileSync(`sandbox/photos/${name}.jpg`),
    ...DRAWN_ONCE,
    die: (result) => readFileSync(`sandbox/effects/die-${result}.png`),
  };
  for (const [folder, draw] of Object.entries(drawings))
    server.handle(`/sandbox/${folder}/`, ({ path }) => new Answer(draw(parse(path).name), 'image/png'));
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
    const original = drawings[parse(dir).name]?.(name) ?? world.files.get(base);
    if (!original) return new Answer('', undefined, 404);
    const size = { width: Number(query.get('w')) || undefined, height: Number(query.get('h')) || undefined };
    const small = await sharp(original).resize(size).webp().toBuffer();
    scaled.set(key, small);
    return new Answer(small, 'image/webp');
  });
}

/** For all worlds of a process: all else waits while one is drawn, which takes half a second where words stand on it. */
function once(draw: (name: string) => Buffer) {
  const drawn = new Map<string, Buffer>();
  return (name: string) => {
    const png = drawn.get(name) ?? draw(name);
    drawn.set(name, png);
    return png;
  };
}

const DRAWN_ONCE = {
  icon: once(iconPng),
  tool: once(toolPng),
  banner: once(bannerPng),
  poster: once(posterPng),
  mark: once(markPng),
  drawing: once(drawingPng),
  stamp: once(stampPng),
  /** "picnic.png" is square, "picnic_600x900.png" has that size. */
  scene: once((name) => {
    const [, width = SIZE * 2, height = SIZE * 2] = name.match(/_(\d+)x(\d+)$/) ?? [];
    return scenePng(name, Number(width), Number(height));
  }),
};

/** "rose_small.png" is for drawings, in which a gift is as wide as a third of its dots. */
function iconPng(name: string): Buffer {
  const [, small] = name.match(/(.*)_small$/) ?? [];
  const drawing = small ? picture(54, 54, thing(small, 50, 2, 2), 2) : picture(64, 64, thing(name, 56, 4, 4));
  return render(svgOf(drawing)).asPng();
}

/** An icon on a light ground, as games stand in the tool boxes of rooms. */
function toolPng(name: string): Buffer {
  const tint = mix('#c8dcff', '#ffd0e0', seeded(name)());
  return render(svgOf(activity(name, mix(tint, '#ffffff', 0.5), tint))).asPng();
}
