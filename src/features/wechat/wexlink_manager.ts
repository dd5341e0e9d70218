import { wechat } from '#/platform/vendor/wechat';

/** What is being paid for. "firstPay" is the gift bag of a first recharge. */
export type ProductType = 'none' | 'firstPay' | 'vip' | 'noble' | 'privateVip' | 'diamond' | 'liveCard';

/** Handles WeChat's answers to shares and payments. Logins are answered to `askWechat`. */
export const WexlinkManager = {
  /** Set before an order is handed to WeChat, with `bagId` for a first recharge. */
  productType: 'none' as ProductType,
  bagId: 0,
  /** What a share under way leads to: 0 the daily reward, 1 a web page's callback, 2 a red envelope, -1 nothing. */
  shareForRewardType: -1,
  /** Where it goes: 0 a chat of WeChat, others its moments, -1 nowhere. */
  shareToWechatSessionType: -1,

  /** Once, at start-up. */
  registerWexlink() {
    wechat.onAnswer(async (answer) => {
      if (answer.kind === 'auth') return;
      const { onShared, onPaid } = await import('./after_wechat'); // only needed after the login
      const { productType, bagId, shareForRewardType, shareToWechatSessionType } = WexlinkManager;
      if (answer.kind === 'share') {
        WexlinkManager.forgetShare(); // also after a cancelled one: the next may earn nothing
        return onShared(answer, shareForRewardType, shareToWechatSessionType);
      }
      WexlinkManager.productType = 'none';
      onPaid(answer.errCode === 0, productType, bagId);
    });
  },

  forgetShare() {
    Object.assign(WexlinkManager, { shareForRewardType: -1, shareToWechatSessionType: -1 });
  },
};
