/*
 * Lists the plans for memberships and nobility and turns a choice into a payment request. Both
 * ways to buy look the plan up in world.vipShop by its id, so the price comes from the shop and
 * not from the request. What the buyer gets is written as a callback handed to payRequest, and
 * nothing is granted in the handler itself.
 */
import { refuse } from '../refusal';
import type { VipType } from '../world/vip_shop';
import type { Answers, Ask } from './answers';
import { payRequest } from './pay_request';

/** Memberships and nobility, and how they are bought. */
export const vipAnswers: Answers = {
  'GET /api/user/vip/renew/info': (ask) => ({
    vip_product: {
      vip: pricesOf(ask, 'vip'),
      svip: { ...pricesOf(ask, 'svip'), activity_type: 3, tag_type: 'text', tag_value: '限时特惠' },
    },
  }),

  'POST /api/user/vip/renew/prepay': (ask) => {
    const { me, params, world } = ask;
    const [id, kind, renews] = [
      params.int('charge_id'),
      params.text('type') as VipType,
      params.int('auto_renew') === 1,
    ];
    const { type, price, num, unit, days } = world.vipShop.plan(me.id, id, kind, renews);
    // A unit other than y or d counts as months: one year of svip that renews itself reads 'SVIP会员
    // 1年，到期自动续费'.
    const title = `${type.toUpperCase()}会员 ${num}${{ y: '年', d: '天' }[unit] ?? '个月'}${renews ? '，到期自动续费' : ''}`;
    const order = payRequest(ask, title, price, () => {
      if (renews) world.vipShop.renewing.add(me.id);
      if (type === 'svip') world.vipShop.buyers.add(me.id);
      // The claim is made only for a renewing plan, because && stops before it otherwise. If it
      // succeeds, 30 days become 37.
      world.vipShop.extend(me, type, days + (renews && world.signIns.claim(me.id) ? SIGNED_AND_RENEWED : 0));
      const extra = JSON.stringify({ vip: 1 });
      world.messages.sendSystem(me.id, 'RC:TxtMsg', { content: `您已成功开通${title}`, extra });
    });
    // Not every payment request has an order field, so the id falls back to an empty string.
    return { pay_resp: { ...order, pre_entrustweb_id: 'order' in order ? order.order : '' } };
  },

  'GET /api/noble/pay_info': ({ params, world }) => ({
    pay_info: world.vipShop.ranks(params.int('noble_id')).map(({ id, price, days, back }) => ({
      ...{ charge_id: id, price, circle: days, reback: back },
      desc: null,
    })),
  }),

  'POST /api/noble/create_order': (ask) => {
    const { me, params, world } = ask;
    const noble = params.int('noble_id');
    const rank = world.vipShop.ranks(noble).find(({ id }) => id === params.int('charge_id'));
    if (!rank) throw refuse(1911, '该套餐已下架，请重新选择');
    // Rank prices are a hundred times larger in unit than those of the plans above: 30 is
    // requested as 3000.
    return payRequest(ask, `贵族 ${rank.days}天`, rank.price * 100, () => world.vipShop.ennoble(me, noble, rank));
  },
};

/** So many days come with seven days of signing in for those who let their membership renew itself, and for others. */
export const [SIGNED_AND_RENEWED, SIGNED] = [7, 3];

const pricesOf = (ask: Ask, type: VipType) => ({
  product_normal: plansOf(ask, type, false),
  product_autorenew: plansOf(ask, type, true),
});

/**
 * Both rates are rounded from the exact quotient. A price of 10000 for 365 days gives 27 a day and
 * 822 a month, not 27 × 30 = 810.
 */
const plansOf = ({ me, world }: Ask, type: VipType, renews: boolean) =>
  world.vipShop.plans(me.id, type, renews).map(({ id, price, num, unit, days, desc, label, tag }) => ({
    charge_id: id,
    price_amount: price,
    price_desc: desc,
    price_per_day: Math.round(price / days),
    price_per_month: Math.round((price / days) * 30),
    duration_pre: '',
    duration_unit: unit,
    duration_num: num,
    duration_suffix: '',
    desc: '',
    label: tag && `/sandbox/banner/${tag}.png`,
    label_desc: label,
  }));
