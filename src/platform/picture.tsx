import { Image } from 'expo-image';
import { type ImageSourcePropType, StyleSheet } from 'react-native';

export interface PictureProps {
  source: ImageSourcePropType;
  fit: 'cover' | 'contain' | 'fill';
  /** In points. */
  blur?: number;
  onLoad: (width: number, height: number) => void;
  onError: () => void;
}

/** Fetches a picture, so that a view can show it at once. False if it can't be had. */
export const fetchPicture = (address: string): Promise<boolean> => Image.prefetch(address);

/** Fetches a picture and gives its size in pixels; nothing if it can't be had. */
export const measurePicture = (address: string): Promise<{ width: number; height: number } | undefined> =>
  Image.loadAsync(address).then(
    ({ width, height, scale }) => ({ width: width * scale, height: height * scale }),
    () => undefined,
  );

/** Whether the phone has the picture already. */
export const isPictureKept = async (address: string): Promise<boolean> => !!(await Image.getCachePathAsync(address));

/**
 * Phones take any other word for the name of a picture that they have: somebody's portrait could be the badge that only
 * the house gives.
 */
const ADDRESS = /^(https?|file|data):/i;
const NOWHERE = { uri: 'file:///' };

/** A picture that fills its parent. It doesn't take another source: give it a key. */
export function Picture({ source, fit, blur, onLoad, onError }: PictureProps) {
  const { uri } = source as { uri?: string };
  return (
    <Image
      source={uri === undefined || ADDRESS.test(uri) ? (source as number | { uri: string }) : NOWHERE}
      contentFit={fit}
      blurRadius={blur}
      cachePolicy="memory-disk"
      transition={150}
      onLoad={(event) => onLoad(event.source.width, event.source.height)}
      onError={onError}
      style={StyleSheet.absoluteFill}
    />
  );
}
