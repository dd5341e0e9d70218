import { PlatformError, provideMethods } from '#/platform/channel';
import { askVendor } from '#/platform/vendor/ask_vendor';

const WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
const CHECKS = '10X98765432';

provideMethods('tesmar_faceverify', () => ({
  async openCloudFaceService({ orderNo }: { orderNo: string }) {
    const result = await askVendor('face', 'check', { orderNo });
    if (!result) throw new PlatformError('-1', '用户取消');
    return result;
  },

  /** Whether the check digit of an identity number is right. Old numbers have none. */
  verifyId({ id }: { id: string }) {
    if (/^\d{15}$/.test(id)) return true;
    if (!/^\d{17}[\dx]$/i.test(id)) return false;
    const sum = WEIGHTS.reduce((total, weight, i) => total + weight * Number(id[i]), 0);
    return CHECKS[sum % 11] === id[17]?.toUpperCase();
  },
}));
