/*
 * Finds the app's files in the browser by searching the two texts of names, and makes addresses
 * from them. Pictures are remembered after the first look-up; other files are searched for anew.
 */
import type { ImageSourcePropType } from 'react-native';
import { files, pictures } from '#/base/asset_names';

/**
 * The line breaks on both sides let only a whole line match, not a part of a longer name. The
 * folder "assets/" is not in the address: "assets/audios/sfx_1.mp3" gives "/audios/sfx_1.mp3".
 */
export const fileOf = (name: string): string | undefined =>
  files.includes(`\n${name}\n`) ? `/${name.replace('assets/', '')}` : undefined;

/**
 * Holds for what pictureOf() returns, which carries its size. Any other source is passed through
 * unchecked, and its width may be undefined.
 */
export const sizeOf = (source: ImageSourcePropType) => source as { width: number; height: number };

/**
 * Keeps one object for each name, so a picture that is drawn again gets the very same source.
 */
const asked = new Map<string, ImageSourcePropType | undefined>();

/** The names stay one text, in which a look-up searches: reading them all would delay the first page. */
export function pictureOf(name: string): ImageSourcePropType | undefined {
  // Asks has() and not get(), so that a name which wasn't found is remembered too and not searched
  // for again.
  if (!asked.has(name)) asked.set(name, find(name.replace('images/', '')));
  return asked.get(name);
}

function find(name: string) {
  // The line break before and the space after hold the match to the whole first column: "back.png"
  // isn't found inside "login_back.png", nor in the column of files.
  const at = pictures.indexOf(`\n${name} `);
  if (at < 0) return undefined;
  const [, file, width, height] = pictures.slice(at + 1, pictures.indexOf('\n', at + 1)).split(' ');
  // The size is that of the list, 30 by 30 in this example, and is known before the picture has
  // loaded.
  return { uri: `/images/${file}`, width: Number(width), height: Number(height) };
}
