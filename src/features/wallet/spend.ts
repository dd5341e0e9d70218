import { ApiResponse } from '#/api/api_common';
import type { Json } from '#/base/record';
import { payAdapter } from './pay_adapter';

export const noMoney = new ApiResponse<Json>(303, '钻石余额不足，请充值');
export const noBalance = new ApiResponse<Json>(-1, '获取钻石余额失败', undefined, {}, false);
/** The answer was lost, and only the balance has told that it was paid. */
export const paidBefore = new ApiResponse(0);
/** Where what came of it stood in the lost answer alone, as what was in a lucky box. */
export const GIVEN_BEFORE = '刚才的礼物已送出，对方已收到';
const notKnown = new ApiResponse(-1, '网络异常，暂时无法确认是否已付款，请稍后再试');

/**
 * Pays for something in diamonds with the request `send`. Where its answer is lost, the balance tells whether it was paid:
 * at once, or before the next try. `what`: one text for one thing.
 *
 *   const answer = await spend(`gift ${gift.id} to ${user.id}`, gift.price, () => giftAction.sendGift(user, gift, room));
 */
export async function spend(
  what: string,
  price: number,
  send: () => Promise<ApiResponse>,
  /** Where the balance can't be read, the server decides whether it is enough. */
  { isServerTrusted = false } = {},
): Promise<ApiResponse> {
  const settled = await settle(what);
  if (settled) return settled;
  const isPayable = await canPay(price);
  if (!payAdapter.balance && !isServerTrusted) return noBalance;
  if (!isPayable) return noMoney;

  const { balance, funds: before } = payAdapter;
  const answer = await send();
  if (answer.errorCode === 0) payAdapter.lower(price);
  if (!answer.isUnknown || !balance) return answer;
  payAdapter.doubts.set(what, { price, before });
  payAdapter.renewWhenCalm(); // the balance may be out of reach as well
  return (await settle(what)) ?? notKnown;
}

/** What became of a payment whose answer was lost. Nothing where there is none, or it wasn't made. */
async function settle(what: string): Promise<ApiResponse | undefined> {
  const doubt = payAdapter.doubts.get(what);
  if (!doubt) return;
  if (doubt.isPaid === undefined) await payAdapter.getMyBalance();
  if (doubt.isPaid === undefined) return notKnown;
  payAdapter.doubts.delete(what);
  return doubt.isPaid ? paidBefore : undefined;
}

/** Whether there are diamonds for it. Also true where the balance can't be read. */
export async function canPay(price: number): Promise<boolean> {
  const isTooDear = () => price > (payAdapter.balance?.diamond.num ?? 0);
  if (!payAdapter.balance || isTooDear()) await payAdapter.getMyBalance();
  return !payAdapter.balance || !isTooDear();
}
