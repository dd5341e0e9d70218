import { sources } from '#/api/fetcher';
import { int, type Json } from '#/base/record';
import { Act } from '#/control/act';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { showNoblePay } from '#/features/vip/nobility/noble_pay';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { buyDiamonds } from '#/features/wallet/buy_diamonds';
import { showExchange } from '#/features/wallet/charge_prompts';
import { trackRecharge } from '#/features/wallet/track_payment';
import { ChargeItem } from '#/model/payment';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showGiftFromPage } from './gift_from_page';

const luckyBag = new Act(async (bagId: number) => void (await AndroidPayManager.luckyBagPayment(bagId)));

/** The messages by which web pages sell something. */
export const selling: Record<string, (data: Json) => unknown> = {
  jump_to_payment({ diamond_map, pay_select_index }) {
    const item = ChargeItem.fromJson(diamond_map);
    const type = int(0).read(pay_select_index ?? 0) === 0 ? 'weChat' : 'aliPay';
    trackRecharge(item, type);
    void buyDiamonds.run(item, type);
  },
  jump_to_luckybag_payment({ diamond_map }) {
    const { id } = ChargeItem.fromJson(diamond_map);
    withPhone('newusergift', () => luckyBag.run(id));
  },
  show_vip_charge({ initIndex, vip_type }) {
    if (hostPlatform() === 'ios') return showToastWidget('开通会员功能暂未开放');
    return sources.offerVip('OTHER', int(0).read(initIndex ?? 0), int(1).read(vip_type ?? 1));
  },
  show_nobility_charge: ({ nobility, nobility_status }) =>
    showNoblePay(int(0).read(nobility ?? 0), int(0).read(nobility_status ?? 0)),
  exchange_diamond: showExchange,
  send_gift_success: showGiftFromPage,
};
