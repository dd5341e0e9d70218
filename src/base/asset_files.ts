/*
 * Finds pictures, sounds and animations by name among the bundler's modules, and asks React Native
 * for a picture's size.
 */
import { Image, type ImageSourcePropType } from 'react-native';
import { modules } from '#/base/asset_modules';

/**
 * The entry is a function that is called only at the look-up, so importing the table loads no
 * asset by itself. An unknown name gives undefined.
 */
export const fileOf = (name: string): number | undefined => modules[name]?.();

/**
 * Pictures and other files share one table here; only the type differs.
 */
export const pictureOf: (name: string) => ImageSourcePropType | undefined = fileOf;

export const sizeOf = (source: ImageSourcePropType): { width: number; height: number } =>
  Image.resolveAssetSource(source);
