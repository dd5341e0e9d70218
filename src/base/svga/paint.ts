import type { Frame, Shape, Sprite } from '#/base/svga/movie';
import type { Picture } from '#/base/svga/pictures';

/** Draws one frame of the sprites on a canvas whose transform holds the movie's place. */
export function paint(
  canvas: CanvasRenderingContext2D,
  sprites: readonly Sprite[],
  index: number,
  pictures: ReadonlyMap<string, Picture>,
) {
  for (const sprite of sprites) {
    const frame = sprite.frames[index];
    if (!frame || frame.alpha <= 0) continue;
    canvas.save();
    canvas.globalAlpha = Math.min(frame.alpha, 1);
    canvas.transform(...frame.matrix);
    if (frame.clip) canvas.clip(outline(frame.clip));
    const picture = pictures.get(sprite.image);
    if (picture && typeof picture !== 'string') drawPicture(canvas, picture, frame);
    for (const shape of frame.shapes) drawShape(canvas, shape);
    canvas.restore();
  }
}

function drawPicture(canvas: CanvasRenderingContext2D, picture: Exclude<Picture, string>, { width, height }: Frame) {
  canvas.drawImage(picture, 0, 0, width || picture.width, height || picture.height);
}

function drawShape(canvas: CanvasRenderingContext2D, shape: Shape) {
  canvas.save();
  canvas.transform(...shape.matrix);
  const path = pathOf(shape);
  if (shape.fill) {
    canvas.fillStyle = shape.fill;
    canvas.fill(path);
  }
  if (shape.stroke && shape.strokeWidth > 0) {
    canvas.strokeStyle = shape.stroke;
    canvas.lineWidth = shape.strokeWidth;
    canvas.lineCap = shape.cap;
    canvas.lineJoin = shape.join;
    canvas.setLineDash([...shape.dash]);
    canvas.stroke(path);
  }
  canvas.restore();
}

const outlines = new Map<string, Path2D>();

/** Clips repeat from frame to frame; reading a path costs more than drawing it. */
function outline(path: string): Path2D {
  let kept = outlines.get(path);
  if (!kept) {
    if (outlines.size > 500) outlines.clear();
    kept = new Path2D(path);
    outlines.set(path, kept);
  }
  return kept;
}

const paths = new WeakMap<Shape, Path2D>();

function pathOf(shape: Shape): Path2D {
  const kept = paths.get(shape);
  if (kept) return kept;
  const path = new Path2D(shape.path);
  if (shape.rect) {
    const [x = 0, y = 0, width = 0, height = 0, radius = 0] = shape.rect;
    path.roundRect(x, y, width, height, radius);
  }
  if (shape.ellipse) {
    const [x = 0, y = 0, across = 0, up = 0] = shape.ellipse;
    path.ellipse(x, y, across, up, 0, 0, 2 * Math.PI);
  }
  paths.set(shape, path);
  return path;
}
