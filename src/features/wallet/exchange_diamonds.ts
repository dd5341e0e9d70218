import { ApiResponse } from '#/api/api_common';
import { type ChangeType, payAction } from '#/api/pay_action';
import { Act } from '#/control/act';
import { unitsOf } from '#/model/yuan';
import { payAdapter } from './pay_adapter';

const DIAMONDS = 10;

/** Diamonds for so many yuan. */
export const diamondsFor = (yuan: number) => yuan * DIAMONDS;

/**
 * Exchanges so many yuan of a wallet for diamonds, and gives their number. If no answer comes the balance tells whether it
 * was done, at once or before the next try.
 */
export const exchangeDiamonds = new Act(async (yuan: number, from: ChangeType) => {
  const earlier = payAdapter.exchange && (await settle());
  if (earlier) return earlier;
  const before = payAdapter.balance?.[from].received ?? 0;
  const answer = await payAction.doExchangeDiamond(unitsOf(yuan), from);
  if (answer.errorCode === 0) return done(yuan);
  if (!answer.isUnknown) return answer;
  payAdapter.exchange = { yuan, from, before };
  return (await settle()) ?? new ApiResponse(-1);
});

/** The result of the exchange whose answer was lost. Undefined if there is none, or it wasn't made. */
async function settle(): Promise<ApiResponse | undefined> {
  const balance = await payAdapter.getMyBalance();
  if (!balance) return new ApiResponse(-1, '网络异常，暂时无法确认是否已兑换，请稍后再试');
  const { exchange } = payAdapter;
  payAdapter.exchange = undefined;
  if (exchange && balance[exchange.from].received < exchange.before) return done(exchange.yuan);
}

function done(yuan: number): ApiResponse {
  void payAdapter.renew();
  return new ApiResponse(0, '', { diamonds: diamondsFor(yuan) });
}
