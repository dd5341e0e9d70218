import { toastNoAnswer } from '#/api/request';
import type { Controller } from '#/base/controller';
import { here } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { showInsufficientMoney } from '#/features/wallet/recharge/insufficient_money';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** The price of a minute. Undefined for women, who don't pay. */
export function priceOfMinute(): string | undefined {
  if (Dadavav.instance.currentLogonUser?.gender === Gender.female) return;
  return `${DorvZTConfigManager.instance.companyRoomCostPerMinute}钻/分钟`;
}

/** Loads the current price for a view that shows it. */
export async function renewPrice(asking: Controller) {
  await DorvZTConfigManager.instance.refresh('company_room_cost_per_minute');
  asking.update();
}

/** Whether the user can pay a minute. If not, opens the recharge sheet. */
export async function canPayMinute(): Promise<boolean> {
  const isHere = here();
  const balance = await payAdapter.getMyBalance();
  if (!balance) toastNoAnswer();
  else if (balance.diamond.num >= DorvZTConfigManager.instance.companyRoomCostPerMinute) return true;
  else offerDiamonds(balance.diamond.num, isHere);
  return false;
}

export const offerDiamonds = (balance: number, isHere: () => boolean) =>
  showInsufficientMoney(balance, sellMinutes, isHere);

/** Opens the recharge sheet at an amount for some minutes. */
export const sellMinutes = () => void showChargeDialog({ preExpectChargeGetDiamond: 210 });
