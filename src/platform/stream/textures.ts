import type { VideoPlayer } from 'expo-video';
import { Obs } from '#/base/observable';

/** What a texture id stands for. */
interface Picture {
  media?: MediaStream;
  /** On phones the picture of a song comes straight from its player. */
  song?: VideoPlayer;
  /** Shows the whole picture in place of filling the box. */
  whole?: boolean;
  mirrored?: boolean;
}

const textures: Obs<Picture>[] = [];
const nothing = new Obs<Picture>({});

export function newTexture(picture: Picture = {}): number {
  return textures.push(new Obs(picture)) - 1;
}

export function paint(textureId: number, change: Picture) {
  const texture = textures[textureId];
  if (texture) texture.value = { ...texture.value, ...change };
}

export const pictureOf = (textureId: number): Obs<Picture> => textures[textureId] ?? nothing;
