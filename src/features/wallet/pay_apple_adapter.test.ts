/*
 * Runs `PayAppleAdapter` against a fake store and a fake server, while the purchase tables are not
 * mocked here. `pay` puts purchases into `unfinished` and tells the adapter, which sends each
 * receipt to `notice`; by default that is `redeem`, which fills `delivered`. `store.complete` then
 * takes the purchase out of `unfinished`. Calling `start` again plays a restart of the app: the
 * old adapter ends, but stored rows and unfinished purchases stay.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { ReportErrorManager } from '#/api/upload_action';
import { emiter } from '#/base/events';
import { ApplePayDataBase, ApplePayOrderDataBase } from '#/db/purchases';
import { Dadavav } from '#/model/dadavav';
import { ApplePayOrderModel, ChargeItem } from '#/model/payment';
import { UserInfo } from '#/model/user';
import { type Purchase, store } from '#/platform/vendor/store';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import * as toasts from '#/utils/toast/toast_util';
import { buyInStore, PayAppleAdapter } from './pay_apple_adapter';

/** Orders that the server has delivered, and receipts that it knows. */
const delivered: string[] = [];
const redeemed = new Set<string>();
/** What the store tells at each start. */
let unfinished: Purchase[] = [];
/**
 * The listener of the running adapter. Unsubscribing sets it back to a function that does nothing,
 * as if no app were there to hear the store.
 */
let tell: (purchases: Purchase[]) => void = () => {};
let app: PayAppleAdapter | undefined;

/**
 * Plays the server: a receipt counts once, and sending it again gets 21100, which the adapter also
 * treats as settled. So `delivered` gets one entry for each receipt, however often it is sent.
 */
const redeem = async (order: string, receipt: string) => {
  if (redeemed.has(receipt)) return new ApiResponse(21100, '凭证已使用');
  redeemed.add(receipt);
  delivered.push(order);
  return new ApiResponse(0);
};
/**
 * No answer arrived, so the adapter can't know whether the receipt was redeemed and has to keep it
 * stored.
 */
const lost = new ApiResponse(-1);
const notice = vi.fn(redeem);

/**
 * Ends the running adapter before making the next one, so that two never handle the same purchase
 * side by side.
 */
const start = (id = 7) => {
  app?.end();
  Dadavav.instance.currentLogonUser = new UserInfo({ id });
  app = new PayAppleAdapter().begin();
};
/**
 * The receipt follows from the id, so two purchases with the same id are one receipt to `redeem`.
 * `userName` holds the JSON that `buyInStore` gives to the store.
 */
const purchase = (userName = '{"userId":"7","orderId":"o1"}', id = 't1'): Purchase => {
  return { purchaseId: id, productId: 'p', status: 'purchased', receipt: `receipt of ${id}`, userName };
};
/**
 * Unlike `tell` alone, this leaves the purchase in the store until `complete` is called, so a
 * later `start` reports it again.
 */
const pay = (...purchases: Purchase[]) => {
  unfinished.push(...purchases);
  tell(purchases);
};
/**
 * Polls because the adapter works in a queue of asynchronous steps. Once both lists are empty the
 * store and the receipt table are done, but the event and the toast come after that, so tests wait
 * for those separately.
 */
const settled = () =>
  vi.waitFor(async () => expect([unfinished, await ApplePayDataBase.query()]).toEqual([[], []]), { interval: 5 });

beforeEach(() => {
  delivered.length = 0;
  redeemed.clear();
  unfinished = [];
  // The reset also drops one-time answers that an earlier test left unused.
  notice.mockReset().mockImplementation(redeem);
  vi.spyOn(payAction, 'doInAppPurchasePaymentNotice').mockImplementation(notice);
  for (const step of ['showProgressHud', 'dismissHud'] as const) vi.spyOn(ShowProgressHud, step).mockResolvedValue();
  // Reports what is unfinished as soon as someone listens, which is how a restarted adapter hears
  // of old purchases.
  vi.spyOn(store, 'onPurchases').mockImplementation((listener) => {
    tell = listener;
    if (unfinished.length) listener([...unfinished]);
    return () => {
      tell = () => {};
    };
  });
  vi.spyOn(store, 'complete').mockImplementation(async (id) => {
    unfinished = unfinished.filter(({ purchaseId }) => purchaseId !== id);
  });
});
afterEach(() => {
  app?.end();
  Dadavav.instance.currentLogonUser = undefined;
});

test('a purchase that the store reports three times is delivered once', async () => {
  start();
  pay(purchase());
  tell([purchase(), purchase()]);
  await settled();
  // `settled` can pass after the first report already. The three reports are queued and each sends
  // the receipt: the first gets 0, the other two get 21100.
  await vi.waitFor(() => expect(notice).toHaveBeenCalledTimes(3));
  expect(delivered).toEqual(['o1']);
});

// Each row breaks the chain at a later point. In the first the server knows nothing, so the next
// start gets 0; in the other two it has already redeemed the receipt, so the next start gets
// 21100. Both codes finish the purchase.
test.each<[string, () => void]>([
  ['before the server was told', () => notice.mockResolvedValue(lost)],
  [
    'before the server’s answer came',
    () => notice.mockImplementation(async (...about) => redeem(...about).then(() => new Promise(() => {}))),
  ],
  ['before the store was told', () => vi.mocked(store.complete).mockReturnValueOnce(new Promise(() => {}))],
])('an app that dies %s delivers the purchase at its next start, once', async (_when, fail) => {
  start();
  fail();
  pay(purchase());
  // The restart below may come only when the receipt is stored and sent, or the test would miss
  // the moment it is about.
  await vi.waitFor(async () => expect(await ApplePayDataBase.query()).toHaveLength(1));
  await vi.waitFor(() => expect(notice).toHaveBeenCalled());
  notice.mockReset().mockImplementation(redeem);
  const look = vi.fn();
  emiter.on('morva_pay_callback', look);
  start();
  await settled();
  // One call is enough although both the store and the table still hold the purchase: the store's
  // report is queued first, and finishing it deletes the stored receipt before the adapter looks
  // through the table.
  expect([delivered, notice.mock.calls.length]).toEqual([['o1'], 1]);
  await vi.waitFor(() => expect(look).toHaveBeenCalled()); // the user sees the diamonds
  emiter.off('morva_pay_callback', look);
});

test('stored receipts are redeemed though the store has forgotten them', async () => {
  start();
  notice.mockResolvedValue(lost);
  pay(purchase(), purchase('{"userId":"7","orderId":"o2"}', 't2'));
  await vi.waitFor(async () => expect(await ApplePayDataBase.query()).toHaveLength(2));
  // Now the receipts exist only in `ApplePayDataBase`, so a delivery proves that the adapter reads
  // them from there at its start.
  unfinished = [];
  notice.mockImplementation(redeem);
  start();
  await settled();
  expect(delivered.sort()).toEqual(['o1', 'o2']);
});

// `hear` runs before the purchase. In the second row it redeems the receipt behind the adapter's
// back, so the request that finally gets an answer brings 21100 instead of 0.
test.each<[string, () => Promise<unknown>]>([
  ['only the server was away', async () => {}],
  ['only its answers were lost', () => redeem('o1', 'receipt of t1')],
])('a receipt without an answer is sent again: %s', async (_what, hear) => {
  const read = vi.spyOn(toasts, 'showToastWidget');
  start();
  await hear();
  // Three lost answers use up the three tries of one round, which brings the toast that asks the
  // user to wait. The fourth request comes from the pass over stored receipts and brings the
  // success toast.
  for (let i = 0; i < 3; i++) notice.mockResolvedValueOnce(lost);
  pay(purchase());
  await settled();
  expect(delivered).toEqual(['o1']);
  await vi.waitFor(() => expect(read.mock.calls.flat()).toEqual(['支付结果确认中，请勿重复支付', '充值成功']));
});

test('failed purchases are reported, cancelled ones are not', async () => {
  const report = vi.spyOn(ReportErrorManager, 'reportError').mockResolvedValue(true);
  start();
  const failed = (code: number, reason: string): Purchase => {
    const error = { code, domain: 'SKErrorDomain', userInfo: { NSLocalizedDescription: reason } };
    return { ...purchase(), status: 'error', error };
  };
  tell([failed(2, '已取消'), failed(0, '无法连接iTunes Store'), failed(0, '未知错误')]);
  // Refused once, the receipt is sent again in the same round and then accepted, so the purchase
  // settles with a single refusal reported.
  notice.mockResolvedValueOnce(new ApiResponse(21003, '凭证无效'));
  pay(purchase());
  await settled();
  // Compares only what follows the user's id, as the text before it is of no interest here.
  const told = report.mock.calls.map(([text]) => text?.split('苹果内购:用户id =7,')[1]);
  expect(told).toEqual([
    expect.stringContaining('发起支付的错误信息：商品productID = p, 交易purchaseID = t1'),
    'IAP purchase status fail response.errorCode = 21003: 服务器验证不通过',
  ]);
});

test('a purchase of another user waits until that user logs in', async () => {
  start(8);
  pay(purchase());
  // Nothing is expected to happen, so there is nothing to wait for; the pause gives the queue time
  // to look at the purchase.
  await new Promise((done) => setTimeout(done, 20));
  expect([notice.mock.calls, unfinished.length]).toEqual([[], 1]);
  start(7);
  await settled();
  expect(delivered).toEqual(['o1']);
});

test('if the store has lost the order id, the stored one counts', async () => {
  start();
  await ApplePayOrderDataBase.insert(new ApplePayOrderModel('p', 'kept'));
  // An empty `userName` isn't valid JSON, so the adapter knows neither buyer nor order and falls
  // back to the last stored order of product `p` that no receipt uses.
  pay(purchase(''));
  await settled();
  expect([delivered, await ApplePayOrderDataBase.query('p')]).toEqual([['kept'], []]);
});

test('a purchase that is paid after an error of the store is delivered', async () => {
  start();
  await ApplePayOrderDataBase.insert(new ApplePayOrderModel('p', 'o1'));
  // The error leaves the stored order in place. Purchase `t2` comes without a `userName` and finds
  // `o1` only because of that.
  tell([{ ...purchase(), status: 'error', error: { code: 2, domain: 'SKErrorDomain' } }]);
  pay(purchase('', 't2'));
  await settled();
  expect(delivered).toEqual(['o1']);
});

test('an order is stored before the purchase begins, and deleted if the store refuses it', async () => {
  start();
  vi.spyOn(store, 'isAvailable').mockResolvedValue(true);
  vi.spyOn(store, 'products').mockResolvedValue([{ id: 'p' }]);
  vi.spyOn(payAction, 'doInAppPurchasePaymentCreate').mockResolvedValue(new ApiResponse(0, '', {}, { order: 'o9' }));
  const kept: string[][] = [];
  vi.spyOn(store, 'buy').mockImplementation(async () => {
    // Reads the table at the very moment of the purchase: `o9` must be there already, since the
    // app could die while the store is at work.
    kept.push(await ApplePayOrderDataBase.query('p'));
    return false;
  });
  await buyInStore(new ChargeItem({ id: 1, productId: 'p', payMoney: 600 }));
  expect([kept, await ApplePayOrderDataBase.query('p')]).toEqual([[['o9']], []]);
  // A `payMoney` of 600 reaches the server as the price 6.0, with one decimal.
  expect(payAction.doInAppPurchasePaymentCreate).toHaveBeenCalledWith(1, '6.0');
});
