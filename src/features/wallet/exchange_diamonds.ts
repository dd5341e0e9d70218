import { ApiResponse } from '#/api/api_common';
import { type ChangeType, payAction } from '#/api/pay_action';
import { Act } from '#/control/act';
import { unitsOf } from '#/model/yuan';
import { payAdapter } from './pay_adapter';
import { noBalance } from './spend';

const DIAMONDS = 10;

/** Diamonds for so many yuan. */
export const diamondsFor = (yuan: number) => yuan * DIAMONDS;

/**
 * Exchanges so many yuan of a wallet for diamonds, and gives their number. If no answer comes the balance tells whether it
 * was done, at once or before the next try.
 */
export const exchangeDiamonds = new Act(async (yuan: number, from: ChangeType) => {
  const told = payAdapter.exchange && (await settle());
  if (told) return told;
  payAdapter.exchange = undefined;
  const before = payAdapter.balance ?? (await payAdapter.getMyBalance());
  if (!before) return noBalance;
  const answer = await payAction.doExchangeDiamond(unitsOf(yuan), from);
  if (answer.errorCode === 0) return done(yuan);
  if (!answer.isUnknown) return answer;
  payAdapter.exchange = { yuan, from, before };
  payAdapter.renewWhenCalm(); // the balance may be out of reach as well
  return (await settle()) ?? new ApiResponse(-1); // what went wrong is told in words for developers
});

async function settle(): Promise<ApiResponse | undefined> {
  const balance = await payAdapter.getMyBalance();
  if (!balance) return new ApiResponse(-1, '网络异常，暂时无法确认是否已兑换，请稍后再试');
  const { exchange: doubt } = payAdapter;
  if (!doubt) return;
  const { yuan, from, before } = doubt;
  const earned = balance[from].held - before[from].held;
  const hasDiamonds = balance.diamond.num >= before.diamond.num + diamondsFor(yuan);
  if (earned < 0 || (earned > 0 && hasDiamonds)) return done(yuan);
}

function done(yuan: number): ApiResponse {
  payAdapter.exchange = undefined;
  void payAdapter.renew();
  return new ApiResponse(0, '', { diamonds: diamondsFor(yuan) });
}
