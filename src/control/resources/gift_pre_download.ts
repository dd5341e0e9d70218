import { giftAction } from '#/api/gift_action';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import { files } from '#/platform/storage/files';
import { attempt } from '#/utils/attempt';
import { BundleDownloader } from './bundle_downloader';

/** What is being fetched now, by its address. */
const coming = new Map<string, Promise<void>>();
let isUnderWay = false;

/** In bytes: on a phone that has less left they would take it from its user's messages and photos. */
const PLENTY = 500 * 2 ** 20;

const isPaid = () => Dadavav.instance.conn === 'mobile';
/** Its user may have left his home meanwhile. */
const fetchFree = async (gift: GiftModel) => void (isPaid() || files.room() < PLENTY || (await preDownload(gift)));

/** Fetches the effects of the gifts that are on sale before somebody gives them, one at a time. */
export const GiftResourcePreDownloadManager = {
  async preDownloadGiftResource() {
    if (isUnderWay || !Dadavav.instance.currentLogonUser || isPaid()) return;
    isUnderWay = true;
    await attempt('pre download gifts', async () => {
      const onSale = await giftAction.getGiftListV2(0, 1);
      for (const gift of [...(onSale?.data ?? []), ...(onSale?.vipGiftList ?? [])]) await fetchFree(gift);
      for (const kind of [1, 2]) for (const gift of await giftAction.doGetActivityGiftList(kind)) await fetchFree(gift);
    });
    isUnderWay = false;
  },

  preDownload,

  /** The end of it, whether it has come or not; nothing for a gift that isn't on its way. */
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
