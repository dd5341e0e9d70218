import { createHash } from 'node:crypto';
import { existsSync, mkdirSync } from 'node:fs';
import { readFile, rename, writeFile } from 'node:fs/promises';
import { renderAside } from '../art/render';

const CACHE = 'node_modules/.cache/drawn';
const pictures = new Map<string, Promise<Buffer>>();

/** A drawing as PNG. Each is made once for all processes, while the server goes on with everything else. */
export function drawn(svg: string, width?: number): Promise<Buffer> {
  const file = `${CACHE}/${createHash('md5').update(`${width} ${svg}`).digest('hex')}.png`;
  const picture = pictures.get(file) ?? (existsSync(file) ? readFile(file) : draw(svg, width, file));
  pictures.set(file, picture);
  return picture;
}

async function draw(svg: string, width: number | undefined, file: string): Promise<Buffer> {
  const png = (await renderAside(svg, width)).asPng();
  mkdirSync(CACHE, { recursive: true });
  await writeFile(`${file}.${process.pid}`, png);
  await rename(`${file}.${process.pid}`, file); // others may read it
  return png;
}
