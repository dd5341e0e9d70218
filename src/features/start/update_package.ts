import { announce } from '#/api/request';
import { Logger } from '#/base/logger';
import type { UpdateCheckModel } from '#/model/app_store';
import { files } from '#/platform/storage/files';
import { StorePathUtil } from '#/utils/store_path_util';

declare module '#/base/events' {
  interface AppEvents {
    /** In percent of the package. */
    update_progress_changed: number;
  }
}

// The package that Android installs. It is kept only if its size and MD5 are those that the server announced.

const FOLDER = StorePathUtil.getAppStoragePath('app_update');
let underWay: { path: string; done: Promise<void> } | undefined;

/** Downloads the package, unless it is there already, and gives its path. */
export async function fetchPackage(build: UpdateCheckModel): Promise<string> {
  const path = pathOf(build);
  if (await isPackageReady(build)) return path;
  if (underWay?.path !== path) underWay = { path, done: download(build, path) };
  await underWay.done;
  return path;
}

export async function isPackageReady(build: UpdateCheckModel): Promise<boolean> {
  if (!isCheckable(build)) return false;
  const path = pathOf(build);
  if (!(await files.exists(path))) return false;
  const isWhole = (await files.size(path)) === build.apkFileSize && (await files.md5(path)) === md5Of(build);
  if (!isWhole) await files.remove(path);
  return isWhole;
}

async function download(build: UpdateCheckModel, path: string) {
  Logger.info(`apk download start! ${build.url}`);
  let last = 0;
  const onProgress = (received: number, total: number) => {
    const percent = Math.floor((received / (total > 0 ? total : build.apkFileSize)) * 100);
    if (percent <= last) return;
    last = percent;
    announce('update_progress_changed', percent);
  };
  try {
    await files.remove(FOLDER); // earlier packages
    await files.download(build.url, path, { onProgress });
    if (!(await isPackageReady(build))) throw new Error('安装包校验失败');
    Logger.info('apk download success!');
  } finally {
    underWay = undefined;
  }
}

const md5Of = ({ apkFileMd5 }: UpdateCheckModel) => apkFileMd5.trim().toLowerCase();
const isCheckable = (build: UpdateCheckModel) => /^[0-9a-f]{32}$/.test(md5Of(build));

/** Named by its MD5, so that an earlier package is never taken for it. */
function pathOf(build: UpdateCheckModel): string {
  if (!isCheckable(build)) throw new Error('安装包缺少校验值');
  return `${FOLDER}/${md5Of(build)}.apk`;
}
