import { ApiResponse } from '#/api/api_common';
import type { Json } from '#/base/record';
import { payAdapter } from './pay_adapter';

export const noMoney = new ApiResponse<Json>(303, '钻石余额不足，请充值');
export const noBalance = new ApiResponse<Json>(-1, '获取钻石余额失败', undefined, {}, false);
/** No answer came, but the balance shows that it was paid. */
export const paidBefore = new ApiResponse(0);
/** For gifts whose result was in the lost answer, such as what a lucky box held. */
export const GIVEN_BEFORE = '刚才的礼物已送出，对方已收到';
const notKnown = new ApiResponse(-1, '网络异常，暂时无法确认是否已付款，请稍后再试');

/**
 * Pays for something in diamonds with the request `send`. If no answer comes the balance tells whether it was paid, at once
 * or before the next try. `what`: the same text for the same thing.
 *
 *   const answer = await spend(`gift ${gift.id} to ${user.id}`, gift.price, () => giftAction.sendGift(user, gift, room));
 */
export async function spend(
  what: string,
  price: number,
  send: () => Promise<ApiResponse>,
  /** Sends the request even if the balance can't be read: the server checks it. */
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

/** The result of an earlier payment without an answer. Undefined if there is none, or it wasn't made. */
async function settle(what: string): Promise<ApiResponse | undefined> {
  const doubt = payAdapter.doubts.get(what);
  if (!doubt) return;
  if (doubt.isPaid === undefined) await payAdapter.getMyBalance();
  if (doubt.isPaid === undefined) return notKnown;
  payAdapter.doubts.delete(what);
  return doubt.isPaid ? paidBefore : undefined;
}

/** Whether there are enough diamonds. True if the balance can't be read. */
export async function canPay(price: number): Promise<boolean> {
  const isTooDear = () => price > (payAdapter.balance?.diamond.num ?? 0);
  if (!payAdapter.balance || isTooDear()) await payAdapter.getMyBalance();
  return !payAdapter.balance || !isTooDear();
}
