import { Logger } from '#/base/logger';
import { FacialAnimationEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import type { ActivityResourceItem } from '#/model/decoration';
import type { FacialAnimationModel } from '#/model/facial_animation';
import { files } from '#/platform/storage/files';
import { attempt } from '#/utils/attempt';
import { MorvaDownloadManager } from './morva_download_manager';

/** Animations that play when a user enters a room. */
export const EnterRoomEffectAssetManager = {
  getEnterRoomEffectBuffer: ({ url, md5 }: ActivityResourceItem): Promise<Uint8Array | undefined> =>
    MorvaDownloadManager.getFileBufferData(url, 'enter_room_effect', md5),
};

/** Stickers that users on the mic show over their pictures. */
export const FacialAnimationAssetManager = {
  async getFacialAnimationBuffer(sticker: FacialAnimationModel): Promise<Uint8Array | undefined> {
    const path = await MorvaDownloadManager.startDownload(sticker.animation, 'facial_anim', sticker.md5);
    if (!path) return;
    await attempt('replace facial animation', () => removeOlder(sticker, path));
    return files.read(path).catch(() => undefined);
  },
};

/** Deletes the sticker's last file if the server has replaced it. */
async function removeOlder({ id, md5 }: FacialAnimationModel, animationPath: string) {
  const { facialAnimationDao } = await DbUtil.database;
  const last = await facialAnimationDao.findFacialAnimationById(id);
  if (last?.animationPath === animationPath) return;
  const row = await facialAnimationDao.insertFacialAnimation(new FacialAnimationEntity({ id, animationPath, md5 }));
  Logger.info(`insert/update facial animation entity with result id: ${row}`);
  if (last?.animationPath) await files.remove(last.animationPath);
}
