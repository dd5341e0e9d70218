/*
 * Puts twelve moments of a movie or a film on one PNG sheet, in two rows of six. For a movie, each
 * moment becomes an SVG in which the drawings are embedded as pictures, kept in a map for the
 * whole sheet. A film is drawn moment by moment into one Light. Both end in joined, which expects
 * pictures of equal size and is told their height.
 */
import sharp from 'sharp';
import { render } from '../render';
import { type Actor, type MovieSource, matrixOf } from '../svga';
import { type FilmSource, HIGH, Light, WIDE } from './film';
import { BESIDE, SCREEN } from './stage';

const [COLUMNS, MOMENTS] = [6, 12];
/** Of one picture on the sheet. */
const WIDTH = 250;

/** Twelve moments of a movie beside each other, as wide as it is seen on short screens. */
export async function movieSheet(source: MovieSource): Promise<Buffer> {
  const images = new Map<string, string>();
  const beside = source.height === SCREEN.height ? BESIDE : 0;
  // The middle of each twelfth, from 1/24 to 23/24, so the very start and end, where much is faded
  // out, are not taken.
  const pictures = Array.from({ length: MOMENTS }, (_, i) => drawn(source, (i + 0.5) / MOMENTS, images, beside));
  return joined(pictures, Math.round((WIDTH * source.height) / (source.width + 2 * beside)));
}

export async function filmSheet({ seconds, draw }: FilmSource): Promise<Buffer> {
  const light = new Light();
  const pictures: Buffer[] = [];
  for (let i = 0; i < MOMENTS; i++) {
    // The same Light serves every moment, so the last one has to be wiped first.
    light.clear();
    // A film is asked in seconds, a movie's actor by its share of the whole.
    draw(light, ((i + 0.5) / MOMENTS) * seconds);
    const dots = Buffer.alloc(WIDE * 2 * HIGH * 3);
    light.develop(dots);
    // The frame is twice as wide as the part that is kept, its left half.
    const whole = sharp(dots, { raw: { width: WIDE * 2, height: HIGH, channels: 3 } });
    pictures.push(await whole.extract({ left: 0, top: 0, width: WIDE, height: HIGH }).resize(WIDTH).png().toBuffer());
  }
  return joined(pictures, Math.round((WIDTH * HIGH) / WIDE));
}

function drawn({ width, height, actors }: MovieSource, t: number, images: Map<string, string>, beside: number): Buffer {
  const shown = actors.map((actor, i) => placed(actor, t, i, images)).join('');
  const ground = `<rect x="${-beside}" width="100%" height="100%" fill="#2b2438"/>`;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="${-beside} 0 ${width + 2 * beside} ${height}">${ground}${shown}</svg>`;
  return render(svg, WIDTH).asPng();
}

/** Each drawing is painted once: as pictures their names can't meet. */
function placed(actor: Actor, t: number, i: number, images: Map<string, string>): string {
  const { body, width, height, clip } = actor;
  const pose = actor.at(t);
  const alpha = Math.min(pose.alpha ?? 1, 1);
  // Returns before the lookup, so an unseen drawing isn't painted.
  if (alpha <= 0) return '';
  // The body alone is the key: actors with the same body share the first one's picture.
  const image = images.get(body) ?? imageOf(actor);
  images.set(body, image);
  const matrix = matrixOf(actor, pose).map((value) => value.toFixed(4));
  // The actor's index keeps the ids of the clips apart within one picture.
  const cut = clip ? `<clipPath id="c${i}"><path d="${clip}"/></clipPath>` : '';
  const clipped = clip ? ` clip-path="url(#c${i})"` : '';
  return `<g transform="matrix(${matrix})" opacity="${alpha}">${cut}<g${clipped}><image width="${width}" height="${height}" xlink:href="${image}"/></g></g>`;
}

function imageOf({ body, width, height, dots = 1 }: Actor): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${body}</svg>`;
  // At most one pixel for each point, but never fewer than 8: a drawing 4 wide gets 8, one of 375
  // with 0.8 dots gets 300.
  const value = Math.max(8, Math.ceil(width * Math.min(dots, 1)));
  const png = render(svg, value).asPng();
  return `data:image/png;base64,${Buffer.from(png).toString('base64')}`;
}

function joined(pictures: Buffer[], height: number): Promise<Buffer> {
  const rows = Math.ceil(pictures.length / COLUMNS);
  const [wide, high] = [COLUMNS * (WIDTH + 4), rows * (height + 4)];
  // Picture 7 goes to column 1 of row 1, at left 254; the 4 extra points are the gap.
  const at = (i: number) => ({ left: (i % COLUMNS) * (WIDTH + 4), top: Math.floor(i / COLUMNS) * (height + 4) });
  return sharp({ create: { width: wide, height: high, channels: 3, background: '#000' } })
    .composite(pictures.map((input, i) => ({ input, ...at(i) })))
    .png()
    .toBuffer();
}
