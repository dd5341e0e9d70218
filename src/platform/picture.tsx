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

/** Downloads a picture, so that a view can show it at once. False if that fails. */
export const fetchPicture = (address: string): Promise<boolean> => Image.prefetch(address);

/** Downloads a picture and returns its size in pixels. Undefined if that fails. */
export const measurePicture = (address: string): Promise<{ width: number; height: number } | undefined> =>
  Image.loadAsync(address).then(
    ({ width, height, scale }) => ({ width: width * scale, height: height * scale }),
    () => undefined,
  );

/** Whether the phone has the picture already. */
export const isPictureKept = async (address: string): Promise<boolean> => !!(await Image.getCachePathAsync(address));

/** Anything else would name a picture within the app, so that a user's portrait could be an official badge. */
const ADDRESS = /^(https?|file|data):/i;
const NOWHERE = { uri: 'file:///' };

/** A picture that fills its parent. Its source can't change: use a key. */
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
