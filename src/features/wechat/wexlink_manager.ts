import { wechat } from '#/platform/vendor/wechat';

/** What is being paid for. "firstPay" is the gift bag of a first recharge. */
export type ProductType = 'none' | 'firstPay' | 'vip' | 'noble' | 'privateVip' | 'diamond' | 'liveCard';

/** Handles WeChat's answers to shares and payments. Logins are answered to `askWechat`. */
export const WexlinkManager = {
  /** Set before an order is handed to WeChat, with `bagId` for a first recharge. */
  productType: 'none' as ProductType,
  bagId: 0,

  /** Once, at start-up. */
  registerWexlink() {
    wechat.onAnswer(async (answer) => {
      if (answer.kind === 'auth') return;
      const { onShared, onPaid } = await import('./after_wechat'); // only needed after the login
      if (answer.kind === 'share') return onShared(answer);
      const { productType, bagId } = WexlinkManager;
      WexlinkManager.productType = 'none';
      onPaid(answer.errCode === 0, productType, bagId);
    });
  },
};
