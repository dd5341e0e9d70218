import { ApiResponse } from '#/api/api_common';
import { here } from '#/base/navigation';
import type { Json } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { payAdapter } from './pay_adapter';

export const noMoney = new ApiResponse<Json>(303, '钻石余额不足，请充值');
export const noBalance = new ApiResponse<Json>(-1, '获取钻石余额失败', undefined, {}, false);
/** The answer was lost, and only the balance has told that it was paid. */
export const paidBefore = new ApiResponse(0);
/** Where what came of it stood in the lost answer alone, as what was in a lucky box. */
export const GIVEN_BEFORE = '刚才的礼物已送出，对方已收到';
const notKnown = new ApiResponse(-1, '网络异常，暂时无法确认是否已付款，请稍后再试');
const givenUp = new ApiResponse(-1, '已取消');

/**
 * Pays for something in diamonds with the request `send`. Where its answer is lost, the balance tells whether it was paid;
 * where that can't tell either, nobody pays for the same once more without knowing it. `what`: one text for one thing.
 *
 *   const answer = await spend(`gift ${gift.id} to ${user.id}`, gift.price, () => giftAction.sendGift(user, gift, room));
 */
export async function spend(
  what: string,
  price: number,
  send: () => Promise<ApiResponse>,
  { isServerTrusted = false, isWhole = () => true, minute }: Terms = {},
): Promise<ApiResponse> {
  const { ledger } = payAdapter;
  const settled = await settle(what);
  if (settled) return settled;

  const isPayable = await canPay(price);
  if (!payAdapter.balance && !isServerTrusted) return noBalance;
  if (!isPayable) return noMoney;

  const end = ledger.pay(what, price, minute);
  const answer = await send().catch((error) => new ApiResponse(-1, String(error)));
  if (answer.errorCode === 0 && isWhole(answer)) {
    end('paid');
    payAdapter.lower(price);
  } else if (answer.errorCode === 0) {
    end('partly');
    void payAdapter.renew();
  } else end(answer.isUnknown ? 'unknown' : 'refused');
  if (!answer.isUnknown) return answer;
  payAdapter.renewWhenCalm(); // it may be paid late, or the balance be out of reach as well
  await payAdapter.getMyBalance();
  return isPaid(what) ? paidBefore : notKnown;
}

/** Whether there are diamonds for it. Also true where the balance can't be read. */
export async function canPay(price: number): Promise<boolean> {
  const { ledger } = payAdapter;
  const isTooDear = () => price > (payAdapter.balance?.diamond.num ?? 0) - ledger.reserved;
  if (isTooDear() || !ledger.isKnown) await payAdapter.getMyBalance();
  return !payAdapter.balance || !isTooDear();
}

export interface Terms {
  /** Where the balance can't be read, the server decides whether it is enough. */
  isServerTrusted?: boolean;
  /** Whether the server has taken all of it, by its answer. Where some were missed, it takes less. */
  isWhole?: (answer: ApiResponse) => boolean;
  /** What the user pays for each minute where he is: if that is as much, the balance can't tell the one from the other. */
  minute?: number;
}

/** What became of the last try, if that is in doubt. Nothing where he is to pay now. */
async function settle(what: string): Promise<ApiResponse | undefined> {
  const { ledger } = payAdapter;
  const doubt = ledger.doubtAbout(what);
  if (!doubt) return;
  const isHere = here();
  const isRead = doubt.outcome === 'unclear' || (await payAdapter.getMyBalance());
  if (isPaid(what)) return paidBefore;
  if (!isRead || !doubt.outcome) return notKnown;
  const question = { title: '上一次可能已经付款成功，确定再付一次吗？', confirmText: '再付一次' };
  if (doubt.outcome === 'unclear' && !(isHere() && (await showConfirmDialog(question)))) return givenUp;
  ledger.settle(what);
}

/** Whether a payment without an answer was made, for what is over by now. Nothing while the balance can't be read. */
export async function wasPaid(what: string): Promise<boolean | undefined> {
  const { ledger } = payAdapter;
  if (!ledger.doubtAbout(what)) return false;
  await payAdapter.getMyBalance();
  const outcome = ledger.doubtAbout(what)?.outcome;
  if (outcome) ledger.settle(what);
  return outcome && outcome === 'paid';
}

function isPaid(what: string): boolean {
  const isPaid = payAdapter.ledger.doubtAbout(what)?.outcome === 'paid';
  if (isPaid) payAdapter.ledger.settle(what);
  return isPaid;
}
