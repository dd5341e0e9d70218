import { Unzlib } from 'fflate';

/** a, b, c, d, tx, ty as a canvas takes them. */
export type Matrix = readonly [number, number, number, number, number, number];

export interface Movie {
  width: number;
  height: number;
  fps: number;
  frames: number;
  /** The files of its pictures by their keys. */
  images: ReadonlyMap<string, Uint8Array>;
  /** From the back to the front. */
  sprites: readonly Sprite[];
}

export interface Sprite {
  image: string;
  frames: readonly Frame[];
}

/** What a sprite looks like in one frame. Frames with the same shapes share their list. */
export interface Frame {
  alpha: number;
  width: number;
  height: number;
  matrix: Matrix;
  clip?: string;
  shapes: readonly Shape[];
}

export interface Shape {
  path?: string;
  /** x, y, width, height, radius */
  rect?: readonly number[];
  /** middle and radii */
  ellipse?: readonly number[];
  fill?: string;
  stroke?: string;
  strokeWidth: number;
  cap: 'butt' | 'round' | 'square';
  join: 'miter' | 'round' | 'bevel';
  dash: readonly number[];
  matrix: Matrix;
}

const IDENTITY: Matrix = [1, 0, 0, 1, 0, 0];
const NO_SHAPES: readonly Shape[] = [];
const HIDDEN: Frame = { alpha: 0, width: 0, height: 0, matrix: IDENTITY, shapes: NO_SHAPES };
/** The type of a shape that repeats the shapes of the frame before. */
const KEEP = 3;

/** Far above what any artist needs: a small file can unpack to more than a phone holds. In bytes and in fields. */
const [LARGEST, MOST_FIELDS] = [32 << 20, 600_000];
/** What is drawn at once: pictures, shapes, and each 200 characters of an outline. */
const MOST_DRAWN = 5000;
/** Width times height. */
const MOST_POINTS = 1e8;
/** Bytes that are unpacked at a time. */
const STEP = 16 << 10;

/** Reads an SVGA 2 file; throws if it is none. The ids of fields are those of its protocol-buffers format. */
export function readMovie(file: Uint8Array): Movie {
  const images = new Map<string, Uint8Array>();
  const sprites: Sprite[] = [];
  let size: number[] = [];
  fieldsLeft = MOST_FIELDS;
  for (const field of fields(unpack(file))) {
    if (field.id === 2) size = numbers(field.bytes, 4);
    else if (field.id === 3) {
      const [key, image] = readImage(field.bytes);
      images.set(key, image);
    } else if (field.id === 4) sprites.push(readSprite(field.bytes));
  }
  if (drawnAtOnce(sprites) > MOST_DRAWN) throw new Error('An animation that is too large');
  const [width = 0, height = 0, fps = 0, frames = 0] = size;
  if (!(width > 0 && height > 0 && frames >= 1)) throw new Error('An animation without size or frames');
  // Phones keep a state of each sprite for each frame.
  if (width * height > MOST_POINTS || frames * Math.max(sprites.length, 1) > MOST_FIELDS)
    throw new Error('An animation that is too large');
  return { width, height, fps: Math.min(Math.max(fps || 20, 1), 60), frames: Math.floor(frames), images, sprites };
}

function unpack(file: Uint8Array): Uint8Array {
  const parts: Uint8Array[] = [];
  let size = 0;
  const unzlib = new Unzlib((part) => {
    parts.push(part);
    size += part.length;
    if (size > LARGEST) throw new Error('An animation that is too large');
  });
  for (let at = 0; at < file.length || at === 0; at += STEP)
    unzlib.push(file.subarray(at, at + STEP), at + STEP >= file.length);
  const whole = new Uint8Array(size);
  let at = 0;
  for (const part of parts) {
    whole.set(part, at);
    at += part.length;
  }
  return whole;
}

function drawnAtOnce(sprites: readonly Sprite[]): number {
  const weigh = ({ path = '' }: Shape) => 1 + path.length / 200;
  const weights = new Map<readonly Shape[], number>(); // frames share theirs
  const weightOf = ({ shapes, clip = '' }: Frame) => {
    const known = weights.get(shapes) ?? shapes.reduce((sum, shape) => sum + weigh(shape), 1);
    weights.set(shapes, known);
    return known + clip.length / 200;
  };
  return sprites.reduce((sum, { frames }) => sum + frames.reduce((most, it) => Math.max(most, weightOf(it)), 0), 0);
}

function readImage(bytes: Uint8Array): [string, Uint8Array] {
  let key = '';
  let value = bytes.subarray(0, 0);
  for (const field of fields(bytes)) {
    if (field.id === 1) key = text(field.bytes);
    else if (field.id === 2) value = field.bytes;
  }
  return [key, value];
}

function readSprite(bytes: Uint8Array): Sprite {
  let image = '';
  const frames: Frame[] = [];
  let latest = NO_SHAPES;
  for (const field of fields(bytes)) {
    if (field.id === 1) image = text(field.bytes);
    else if (field.id === 2) {
      const next = readFrame(field.bytes, latest);
      if (next.shapes.length) latest = next.shapes;
      frames.push(next);
    }
  }
  return { image, frames };
}

function readFrame(bytes: Uint8Array, latest: readonly Shape[]): Frame {
  if (!bytes.length) return HIDDEN;
  const result: Frame = { ...HIDDEN };
  const shapes: Shape[] = [];
  let keep = false;
  for (const field of fields(bytes)) {
    if (field.id === 1) result.alpha = field.number;
    else if (field.id === 2) [, , result.width = 0, result.height = 0] = numbers(field.bytes, 4);
    else if (field.id === 3) result.matrix = matrix(field.bytes);
    else if (field.id === 4) result.clip = text(field.bytes) || undefined;
    else if (field.id === 5) {
      const next = readShape(field.bytes);
      if (next) shapes.push(next);
      else keep = true;
    }
  }
  if (keep) result.shapes = latest;
  else if (shapes.length) result.shapes = shapes;
  return result;
}

const CAPS = ['butt', 'round', 'square'] as const;
const JOINS = ['miter', 'round', 'bevel'] as const;

/** Nothing for the mark that says "as in the frame before". */
function readShape(bytes: Uint8Array): Shape | undefined {
  const result: Shape = { strokeWidth: 0, cap: 'butt', join: 'miter', dash: [], matrix: IDENTITY };
  for (const field of fields(bytes)) {
    if (field.id === 1 && field.number === KEEP) return undefined;
    if (field.id === 2) result.path = text(bytesOf(field.bytes, 1));
    else if (field.id === 3) result.rect = numbers(field.bytes, 5);
    else if (field.id === 4) result.ellipse = numbers(field.bytes, 4);
    else if (field.id === 10) readStyle(field.bytes, result);
    else if (field.id === 11) result.matrix = matrix(field.bytes);
  }
  return result;
}

function readStyle(bytes: Uint8Array, shape: Shape) {
  const dash = [0, 0, 0];
  for (const field of fields(bytes)) {
    if (field.id === 1) shape.fill = colour(field.bytes);
    else if (field.id === 2) shape.stroke = colour(field.bytes);
    else if (field.id === 3) shape.strokeWidth = field.number;
    else if (field.id === 4) shape.cap = CAPS[field.number] ?? 'butt';
    else if (field.id === 5) shape.join = JOINS[field.number] ?? 'miter';
    else if (field.id >= 7 && field.id <= 9) dash[field.id - 7] = field.number;
  }
  if (dash[0] || dash[1]) shape.dash = dash.slice(0, 2);
}

function colour(bytes: Uint8Array): string {
  const [red, green, blue, alpha] = numbers(bytes, 4) as [number, number, number, number];
  return `rgba(${Math.round(red * 255)},${Math.round(green * 255)},${Math.round(blue * 255)},${alpha})`;
}

const matrix = (bytes: Uint8Array) => numbers(bytes, 6) as unknown as Matrix;

/** A message that holds nothing but numbers; those left out are 0. */
function numbers(bytes: Uint8Array, count: number): number[] {
  const list = new Array<number>(count).fill(0);
  for (const field of fields(bytes)) if (field.id <= count) list[field.id - 1] = field.number;
  return list;
}

/** What the field with this id holds. */
function bytesOf(bytes: Uint8Array, id: number): Uint8Array {
  for (const field of fields(bytes)) if (field.id === id) return field.bytes;
  return bytes.subarray(0, 0);
}

const decoder = new TextDecoder();
const text = (bytes: Uint8Array) => decoder.decode(bytes);

interface Field {
  id: number;
  number: number;
  bytes: Uint8Array;
}

/** So many fields the file that is being read may still have. */
let fieldsLeft = 0;

/** The fields of a protocol-buffers message. */
function fields(bytes: Uint8Array): Field[] {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const none = bytes.subarray(0, 0);
  const list: Field[] = [];
  let at = 0;
  const varint = () => {
    let value = 0;
    let scale = 1;
    for (;;) {
      const byte = view.getUint8(at++);
      value += (byte & 127) * scale;
      if (byte < 128) return value;
      scale *= 128;
    }
  };
  while (at < bytes.length) {
    if (--fieldsLeft < 0) throw new Error('An animation that is too large');
    const tag = varint();
    const id = Math.floor(tag / 8);
    const type = tag % 8;
    if (type === 0) list.push({ id, number: varint(), bytes: none });
    else if (type === 2) {
      const length = varint();
      if (at + length > bytes.length) throw new Error('An animation that ends too early');
      list.push({ id, number: 0, bytes: bytes.subarray(at, at + length) });
      at += length;
    } else if (type === 5) {
      list.push({ id, number: view.getFloat32(at, true), bytes: none });
      at += 4;
    } else if (type === 1) {
      list.push({ id, number: view.getFloat64(at, true), bytes: none });
      at += 8;
    } else throw new Error('Not an animation');
  }
  return list;
}
