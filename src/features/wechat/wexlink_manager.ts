import { type WechatShare, wechat } from '#/platform/vendor/wechat';

/** What is being paid for. "firstPay" is the gift bag of a first recharge. */
export type ProductType = 'none' | 'firstPay' | 'vip' | 'noble' | 'privateVip' | 'diamond' | 'liveCard';

/** What a share leads to: the reward of the day, the callback of the web page that asked for it, or a red envelope. */
export type SharePurpose = 'dailyReward' | 'webPage' | 'redEnvelope';

export interface Share extends Pick<WechatShare, 'scene'> {
  purpose: SharePurpose;
}

/** Handles WeChat's answers to shares and payments. Logins are answered to `askWechat`. */
export const WexlinkManager = {
  /** Set before an order is handed to WeChat, with `bagId` for a first recharge. */
  productType: 'none' as ProductType,
  bagId: 0,
  /** The share under way, if it leads to anything. */
  share: undefined as Share | undefined,

  /** Once, at start-up. */
  registerWexlink() {
    wechat.onAnswer(async (answer) => {
      if (answer.kind === 'auth') return;
      const { onShared, onPaid } = await import('./after_wechat'); // only needed after the login
      const { productType, bagId, share } = WexlinkManager;
      if (answer.kind === 'share') {
        WexlinkManager.share = undefined; // also after a cancelled one: the next may earn nothing
        return onShared(answer, share);
      }
      WexlinkManager.productType = 'none';
      onPaid(answer.errCode === 0, productType, bagId);
    });
  },
};
