import type { Kind } from '../world/money';
import { type Answers, beside, page } from './answers';

const KINDS: [Kind, string][] = [
  ['diamond', '钻石'],
  ['coin', '收益礼包'],
  ['gold', '活动礼包'],
];

export const payAnswers: Answers = {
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
