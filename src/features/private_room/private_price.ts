import { toastNoAnswer } from '#/api/request';
import { LinkCardType } from '#/api/room/cards';
import { roomAction } from '#/api/room_action';
import { here } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { showInsufficientMoney } from '#/features/wallet/recharge/insufficient_money';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

interface Free {
  /** Whether a membership with the host counts. */
  byMembership?: boolean;
}

/** Which minutes on the mic of a private video room are free for a man. Undefined if the server doesn't answer. */
export async function freeMinutesOf(
  host: number,
  { byMembership = true }: Free = {},
): Promise<'all' | 'first' | 'none' | undefined> {
  const [minutes, cards] = await Promise.all([
    byMembership ? PrivateVipManager.instance.freeMinutesWith(host) : 0,
    roomAction.doGetLinkCardCount(LinkCardType.private),
  ]);
  if (minutes) return 'all';
  if (cards) return 'first';
  if (minutes === 0 && cards === 0) return 'none';
}

/** Whether the user can pay a minute on the mic of a private room. If not, a dialog offers diamonds. */
export async function canPayPrivateMinute(host: number, options?: Free): Promise<boolean> {
  const me = Dadavav.instance.currentLogonUser;
  if (me?.gender !== Gender.male || me.id === host) return true;
  const isHere = here();
  const pricing = DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig();
  const free = await freeMinutesOf(host, options);
  if (free === 'all' || free === 'first') return true;
  const [prices, balance] = await Promise.all([pricing, payAdapter.getMyBalance()]);
  if (balance && prices && balance.diamond.num >= prices.privateRoomJoinLiveCost) return true;
  if (balance && prices && free) showInsufficientMoney(balance.diamond.num, () => void showChargeDialog(), isHere);
  else toastNoAnswer();
  return false;
}
