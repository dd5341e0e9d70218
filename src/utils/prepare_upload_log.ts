import { hostPlatform } from '#/platform/host';
import { files } from '#/platform/storage/files';
import { StorePathUtil } from './store_path_util';

/** Of messages and recordings. Those of streams lie beside them, each a file of its own. */
const FOLDERS = ['rong_log', 'recorder_log'];

/** The logs that parts of the app keep for themselves, for `LogUploader.init`. Only Android has them. */
export async function prepareUploadLog(): Promise<string[]> {
  if (hostPlatform() !== 'android') return [];
  const names = await files.list(StorePathUtil.appStorageParentDirPath).catch(() => []);
  return names
    .filter((name) => name.startsWith('zego') || FOLDERS.includes(name))
    .map((name) => StorePathUtil.getAppStoragePath(name));
}
