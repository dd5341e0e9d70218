import sharp from 'sharp';
import { render } from './render';
import { type MovieSource, matrixOf } from './svga';

const DOTS = 2;

/** A moving picture for an image view, where the app asks for a GIF: smaller than one, and with soft edges. */
export async function webp({ width, height, fps = 15, seconds, actors }: MovieSource): Promise<Buffer> {
  const frames = Array.from({ length: Math.round(seconds * fps) }, (_, i) => {
    const bodies = actors.map((actor, k) => {
      const pose = actor.at(i / (seconds * fps));
      const body = actor.body.replace(/(id="|url\(#)/g, `$1a${k}-`);
      return `<g transform="matrix(${matrixOf(actor, pose)})" opacity="${Math.min(Math.max(pose.alpha ?? 1, 0), 1)}">${body}</g>`;
    });
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${bodies.join('')}</svg>`;
    return render(svg, width * DOTS).asPng();
  });
  return sharp(frames, { join: { animated: true } })
    .webp({
      quality: 60,
      alphaQuality: 40,
      effort: 6,
      minSize: true,
      loop: 0,
      delay: frames.map(() => Math.round(1000 / fps)),
    })
    .toBuffer();
}
