import { Asset } from 'expo-media-library';
import { uriOf } from '#/platform/storage/file_uri';

/** Puts a picture into the phone's album. Ask for the permission first. */
export async function saveToAlbum(path: string): Promise<void> {
  await Asset.create(uriOf(path));
}
