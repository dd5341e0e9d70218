import { md5Hex } from '#/base/crypto';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { showPhotoView } from '#/components/photo_view/extend_photo_view';
import { QrCodeSaver } from '#/components/qr_code_saver';
import { files } from '#/platform/storage/files';

/** Shows a picture in full; a long press saves it. `position`: of the bubble from which it grows. */
export const showPicture = (address: string, position?: number) =>
  showPhotoView({ photos: [address], index: 0, position, onHold: () => void offerToSave(address) });

async function offerToSave(address: string) {
  const ending = /\.(png|jpe?g|gif|webp)$/i.exec(address)?.[0] ?? '.jpg';
  const isHere = here();
  const path = `${files.cache}/pictures/${md5Hex(address)}${ending}`;
  try {
    await (/^https?:/.test(address) ? files.download : files.take)(address, path);
  } catch (error) {
    return Logger.error(`a picture of a chat can't be loaded: ${error}`);
  }
  if (isHere() && (await showConfirmDialog({ title: '确认保存图片吗？' }))) await QrCodeSaver.saveQrCodeImage(path);
}
