/*
 * Keeps the strengths of the camera's filter in a record that fills in whatever is left out, and
 * builds a ladder of presets from it. A preset therefore names only the values that differ from
 * the defaults. `mouth` and `chin` rest at 0.5, all others at 0.
 */
import { at, num, record } from '#/base/record';

/** How strongly the filter changes the camera's picture, each from 0 to 1. */
export class BeautyParams extends record({
  base: num(0),
  smooth: num(0),
  white: num(0),
  pink: num(0),
  redden: num(0),
  faceThin: at('faceThin', num(0)),
  eyeEnlarge: at('eyeEnlarge', num(0)),
  foreHead: at('foreHead', num(0)),
  noseThin: at('noseThin', num(0)),
  mouth: num(0.5),
  faceLittle: at('faceLittle', num(0)),
  chin: num(0.5),
  faceNarrow: at('faceNarrow', num(0)),
  cheek: num(0),
  jaw: num(0),
}) {
  /**
   * Goes through JSON to get an object of its own, so that a strength changed in the copy leaves a
   * shared preset as it was.
   */
  static copy(other: BeautyParams): BeautyParams {
    return BeautyParams.fromJson(other.toJson());
  }
}

/** From hardly anything to a lot. */
// biome-ignore format: a table
export const presets: readonly BeautyParams[] = [
  { smooth: 0.5, white: 0.2 },
  { smooth: 0.6, white: 0.5, faceThin: 0.2, eyeEnlarge: 0.2, noseThin: 0.2, faceLittle: 0.1, faceNarrow: 0.1, cheek: 0.1 },
  { smooth: 0.7, white: 0.6, faceThin: 0.2, eyeEnlarge: 0.2, noseThin: 0.3, faceLittle: 0.1, faceNarrow: 0.1, cheek: 0.1 },
  { smooth: 0.8, white: 0.65, faceThin: 0.3, eyeEnlarge: 0.3, noseThin: 0.3, faceLittle: 0.1, faceNarrow: 0.2, cheek: 0.1 },
  { smooth: 1, white: 0.75, faceThin: 0.3, eyeEnlarge: 0.3, noseThin: 0.4, faceLittle: 0.1, faceNarrow: 0.2, cheek: 0.1, chin: 1 },
].map((values) => new BeautyParams(values));
