import { existsSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { asset, assetFile } from './asset';
import { files, pictures } from './asset_names';

/**
 * An address begins with a slash, so "/images/a.png" becomes "public/images/a.png". It returns the
 * addresses themselves and not a number, so that a failed test names the files.
 */
const missing = (addresses: string[]) => addresses.filter((address) => !existsSync(`public${address}`));

// Both lists begin and end with a line break, hence the trim() before each split: without it there
// would be empty names at the ends.
test('every picture, animation and sound that is named exists, for browser and phone', () => {
  const names = pictures
    .trim()
    .split('\n')
    .map((line) => `images/${line.split(' ')[0]}`);
  expect(missing(names.map((name) => (asset(name) as { uri: string }).uri))).toEqual([]);
  // String() turns a name that isn't found into "undefined". No file "publicundefined" exists, so
  // it shows up in the list instead of being passed over.
  expect(
    missing(
      files
        .trim()
        .split('\n')
        .map((name) => String(assetFile(name))),
    ),
  ).toEqual([]);

  // Read as text, so that no module has to be loaded. The group catches what follows "/public" up
  // to the closing quote, such as "/images/a.png".
  const modules = [...readFileSync('src/base/asset_modules.ts', 'utf8').matchAll(/\/public(\/[^']+)'/g)];
  // One path for each line of both lists. This compares numbers only, not names: it notices an
  // entry that was added on one side and forgotten on the other.
  expect(modules).toHaveLength(names.length + files.trim().split('\n').length);
  const found = (path: string) =>
    ['', '@2x', '@3x'].some((scale) => existsSync(`public${path.replace(/\.\w+$/, `${scale}$&`)}`));
  // The first element of a match is the whole match, and is skipped; the second is the path.
  expect(modules.filter(([, path = '']) => !found(path))).toEqual([]);
});

test('what is not drawn yet has a stand-in', () => {
  expect(asset('images/no_such_picture.png')).toEqual(asset('images/stand_in.png'));
  expect(assetFile('images/no_such_movie.svga')).toBe(assetFile('images/stand_in.svga'));
  expect(assetFile('assets/audios/no_such_sound.mp3')).toBeUndefined();
});
