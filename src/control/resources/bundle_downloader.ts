import { type UnzipFileInfo, unzipSync } from 'fflate';
import { Logger } from '#/base/logger';
import { shared } from '#/base/shared';
import { GiftBundleEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import type { GiftModel } from '#/model/gift';
import { files } from '#/platform/storage/files';
import { attempt } from '#/utils/attempt';
import { StorePathUtil } from '#/utils/store_path_util';
import { MorvaDownloadManager } from './morva_download_manager';

/** A file that is written last: without it, unpacking was interrupted. */
const MARK = 'unpacked';

const FOLDERS: Record<number, string> = { 1: 'spine_gift', 2: 'video_gift', 3: 'sticker_gift' };
const folderOf = ({ giftAnimation }: GiftModel) => FOLDERS[giftAnimation] ?? 'other_gift';

/** The effects of gifts: a film or sticker is one file, a skeletal animation a ZIP archive with a folder in it. */
export const BundleDownloader = {
  /** The folder of a skeletal animation. Fetches and unpacks it if necessary. */
  async getSpineBundleFilePath(gift: GiftModel): Promise<string | undefined> {
    const { bundleName } = gift;
    if (!isPlainName(bundleName)) return;
    const zip = await fetchBundle(gift);
    if (!zip) return;
    const folder = folderBeside(zip);
    return (await unpack(zip, folder, bundleName)) ? `${folder}/${bundleName}` : undefined;
  },

  /** Nothing for a gift whose file can't be checked. */
  async getVideoOrStickerBundleFilePath(gift: GiftModel): Promise<string | undefined> {
    if (gift.bundleMd5 && gift.bundleSize) return fetchBundle(gift);
  },

  /** Whether the effect can be played at once. */
  async checkBundleHasDownloaded(gift: GiftModel): Promise<boolean> {
    const path = pathOf(gift);
    return !!path && files.exists(path);
  },

  /** Frees a full phone's storage: effects can be fetched again. */
  async removeAll() {
    for (const folder of Object.values(FOLDERS)) await files.remove(StorePathUtil.getAppStoragePath(folder));
  },

  checkBundleDownloading(gift: GiftModel): boolean {
    const path = pathOf(gift);
    return !!path && MorvaDownloadManager.isDownloading(path);
  },
};

const pathOf = (gift: GiftModel) => MorvaDownloadManager.getFileLocalPath(gift.bundle, folderOf(gift), gift.bundleMd5);

async function fetchBundle(gift: GiftModel): Promise<string | undefined> {
  const { bundle, bundleMd5, bundleSize } = gift;
  const fetchIt = () => MorvaDownloadManager.startDownload(bundle, folderOf(gift), bundleMd5, bundleSize);
  const path = (await fetchIt()) ?? (await fetchIt());
  if (path && bundleMd5) await attempt('replace bundle', () => removeOlder(gift));
  return path;
}

/** Deletes the gift's last effect if the server has replaced it. */
async function removeOlder(gift: GiftModel) {
  const { id, bundleName: name, bundleMd5: md5, bundleSize: size } = gift;
  const { giftBundleDao } = await DbUtil.database;
  const last = await giftBundleDao.findGiftBundleById(id);
  if (last?.md5 === md5) return;
  await giftBundleDao.insertGiftBundle(new GiftBundleEntity({ id, name, md5, size }));
  if (!last?.md5) return;
  const folder = StorePathUtil.getAppStoragePath(folderOf(gift));
  for (const old of await files.list(folder))
    if (old.startsWith(last.md5.toLowerCase())) await files.remove(`${folder}/${old}`);
}

const folderBeside = (zip: string) => `${zip.replace(/\.\w+$/, '')}.bundle`;

/** If anything fails, nothing is left and the result is false. */
const unpack = shared(async (zip: string, folder: string, name: string) => {
  const mark = `${folder}/${MARK}`;
  try {
    if (await files.exists(mark)) return true;
    await files.remove(folder);
    const entries = Object.entries(unzipped(await files.read(zip))).filter(([path]) => !path.endsWith('/'));
    if (!entries.some(([path]) => path.startsWith(`${name}/`))) throw new Error(`it has no folder ${name}`);
    for (const [path, content] of entries) await files.write(`${folder}/${path}`, content);
    await files.write(mark, '');
    return true;
  } catch (error) {
    Logger.error(`unzip bundle: ${name} failed with err: ${error}`);
    await Promise.all([files.remove(folder), files.remove(zip)]).catch(() => {});
    return false;
  }
});

/** The files of an archive by path. None leads out of its folder. */
function unzipped(zip: Uint8Array): Record<string, Uint8Array> {
  const filter = ({ name }: UnzipFileInfo) => {
    if (name.startsWith('__MACOSX/')) return false;
    if (!name.replace(/\/$/, '').split('/').every(isPlainName)) throw new Error(`its entry ${name} leads elsewhere`);
    return true;
  };
  return unzipSync(zip, { filter });
}

const isPlainName = (name: string) => /^[^/\\]+$/.test(name) && name !== '.' && name !== '..';
