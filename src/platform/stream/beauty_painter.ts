// biome-ignore-all lint/style/noNonNullAssertion: every place lies within its list
import { type Pixels, ramp, SkinMap } from './skin_map';

/** How strongly a picture is changed, each from 0 to 1. */
export interface Look {
  smooth: number;
  white: number;
  redden: number;
  pink: number;
}

/** What isn't skin is lit by an eighth of that, so that no face looks cut out. 256 for 1. */
const ELSEWHERE = 32;

/** Makes skin smoother, lighter and rosier, picture by picture. */
export class BeautyPainter {
  #bytes = new Uint8ClampedArray();
  readonly #map = new SkinMap();

  async paint(picture: VideoFrame, look: Look): Promise<VideoFrame> {
    const { codedWidth, codedHeight, timestamp } = picture;
    const { width, height } = picture.visibleRect ?? { width: codedWidth, height: codedHeight };
    if (this.#bytes.length !== 4 * width * height) this.#bytes = new Uint8ClampedArray(4 * width * height);
    await picture.copyTo(this.#bytes, { format: 'RGBX' });
    this.change({ bytes: this.#bytes, width, height }, look);
    return new VideoFrame(this.#bytes, { format: 'RGBX', codedWidth: width, codedHeight: height, timestamp });
  }

  /** In whole numbers, 256 for 1: this runs for each pixel. */
  change(pixels: Pixels, { smooth, white, redden, pink }: Look) {
    const { bytes, width, height } = pixels;
    const map = this.#map;
    map.read(pixels);
    const moves = Int32Array.from({ length: 511 }, (_, i) => 256 * smooth * (i - 255) * poreOf(i - 255));
    const reds = tones(0.4 * white + 0.3 * redden + 0.3 * pink);
    const greens = tones(0.45 * white - 0.25 * redden - 0.15 * pink);
    const blues = tones(0.5 * white - 0.15 * redden + 0.15 * pink);
    const places = placesOf(width, map.columns);
    const [skins, calms, lights] = [0, 0, 0].map(() => new Int32Array(map.columns + 1)) as [Row, Row, Row];
    for (let y = 0, at = 0; y < height; y++) {
      map.across(map.skin, (y + 0.5) / height, skins);
      map.across(map.calm, (y + 0.5) / height, calms);
      map.across(map.light, (y + 0.5) / height, lights);
      for (let x = 0; x < width; x++, at += 4) {
        const left = places[x]! >> 8;
        const share = places[x]! & 255;
        const red = bytes[at]!;
        const green = bytes[at + 1]!;
        const blue = bytes[at + 2]!;
        const skin = (skins[left]! * (256 - share) + skins[left + 1]! * share) >> 8;
        const lit = ELSEWHERE + ((skin * (256 - ELSEWHERE)) >> 8);
        let move = 0;
        if (skin) {
          const calm = (calms[left]! * (256 - share) + calms[left + 1]! * share) >> 8;
          const light = (lights[left]! * (256 - share) + lights[left + 1]! * share) >> 16;
          const own = (77 * red + 150 * green + 29 * blue) >> 8;
          move = moves[light - own + 255]! * calm;
        }
        bytes[at] = red + ((move + reds[red]! * lit) >> 16);
        bytes[at + 1] = green + ((move + greens[green]! * lit) >> 16);
        bytes[at + 2] = blue + ((move + blues[blue]! * lit) >> 16);
      }
    }
  }
}

type Row = Int32Array<ArrayBuffer>;

/** What differs little from the skin around it is a pore and goes. Eyes, hair and edges differ much and stay. */
const poreOf = (apart: number) => ramp(36, 12, Math.abs(apart));

/** Black and white stay as they are, what lies between takes colour. */
const tones = (strength: number) => Int32Array.from({ length: 256 }, (_, value) => strength * value * (255 - value));

/** Where each pixel lies among the middles of the cells: 256 times the place of the one to its left, and the way from there. */
const placesOf = (width: number, columns: number) =>
  Int32Array.from({ length: width }, (_, x) => 256 * Math.max(0, ((x + 0.5) * columns) / width - 0.5));
