import { openSignInReward } from '#/features/tasks/sign_in/open_sign_in_reward';
import { showVipPay } from '#/features/vip/vip_pay';
import { showChargeDialog, showExchange } from '#/features/wallet/charge_prompts';
import { enter } from './home';
import { Ways } from './ways';

const offers: Record<string, () => unknown> = {
  签到七天的奖励: openSignInReward, // after POST /sandbox/signed {"name": "陈默"}
  开通SVIP: () => showVipPay(0),
  开通VIP: () => showVipPay(4, 'vip'),
  收益兑钻: showExchange,
  买钻石: showChargeDialog,
};

/** What is sold and given, on the home page of 陈默. */
export default function WalletLab() {
  const ways = Object.entries(offers).map(([name, open]) => [name, () => void enter('陈默').then(open)]);
  return <Ways ways={Object.fromEntries(ways)} />;
}
