// biome-ignore-all lint/style/noNonNullAssertion: every place lies within its list

/** Four bytes a pixel: red, green, blue, and one for nothing. */
export interface Pixels {
  bytes: Uint8ClampedArray;
  width: number;
  height: number;
}

/** Cells along the short side of a picture. Each is as large as a pore or a blemish. */
const CELLS = 96;
/** The cells around one that count for it: how far to the right and down. */
const AROUND = [
  ...[1, 1, -1, 1, -1, -1, 1, -1, 2, 0, 0, 2, -2, 0, 0, -2],
  ...[3, 1, 1, 3, -3, 1, -1, 3, -3, -1, -1, -3, 3, -1, 1, -3],
];
const FARTHEST = 3;
/** Cells that are lighter or darker by more than this lie beyond an edge. */
const EDGE = 24;

/** Where a picture shows skin, and how light that is without its pores: on few cells, as it is asked for at each picture. */
export class SkinMap {
  columns = 0;
  rows = 0;
  /** How much a cell looks like skin, from 0 to 1. */
  skin = new Float32Array();
  /** How light the skin around a cell is, on its side of any edge. */
  light = new Float32Array();
  /** How much of what lies around a cell is on its side of any edge, from 0 to 1. */
  calm = new Float32Array();
  #own = new Float32Array();

  read(pixels: Pixels) {
    this.#fit(pixels);
    this.#findSkin(pixels);
    this.#smooth();
  }

  /** The values of a grid at a height of the picture, from 0 to 1: in whole numbers, 256 for 1, and the last one twice. */
  across(grid: Float32Array, height: number, into: Int32Array) {
    const row = Math.min(this.rows - 1, Math.max(0, height * this.rows - 0.5));
    const above = Math.floor(row) * this.columns;
    const below = Math.min(this.rows - 1, Math.floor(row) + 1) * this.columns;
    const share = row % 1;
    for (let i = 0; i <= this.columns; i++) {
      const column = Math.min(i, this.columns - 1);
      into[i] = 256 * (grid[above + column]! * (1 - share) + grid[below + column]! * share);
    }
  }

  #fit({ width, height }: Pixels) {
    const cell = Math.max(1, Math.min(width, height) / CELLS);
    const [columns, rows] = [Math.round(width / cell), Math.round(height / cell)];
    if (columns === this.columns && rows === this.rows) return;
    this.columns = columns;
    this.rows = rows;
    const grid = () => new Float32Array(columns * rows);
    [this.skin, this.light, this.calm, this.#own] = [grid(), grid(), grid(), grid()];
  }

  /** Four pixels stand for their cell. */
  #findSkin({ bytes, width, height }: Pixels) {
    for (let row = 0, cell = 0; row < this.rows; row++) {
      const top = Math.floor(((row + 0.25) * height) / this.rows) * width;
      const bottom = Math.floor(((row + 0.75) * height) / this.rows) * width;
      for (let column = 0; column < this.columns; column++, cell++) {
        const left = Math.floor(((column + 0.25) * width) / this.columns);
        const right = Math.floor(((column + 0.75) * width) / this.columns);
        const [a, b, c, d] = [4 * (top + left), 4 * (top + right), 4 * (bottom + left), 4 * (bottom + right)];
        const mean = (part: number) => (bytes[a + part]! + bytes[b + part]! + bytes[c + part]! + bytes[d + part]!) / 4;
        const [red, green, blue] = [mean(0), mean(1), mean(2)];
        const light = 0.299 * red + 0.587 * green + 0.114 * blue;
        this.#own[cell] = light;
        this.skin[cell] = skinOf(light, red - light, blue - light);
      }
    }
  }

  #smooth() {
    const { skin, columns } = this;
    const own = this.#own;
    const steps = AROUND.flatMap((right, i) => (i % 2 ? [] : [right + AROUND[i + 1]! * columns]));
    this.light.set(own);
    this.calm.fill(0);
    const margin = FARTHEST * (columns + 1);
    for (let cell = margin; cell < own.length - margin; cell++) {
      if (!skin[cell]) continue;
      const light = own[cell]!;
      let sum = light;
      let weights = 1;
      for (const step of steps) {
        const near = own[cell + step]!;
        const weight = skin[cell + step]! * Math.max(0, EDGE - Math.abs(near - light));
        sum += near * weight;
        weights += weight;
      }
      this.light[cell] = sum / weights;
      this.calm[cell] = ramp(0.4, 0.8, weights / (steps.length * EDGE));
    }
  }
}

/** How far a value has come from one to the other, from 0 to 1. */
export const ramp = (from: number, to: number, value: number) => Math.min(1, Math.max(0, (value - from) / (to - from)));

/** Skin of whatever tone has some more red than its light, and less blue. */
const skinOf = (light: number, red: number, blue: number) =>
  ramp(3, 14, red) * ramp(64, 48, red) * ramp(-110, -82, blue) * ramp(7, -7, blue) * ramp(16, 40, light);
