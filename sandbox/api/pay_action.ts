import { smallBanners } from '../banners';
import type { Kind } from '../world/money';
import { type Answers, beside, page } from './answers';
import { payRequest } from './pay_request';

const KINDS: [Kind, string][] = [
  ['diamond', '钻石'],
  ['coin', '收益礼包'],
  ['gold', '活动礼包'],
];

export const payAnswers: Answers = {
  'GET /api/payment/info': ({ me, world }) =>
    beside({ payments: world.diamondShop.packsFor(me.id), new_banner: smallBanners() }),

  /** Diamonds. WeChat's order stands beside "data", and that of Alipay is "data" itself. */
  'POST /api/payment/create': (ask) => {
    const { me, params, world } = ask;
    const pack = world.diamondShop.pack(me.id, params.int('charge_id'));
    const order = payRequest(ask, `${pack.num}钻石`, pack.pay_money, () => world.diamondShop.deliver(me.id, pack));
    return 'data' in order ? order.data : beside(order);
  },

  /** A purchase in the store of an iPhone. */
  'POST /api/payment/notice': ({ params, world }) =>
    world.vendors.redeem(params.text('receipt-data'), params.text('order')),

  'GET /api/payment/firstChargeInfo': ({ me, world }) => ({
    is_first_charge: world.diamondShop.isNew(me.id) ? 1 : 0,
    first_charge_info: [{ pic: '/sandbox/banner/first-charge.png', width: 375, high: 480, scene_type: 0 }],
  }),

  'GET /api/payment/query_user_bills': ({ me, world }) =>
    KINDS.map(([kind, kind_name]) => {
      const { num, withdrawn, frozen } = world.money.of(me.id, kind);
      return { kind, kind_name, num, withdral_num: withdrawn, cold_num: frozen };
    }),

  'GET /api/payment/query_packet': ({ me, params, world }) => {
    const { num, withdrawn, frozen } = world.money.of(me.id, params.text('packet_type') === 'gold' ? 'gold' : 'coin');
    const marks = { first_withdral: 10, second_withdral: 50, zfb_account: '', real_name: '', is_authorize: false };
    return beside(marks, { num, withdral_num: withdrawn, cold_num: frozen });
  },

  'GET /api/payment/exchangetodiamond': ({ me, params, world }) => {
    const num = params.int('num');
    world.money.spend(me.id, params.int('change_type') === 1 ? 'gold' : 'coin', num, '兑换钻石');
    world.money.earn(me.id, 'diamond', num, '兑换钻石');
  },

  'GET /api/user/account/profits': ({ me, params, world }) => {
    const month = params.text('month');
    const bills = world.money.bills(me.id).filter(({ trans_time }) => trans_time.startsWith(month));
    return { profits: page(bills, params.int('start'), params.int('count', 10)).items };
  },
};
