import type { ApiResponse } from '#/api/api_common';
import { ReportErrorManager } from '#/api/upload_action';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import type { Purchase } from '#/platform/vendor/store';
import { attempt } from '#/utils/attempt';
import { dateText, dateTimeText } from '#/utils/time_util';

const CANCELLED = 2;

/** Reports a failed purchase in the App Store: the user may have paid without getting diamonds. */
export function reportPurchase(what: string) {
  Logger.warning(what);
  const time = `${dateText()} ${dateTimeText().split(' ')[1]}`;
  const about = `时间:${time}苹果内购:用户id =${Dadavav.instance.currentLogonUser?.id},${what}`;
  void attempt('report of a purchase', () => ReportErrorManager.reportError(about));
}

/** Reports an error of the store, unless the user cancelled or the store was out of reach. */
export function reportStoreError({ productId, purchaseId, error }: Purchase) {
  const { code, domain, userInfo } = error ?? {};
  const what =
    `发起支付的错误信息：商品productID = ${productId}, 交易purchaseID = ${purchaseId} , ` +
    `IAP purchase ERROR CODE: errorCode = ${code}, domain = ${domain}, des = ${JSON.stringify(userInfo)}`;
  const reason = userInfo?.NSLocalizedDescription;
  if (code !== CANCELLED && reason && reason !== '无法连接iTunes Store') reportPurchase(what);
  else Logger.info(what);
}

/** Reports a receipt that the server has refused. `isStored`: it was sent before. */
export function reportRefusal(
  { isUnknown, errorCode }: ApiResponse,
  orderId: string,
  tries: number,
  isStored: boolean,
) {
  const answer = isUnknown ? 'response == null' : `response.errorCode = ${errorCode}`;
  const outcome = tries === 1 && !isUnknown ? '服务器验证不通过' : '验证订单失败';
  if (isStored) reportPurchase(`IAP purchase status SupplementPurchase ${answer}: ${orderId}:补单失败`);
  else reportPurchase(`IAP purchase status fail ${answer}: ${outcome}`);
}
