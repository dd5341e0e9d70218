import { md5Hex } from '#/base/crypto';
import { Logger } from '#/base/logger';
import { shared } from '#/base/shared';
import { settings } from '#/config/settings';
import { files } from '#/platform/storage/files';
import { StorePathUtil } from '#/utils/store_path_util';

/** Fetches effects, animations and sounds that the server publishes, each once. Files are named by their checksums. */
export const MorvaDownloadManager = {
  /** Empty for addresses outside of our own servers: other users' messages name them. */
  getFileLocalPath(url: string, folder: string, md5 = ''): string {
    const isOurs = settings.resources.some((begin) => url.startsWith(begin)) && !/\.\.|%2e/i.test(url);
    if (!isOurs || (md5 && !/^[0-9a-f]{32}$/i.test(md5))) return '';
    const [ending = ''] = new URL(url).pathname.match(/\.\w{1,5}$/) ?? [];
    return `${StorePathUtil.getAppStoragePath(folder)}/${(md5 || md5Hex(url)).toLowerCase()}${ending}`;
  },

  /** Gives the file's path, or nothing if it can't be had or isn't the one that the server described. */
  async startDownload(url: string, folder: string, md5 = '', size = 0): Promise<string | undefined> {
    const path = MorvaDownloadManager.getFileLocalPath(url, folder, md5);
    return path ? download(path, url, md5, size) : undefined;
  },

  async getFileBufferData(url: string, folder: string, md5 = ''): Promise<Uint8Array | undefined> {
    const path = await MorvaDownloadManager.startDownload(url, folder, md5);
    return path ? files.read(path).catch(() => undefined) : undefined;
  },

  isDownloading: (path: string) => download.isUnderWay(path),
};

const download = shared(async (path: string, url: string, md5: string, size: number) => {
  const part = `${path}.new`;
  try {
    if (await files.exists(path)) return path;
    await files.download(url, part);
    if (size && (await files.size(part)) !== size) throw new Error(`it is not ${size} bytes long`);
    if (md5 && (await files.md5(part)) !== md5.toLowerCase()) throw new Error('its checksum is another one');
    await files.move(part, path);
    return path;
  } catch (error) {
    Logger.warning(`download file ${url} failed with ${error}`);
    await files.remove(part).catch(() => {});
  }
});
