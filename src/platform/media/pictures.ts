/*
 * Gets pictures and videos from the gallery or the camera, and makes reduced or cropped copies of
 * pictures. Files that the Expo libraries hand over go through `files.take` to a new random name
 * in the cache folder, and callers get that path with the size. Each edit ends in a file of its
 * own, so the result has another path than the picture it came from. The libraries are imported
 * only when a function needs them.
 */
import type { ImageManipulatorContext } from 'expo-image-manipulator';
import { randomHex } from '#/platform/random_hex';
import { files } from '#/platform/storage/files';

export interface Picture {
  path: string;
  width: number;
  height: number;
}

interface Picked extends Picture {
  kind: 'picture' | 'video';
  /** Of a video, in milliseconds. */
  duration: number;
}

interface PickOptions {
  limit?: number;
  kinds?: Picked['kind'][];
}

/** Opens the phone's gallery. Empty if the user cancels. */
export async function pickFromGallery({ limit = 1, kinds = ['picture'] }: PickOptions = {}): Promise<Picked[]> {
  const { launchImageLibraryAsync } = await import('expo-image-picker');
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: kinds.map((kind) => (kind === 'video' ? 'videos' : 'images')),
    allowsMultipleSelection: limit > 1,
    selectionLimit: limit,
    orderedSelection: true,
  });
  // `assets` is null after a cancel, which gives an empty list. The slice holds the limit even
  // where the gallery returns more. If one file can't be taken, the whole call rejects.
  return Promise.all((assets ?? []).slice(0, limit).map(taken));
}

/** Opens the phone's camera. */
export async function takePhoto(): Promise<Picked | undefined> {
  const { CameraType, launchCameraAsync } = await import('expo-image-picker');
  const { assets } = await launchCameraAsync({ cameraType: CameraType.back });
  return assets?.[0] && taken(assets[0]);
}

interface Asset {
  uri: string;
  width: number;
  height: number;
  type?: string | null;
  duration?: number | null;
}

async function taken({ uri, width, height, type, duration }: Asset): Promise<Picked> {
  // A missing type counts as a picture too, and gets the ending `jpg`.
  const kind = type === 'video' ? 'video' : 'picture';
  const path = newPath(kind === 'video' ? 'mp4' : 'jpg');
  await files.take(uri, path);
  return { path, width, height, kind, duration: duration ?? 0 };
}

const newPath = (ending: string) => `${files.cache}/pictures/${randomHex(8)}.${ending}`;

/** A copy of half the width and height, as pictures are sent. */
export const compress = ({ path, width }: Picture) =>
  changed(path, 0.7, (picture) => picture.resize({ width: Math.ceil(width / 2) }));

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The part of a picture within `rect`, in its own pixels. */
export const crop = ({ path }: Picture, { x, y, width, height }: Rect) =>
  changed(path, 0.9, (picture) => picture.crop({ originX: x, originY: y, width, height }));

/**
 * `change` only queues the edit, and `renderAsync` carries it out. For `compress`, a picture 1001
 * pixels wide is resized to 501, and the height follows in proportion.
 */
async function changed(
  path: string,
  quality: number,
  change: (picture: ImageManipulatorContext) => ImageManipulatorContext,
): Promise<Picture> {
  const { ImageManipulator } = await import('expo-image-manipulator');
  const context = change(ImageManipulator.manipulate(await files.address(path)));
  const image = await context.renderAsync();
  const { uri, width, height } = await image.saveAsync({ compress: quality });
  // Both hold native memory. The image has to live until it is saved.
  context.release();
  image.release();
  const changedPath = newPath('jpg');
  await files.take(uri, changedPath);
  return { path: changedPath, width, height };
}
