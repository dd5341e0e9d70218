import { click, visit } from '#/control/track/event';
import type { AndroidPayType, ChargeItem } from '#/model/payment';
import { hostPlatform } from '#/platform/host';

/** An order is about to go to the vendor. */
export const trackPayment = visit('pay_api_call');

/** The user has tapped on the button that buys diamonds. Not counted on iPhones. */
export const trackRecharge = click('balance_recharge_click', ({ price }: ChargeItem, type: AndroidPayType) =>
  hostPlatform() === 'ios' ? undefined : { way: type === 'weChat' ? '微信' : '支付宝', money: price },
);
