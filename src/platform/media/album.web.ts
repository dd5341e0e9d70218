import { files } from '#/platform/storage/files';

/** A browser has no album: it downloads the picture. */
export async function saveToAlbum(path: string): Promise<void> {
  const link = document.createElement('a');
  link.href = await files.address(path);
  link.download = path.slice(path.lastIndexOf('/') + 1);
  link.click();
}
