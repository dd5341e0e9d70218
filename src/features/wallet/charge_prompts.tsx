import type { ComponentType } from 'react';
import { toastNoAnswer } from '#/api/request';
import { Logger } from '#/base/logger';
import { here, showDialog, showSheet } from '#/base/navigation';
import { hostPlatform } from '#/platform/host';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { payAdapter } from './pay_adapter';
import { userCharge } from './user_charge';

interface ChargeViews {
  BillToDiamondWidget: object;
  LiveRoomGetDiamondModal: { preExpectChargeGetDiamond: number };
  LiveRoomFirstPayDialog: object;
  /** `giftPackId`: the bag that was bought. */
  LiveRoomFirstPaySuccessDialog: { giftPackId: number };
}

/** Views that sell diamonds anywhere in the app. They load when they are first shown. */
export const chargeViews: { [V in keyof ChargeViews]?: () => Promise<ComponentType<ChargeViews[V]>> } = {};

async function load<V extends keyof ChargeViews>(name: V) {
  try {
    return await chargeViews[name]?.();
  } catch (error) {
    Logger.warning(`what sells diamonds has not loaded: ${error}`);
    toastNoAnswer();
  }
}

/** Shows a view if the user is still there when it has loaded. Taps meanwhile ask for it again, but it opens once. */
async function showHere<V extends keyof ChargeViews>(name: V, show: (View: ComponentType<ChargeViews[V]>) => unknown) {
  const isHere = here();
  const View = await load(name);
  if (View && isHere()) void show(View);
}

interface Need {
  /** How many diamonds the user is about to need. */
  preExpectChargeGetDiamond?: number;
  /** Whether the user still is where the payment failed. If not, a toast says that it did. */
  isHere?: () => boolean;
}

/** Sells diamonds in a sheet. */
export async function showChargeDialog({ preExpectChargeGetDiamond = 0, isHere = here() }: Need = {}) {
  if (!isHere()) return showToastWidget('钻石余额不足，请充值');
  await showHere('LiveRoomGetDiamondModal', (View) =>
    showSheet(<View preExpectChargeGetDiamond={preExpectChargeGetDiamond} />, { full: true }),
  );
}

/** Exchanges wallet money for diamonds in a dialog. */
export async function showExchange() {
  void payAdapter.getMyBalance();
  await showHere('BillToDiamondWidget', (View) => showDialog(<View />));
}

const showFirstPayChargeDialog = () => showHere('LiveRoomFirstPayDialog', (View) => showQuestion(<View />));

/** Sells diamonds after a prompt that the user couldn't pay for. A first payment comes with a gift bag. */
export function offerRecharge({ isHere }: Required<Pick<Need, 'isHere'>>) {
  if (isHere() && userCharge.isFirstCharge && hostPlatform() !== 'ios') void showFirstPayChargeDialog();
  else void showChargeDialog({ isHere });
}

export async function showFirstPaySuccessDialog(giftPackId: number) {
  const View = await load('LiveRoomFirstPaySuccessDialog');
  if (View) void showQuestion(<View giftPackId={giftPackId} />);
}
