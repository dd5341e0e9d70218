import { showChargeDialog, showExchange } from '#/features/wallet/charge_prompts';
import { enterAsAsked } from './home';
import { Ways } from './ways';

/** What is sold and exchanged, over a home page. */
export default function WalletLab() {
  return <Ways ways={{ 收益兑钻: enterAsAsked(showExchange), 买钻石: enterAsAsked(showChargeDialog) }} />;
}
