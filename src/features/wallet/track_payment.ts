import { click, visit } from '#/control/track/event';
import type { AndroidPayType, ChargeItem } from '#/model/payment';
import { hostPlatform } from '#/platform/host';

/** A vendor is about to get an order. */
export const trackPayment = visit('pay_api_call');

/** Somebody wants diamonds. iPhones don't tell it. */
export const trackRecharge = click('balance_recharge_click', ({ price }: ChargeItem, type: AndroidPayType) =>
  hostPlatform() === 'ios' ? undefined : { way: type === 'weChat' ? '微信' : '支付宝', money: price },
);
