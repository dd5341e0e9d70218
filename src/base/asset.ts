import type { ImageSourcePropType } from 'react-native';
import { fileOf, pictureOf, sizeOf } from '#/base/asset_files';

/** A module of the bundler's on phones, an address in the browser. */
type AssetFile = number | string;

/** A picture of the app ("images/leading_back.png"). One that is not drawn yet has a neutral tint in its place. */
export function asset(name: string): ImageSourcePropType {
  return pictureOf(name) ?? pictureOf('images/stand_in.png') ?? {};
}

/** The width of a picture of the app by its height. */
export function assetRatio(name: string): number {
  const { width, height } = sizeOf(asset(name));
  return width / height;
}

/** A sound or an animation of the app; a soft light for animations, and nothing for sounds, that are not made yet. */
export function assetFile(name: string): AssetFile | undefined {
  return fileOf(name) ?? (name.endsWith('.svga') ? fileOf('images/stand_in.svga') : undefined);
}
