import { giftAction } from '#/api/gift_action';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import { attempt } from '#/utils/attempt';
import { BundleDownloader } from './bundle_downloader';

/** The effects that are being fetched ahead, by address. */
const coming = new Map<string, Promise<void>>();

/** Fetches the effects of gifts before they are given, one at a time. */
export const GiftResourcePreDownloadManager = {
  /** All that are on sale, but not over mobile data. */
  async preDownloadGiftResource() {
    if (!Dadavav.instance.currentLogonUser || Dadavav.instance.conn === 'mobile') return;
    const onSale = await giftAction.getGiftListV2(0, 1);
    for (const gift of [...(onSale?.data ?? []), ...(onSale?.vipGiftList ?? [])]) await preDownload(gift);
    for (const kind of [1, 2]) for (const gift of await giftAction.doGetActivityGiftList(kind)) await preDownload(gift);
  },

  preDownload,

  /** Ends with the download, whether it succeeds or not. Undefined if the gift isn't being fetched. */
  whenPreDownloaded: (gift: GiftModel): Promise<void> | undefined => coming.get(gift.bundle),
};

async function preDownload(gift: GiftModel) {
  const isSpine = gift.shouldPlaySpineAnimation;
  if (!isSpine && !gift.shouldPlay3DAnimation) return;
  if (BundleDownloader.checkBundleDownloading(gift) || (await BundleDownloader.checkBundleHasDownloaded(gift))) return;
  const fetched = attempt(`pre download ${gift.name}`, () =>
    isSpine ? BundleDownloader.getSpineBundleFilePath(gift) : BundleDownloader.getVideoOrStickerBundleFilePath(gift),
  );
  coming.set(gift.bundle, fetched);
  await fetched;
  coming.delete(gift.bundle);
}
