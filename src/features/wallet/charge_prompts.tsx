import type { ComponentType } from 'react';
import { toastNoAnswer } from '#/api/request';
import { Logger } from '#/base/logger';
import { nav, showDialog, showSheet } from '#/base/navigation';
import { hostPlatform } from '#/platform/host';
import { showQuestion } from '#/utils/dialog_util';
import { payAdapter } from './pay_adapter';
import { userCharge } from './user_charge';

interface ChargeViews {
  BillToDiamondWidget: object;
  LiveRoomGetDiamondModal: { preExpectChargeGetDiamond: number };
  LiveRoomFirstPayDialog: object;
  /** `giftPackId`: what was bought. */
  LiveRoomFirstPaySuccessDialog: { giftPackId: number };
}

/** What offers to recharge anywhere in the app, loaded when it is first shown. */
export const chargeViews: { [V in keyof ChargeViews]?: () => Promise<ComponentType<ChargeViews[V]>> } = {};

async function load<V extends keyof ChargeViews>(name: V) {
  try {
    return await chargeViews[name]?.();
  } catch (error) {
    Logger.warning(`what sells diamonds has not loaded: ${error}`);
    toastNoAnswer();
  }
}

let coming: Promise<void> | undefined;
let sheet: unknown;

/** Sells diamonds without leaving the page. Several answers may each ask for it: one sheet opens. `preExpectChargeGetDiamond`: so many the user is going to need. */
export function showChargeDialog({ preExpectChargeGetDiamond = 0 } = {}): Promise<void> {
  if (sheet && nav.current === sheet) return Promise.resolve();
  coming ??= openSheet(preExpectChargeGetDiamond).finally(() => {
    coming = undefined;
  });
  return coming;
}

async function openSheet(preExpectChargeGetDiamond: number) {
  const View = await load('LiveRoomGetDiamondModal');
  if (!View) return;
  void showSheet(<View preExpectChargeGetDiamond={preExpectChargeGetDiamond} />, { full: true });
  sheet = nav.current;
}

/** Turns wallet money into diamonds without leaving the page that needs them. */
export async function showExchange() {
  void payAdapter.getMyBalance();
  const View = await load('BillToDiamondWidget');
  if (View) void showDialog(<View />);
}

async function showFirstPayChargeDialog() {
  const View = await load('LiveRoomFirstPayDialog');
  if (View) void showQuestion(<View />);
}

/** Sells diamonds to a viewer who lacks them for what he was just prompted to do: his first payment brings a gift bag. */
export function offerRecharge() {
  if (userCharge.isFirstCharge && hostPlatform() !== 'ios') void showFirstPayChargeDialog();
  else void showChargeDialog();
}

export async function showFirstPaySuccessDialog(giftPackId: number) {
  const View = await load('LiveRoomFirstPaySuccessDialog');
  if (View) void showQuestion(<View giftPackId={giftPackId} />);
}

/** Puts the page that sells diamonds in the place of whatever has offered it. */
export const replaceByRecharge = () => void nav.replace(DIAMONDS);

const DIAMONDS = '/personal/diamond';
