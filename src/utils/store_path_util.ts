import { Logger } from '#/base/logger';
import { files } from '#/platform/storage/files';

/** Folders for what the app downloads and makes, by name. */
export const StorePathUtil = {
  appStorageParentDirPath: files.documents,
  getAppStoragePath: (name: string) => `${files.documents}/${name}`,

  /** Whether the folder is there now. */
  async createAppStorageDir(name: string): Promise<boolean> {
    try {
      await files.makeFolder(StorePathUtil.getAppStoragePath(name));
      return true;
    } catch (error) {
      Logger.warning(`create app storage dir: ${name} failed with ${error}`);
      return false;
    }
  },
};
