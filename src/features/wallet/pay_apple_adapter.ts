import type { ApiResponse } from '#/api/api_common';
import { payAction } from '#/api/pay_action';
import { announce } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { StepQueue } from '#/base/observable';
import { at, record, text } from '#/base/record';
import { untilDone } from '#/control/until_told';
import { ApplePayDataBase, ApplePayOrderDataBase } from '#/db/purchases';
import { Dadavav } from '#/model/dadavav';
import { ApplePayModel, ApplePayOrderModel, type ChargeItem } from '#/model/payment';
import { type Purchase, store } from '#/platform/vendor/store';
import { attempt } from '#/utils/attempt';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { reportPurchase, reportRefusal, reportStoreError } from './report_purchase';
import { trackPayment } from './track_payment';

/** The server's code for a receipt that was redeemed before. */
const REDEEMED = 21100;
const TRIES = 3;

/** The store keeps this with a purchase. */
class Buyer extends record({ userId: at('userId', text('')), orderId: at('orderId', text('')) }) {}

const me = () => String(Dadavav.instance.currentLogonUser?.id ?? '');

/** Orders diamonds and hands the order to the store. `PayAppleAdapter` hears the outcome. */
export async function buyInStore({ id, productId, price }: ChargeItem) {
  const [product] = (await store.isAvailable()) ? await store.products([productId]) : [];
  if (!product) {
    reportPurchase('IAP purchase status: not have store info');
    return showToastWidget('不存在商品信息');
  }
  const { errorCode, errorMsg, json } = await payAction.doInAppPurchasePaymentCreate(id, price);
  if (errorCode !== 0 || !json.order) return showToastWidget(`创建订单失败：${errorMsg ?? ''}`);
  const orderId = String(json.order);
  await ApplePayOrderDataBase.insert(new ApplePayOrderModel(productId, orderId));
  trackPayment();
  if (await store.buy(product, JSON.stringify({ userId: me(), orderId }))) return;
  await ApplePayOrderDataBase.deleteByOrderId(orderId);
  showToastWidget('支付错误');
}

/**
 * Handles purchases in the App Store while the user is logged in. Each receipt is stored before it is sent to the server,
 * and sent again until the server has redeemed it, so that no paid diamonds are lost if the app dies.
 */
export class PayAppleAdapter extends Controller {
  /** Runs one at a time: the store may report a purchase again while it is being redeemed. */
  readonly #steps = new StepQueue();

  override onInit() {
    this.atClose(
      store.onPurchases((purchases) => {
        for (const purchase of purchases) this.#next(() => this.#hear(purchase));
      }),
    );
    this.supplementApplePay();
  }

  #next(step: () => Promise<unknown>) {
    void this.#steps.add(() => (this.closed ? undefined : attempt('purchase', step)));
  }

  /** Sends the receipts that the server hasn't accepted yet, until it has answered for each. */
  supplementApplePay() {
    void untilDone(this, () => this.#steps.add(() => this.#supplement()));
  }

  /** False if an answer was lost. */
  async #supplement(): Promise<boolean> {
    let isTold = true;
    for (const receipt of await ApplePayDataBase.query()) {
      const answer = await this.#redeem(receipt, true);
      if (this.closed) return true;
      if (answer.isUnknown) isTold = false;
      if (isSettled(answer)) await finish(receipt);
    }
    return isTold;
  }

  async #hear(purchase: Purchase) {
    Logger.info(`IAP purchase ${purchase.purchaseId} of ${purchase.productId}: ${purchase.status}`);
    if (purchase.status === 'purchased') await this.#deliver(purchase);
    if (purchase.status !== 'error') return;
    reportStoreError(purchase); // keeps the order: the user may still pay, after adding a card in the settings
    showToastWidget('支付错误');
  }

  async #deliver(purchase: Purchase) {
    const orderId = await orderOf(purchase);
    if (this.closed) return;
    if (!orderId) return Logger.info('IAP purchase waits for its buyer');
    const { purchaseId: transitionId, receipt: serverVerificationData } = purchase;
    const receipt = new ApplePayModel({ userId: me(), transitionId, orderId, serverVerificationData });
    await ApplePayDataBase.insert(receipt);

    void ShowProgressHud.showProgressHud();
    const answer = await this.#redeem(receipt).finally(() => void ShowProgressHud.dismissHud());
    if (this.closed) return;
    if (isSettled(answer)) return finish(receipt);
    if (!answer.isUnknown) return showToastWidget(answer.errorMsg || '验证订单失败');
    showToastWidget('支付结果确认中，请勿重复支付');
    this.supplementApplePay();
  }

  async #redeem({ orderId = '', serverVerificationData = '' }: ApplePayModel, isStored = false) {
    for (let tries = 1; ; tries++) {
      const answer = await payAction.doInAppPurchasePaymentNotice(orderId, serverVerificationData);
      if (isSettled(answer) || this.closed) return answer;
      reportRefusal(answer, orderId, tries, isStored);
      if (tries === TRIES) return answer;
    }
  }
}

/** Also "redeemed before": the answer that said so was lost. */
const isSettled = ({ errorCode }: ApiResponse) => errorCode === 0 || errorCode === REDEEMED;

/** The user has the diamonds. Without `complete` the store would report the purchase again. */
async function finish({ transitionId = '', orderId = '' }: ApplePayModel) {
  await store.complete(transitionId);
  await ApplePayDataBase.delete(transitionId);
  await ApplePayOrderDataBase.deleteByOrderId(orderId);
  announce('morva_pay_callback');
  showToastWidget('充值成功');
}

/** Nothing for another user's purchase. */
async function orderOf(purchase: Purchase): Promise<string | undefined> {
  const { userId, orderId } = buyerOf(purchase);
  if (userId && userId !== me()) return;
  if (orderId) return orderId;
  const receipts = await ApplePayDataBase.query();
  const known = receipts.find(({ transitionId }) => transitionId === purchase.purchaseId);
  if (known) return known.orderId;
  const orders = await ApplePayOrderDataBase.query(purchase.productId);
  return orders.findLast((order) => !receipts.some((receipt) => receipt.orderId === order));
}

function buyerOf({ userName }: Purchase): Buyer {
  try {
    return Buyer.fromJson(JSON.parse(userName));
  } catch {
    return new Buyer(); // the store doesn't always keep it
  }
}
