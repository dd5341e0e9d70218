import type { Drawing } from '../effects/stage';
import { iconIn } from '../icon_sets';
import type { Pose } from '../svga';

/** Of the drawings, which the movies show a little smaller. */
const SIZE = 96;

/** Some layers of an emoji, by their numbers: "0-7 13". They keep their places, so that several lie over each other. */
export function layers(name: string, chosen = '0-99'): Drawing {
  const { paints, drawn } = opened(iconIn('fluent-emoji', name).body);
  const wanted = chosen.split(' ').map((range) => range.split('-').map(Number));
  const isWanted = (at: number) => wanted.some(([from = 0, to = from]) => at >= from && at <= to);
  return {
    body: `<g transform="scale(${SIZE / 32})">${paints}${drawn.filter((_, at) => isWanted(at)).join('')}</g>`,
    width: SIZE,
    height: SIZE,
    dots: 2,
  };
}

/** Layers may lie in groups of groups. */
function opened(body: string): { paints: string; drawn: string[] } {
  let [paints, drawn] = ['', elements(body)];
  for (;;) {
    const isPaint = (element: string) => element.startsWith('<defs');
    paints += drawn.filter(isPaint).join('');
    drawn = drawn.filter((element) => !isPaint(element));
    const [only = ''] = drawn;
    if (drawn.length !== 1 || !only.startsWith('<g')) return { paints, drawn };
    drawn = elements(only.slice(only.indexOf('>') + 1, only.lastIndexOf('</g>')));
  }
}

function elements(body: string): string[] {
  const found: string[] = [];
  let [depth, from] = [0, 0];
  for (const { 0: tag, index } of body.matchAll(/<[^>]+>/g)) {
    if (!depth) from = index;
    if (tag.startsWith('</')) depth--;
    else if (!tag.endsWith('/>')) depth++;
    if (!depth) found.push(body.slice(from, index + tag.length));
  }
  return found;
}

/** `dx` and `dy`: how far it has left its place. */
type Own = Partial<Omit<Pose, 'x' | 'y'> & { dx: number; dy: number }>;

/**
 * A part of a face that moves by itself around a point of its own, told in the emoji's 32 units, and goes with the
 * face.
 */
export function apart(
  face: Pose,
  [x, y]: readonly [number, number],
  { dx = 0, dy = 0, scale = 1, scaleX = scale, scaleY = scale, turn = 0, alpha = 1 }: Own,
): Pose {
  const { scale: whole = 1, scaleX: wide = whole, scaleY: high = whole, turn: lean = 0 } = face;
  const unit = SIZE / 32;
  const turned = (right: number, down: number, degrees: number) => {
    const angle = (degrees * Math.PI) / 180;
    return [
      right * Math.cos(angle) - down * Math.sin(angle),
      right * Math.sin(angle) + down * Math.cos(angle),
    ] as const;
  };
  const [toX, toY] = turned((x + dx - 16) * unit * wide, (y + dy - 16) * unit * high, lean);
  const [ownX, ownY] = turned((x - 16) * unit * wide * scaleX, (y - 16) * unit * high * scaleY, lean + turn);
  return {
    x: face.x + toX - ownX,
    y: face.y + toY - ownY,
    scaleX: wide * scaleX,
    scaleY: high * scaleY,
    turn: lean + turn,
    alpha: alpha * (face.alpha ?? 1),
  };
}
