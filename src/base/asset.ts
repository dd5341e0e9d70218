import type { ImageSourcePropType } from 'react-native';
import { files, pictures } from '#/base/asset_files';

/** A module of the bundler's on phones, an address in the browser. */
export type AssetFile = number | string;

const STAND_IN = 'images/stand_in.png';

/** A picture of the app. One that is not drawn yet has a neutral tint in its place. */
export function asset(name: string): ImageSourcePropType {
  return pictures(name) ?? pictures(STAND_IN) ?? {};
}

/** A sound or an animation of the app, unless it is not made yet. */
export function assetFile(name: string): AssetFile | undefined {
  return files(name);
}
