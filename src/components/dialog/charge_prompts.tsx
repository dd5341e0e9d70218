import type { ComponentType } from 'react';
import { nav, showSheet } from '#/base/navigation';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';

interface ChargeViews {
  LiveRoomGetDiamondModal: ComponentType<{ preExpectChargeGetDiamond: number }>;
  LiveRoomFirstPayDialog: ComponentType;
  /** `giftPackId`: what was bought. */
  LiveRoomFirstPaySuccessDialog: ComponentType<{ giftPackId: number }>;
}

/** What offers to recharge anywhere in the app. The parts that draw it put it here at start-up. */
export const chargeViews: Partial<ChargeViews> = {};

/** Sells diamonds without leaving the page. `preExpectChargeGetDiamond`: so many the user is going to need. */
export function showChargeDialog({ preExpectChargeGetDiamond = 0 } = {}) {
  const { LiveRoomGetDiamondModal: View } = chargeViews;
  if (!View) return nav.has(DIAMONDS) ? void nav.push(DIAMONDS) : showToastWidget('钻石余额不足，请充值');
  void showSheet(<View preExpectChargeGetDiamond={preExpectChargeGetDiamond} />, { full: true });
}

export function showFirstPayChargeDialog() {
  const { LiveRoomFirstPayDialog: View } = chargeViews;
  if (View) void showQuestion(<View />);
}

export function showFirstPaySuccessDialog(giftPackId: number) {
  const { LiveRoomFirstPaySuccessDialog: View } = chargeViews;
  if (View) void showQuestion(<View giftPackId={giftPackId} />);
}

/** Puts the page that sells diamonds in the place of whatever has offered it. */
export const replaceByRecharge = () => void nav.replace(DIAMONDS);

const DIAMONDS = '/personal/diamond';
