import { Act } from '#/control/act';
import { AndroidPayModel, type AndroidPayType, type ChargeItem } from '#/model/payment';
import { hostPlatform } from '#/platform/host';
import { AndroidPayManager } from './android_pay_manager';
import { buyInStore } from './pay_apple_adapter';

/**
 * Runs until the vendor has the order, so that a second tap doesn't make another one. The payment itself is reported by
 * "morva_pay_callback". `onOrdered` isn't called on iPhones, where the store lies over the page.
 */
export const buyDiamonds = new Act((item: ChargeItem, type: AndroidPayType, onOrdered?: () => void) =>
  hostPlatform() === 'ios'
    ? buyInStore(item)
    : AndroidPayManager.payment(new AndroidPayModel(type, item.id, onOrdered)),
);
