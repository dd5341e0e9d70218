import type { ComponentType } from 'react';
import { toastNoAnswer } from '#/api/request';
import { Logger } from '#/base/logger';
import { nav, showSheet } from '#/base/navigation';
import { showQuestion } from '#/utils/dialog_util';

interface ChargeViews {
  LiveRoomGetDiamondModal: () => Promise<ComponentType<{ preExpectChargeGetDiamond: number }>>;
  LiveRoomFirstPayDialog: ComponentType;
  /** `giftPackId`: what was bought. */
  LiveRoomFirstPaySuccessDialog: ComponentType<{ giftPackId: number }>;
}

/** What offers to recharge anywhere in the app. The parts that draw it put it here at start-up. */
export const chargeViews: Partial<ChargeViews> = {};

let coming: Promise<void> | undefined;

/** Sells diamonds without leaving the page. `preExpectChargeGetDiamond`: so many the user is going to need. */
export function showChargeDialog({ preExpectChargeGetDiamond = 0 } = {}): Promise<void> {
  coming ??= openSheet(preExpectChargeGetDiamond).finally(() => {
    coming = undefined;
  });
  return coming;
}

async function openSheet(preExpectChargeGetDiamond: number) {
  try {
    const View = await chargeViews.LiveRoomGetDiamondModal?.();
    if (View) void showSheet(<View preExpectChargeGetDiamond={preExpectChargeGetDiamond} />, { full: true });
  } catch (error) {
    Logger.warning(`the sheet that sells diamonds has not loaded: ${error}`);
    toastNoAnswer();
  }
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
