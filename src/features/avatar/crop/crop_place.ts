import { PhotoPlace } from '#/components/photo_view/photo_place';
import type { Picture, Rect } from '#/platform/media/pictures';

/** Where a picture lies behind a square window, which it always fills. Lengths are points. */
export class CropPlace extends PhotoPlace {
  constructor(
    readonly picture: Picture,
    readonly side: number,
  ) {
    super({ width: side, height: side });
    const { width, height } = picture;
    const scale = side / Math.min(width, height);
    this.size = { width: width * scale, height: height * scale };
  }

  /** What is seen of it, in its own pixels. */
  get rect(): Rect {
    const { at, picture, scale, side, size } = this;
    const pixels = Math.min(picture.width, picture.height) / (side * scale);
    const length = Math.floor(side * pixels);
    const start = (whole: number, shift: number, most: number) =>
      Math.max(0, Math.min(Math.round(((whole * scale - side) / 2 - shift) * pixels), most - length));
    return {
      x: start(size.width, at.x, picture.width),
      y: start(size.height, at.y, picture.height),
      width: length,
      height: length,
    };
  }
}
