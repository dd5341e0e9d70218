/*
 * Answers everything about money: buying diamonds and bags, exchanging earnings, withdrawing them,
 * and listing balances and bills. Purchases go through `payRequest`, which takes a callback that
 * delivers the goods, so the handlers here credit nothing themselves. Balances and bills are read
 * from `world.money`, while `world.withdrawals` keeps the payout accounts, the authorizations and
 * the requests. A withdrawal depends on the steps before it: a verified identity, then a bound
 * Alipay account or an authorized WeChat.
 */
import { hallBanners, smallBanners } from '../banners';
import { refuse } from '../refusal';
import { Dice } from '../world/dice';
import { type Kind, YUAN } from '../world/money';
import type { World } from '../world/world';
import { type Answers, beside, page } from './answers';
import { payRequest } from './pay_request';

/**
 * The bills are answered in this order.
 */
const KINDS: Kind[] = ['diamond', 'coin', 'gold'];

/** The source of a bill that is a received gift. */
const GIFT = 1034;

/** Limits for women who are no matchmakers: coins in all, and yuan each time. */
const limitsOf = ({ money }: World, uid: number) => ({ company_limit: money.of(uid, 'coin').num, per_cash_num: 10 });

/**
 * Any name but "gold" means coins, a missing one included.
 */
const kindOf = (name: string): Kind => (name === 'gold' ? 'gold' : 'coin');

export const payAnswers: Answers = {
  'GET /api/payment/info': ({ me, params, world }) => {
    const banners = params.text('pos') === 'live' ? smallBanners() : hallBanners(false);
    return beside({ payments: world.diamondShop.packsFor(me.id), new_banner: banners });
  },

  /** Diamonds. WeChat's order stands beside "data", and that of Alipay is "data" itself. */
  'POST /api/payment/create': (ask) => {
    const { me, params, world } = ask;
    const pack = world.diamondShop.pack(me.id, params.int('charge_id'));
    // The diamonds are credited only by this callback, which goes along with the order.
    const order = payRequest(ask, `${pack.num}钻石`, pack.pay_money, () => world.diamondShop.deliver(me.id, pack));
    // `payRequest` gives a `data` key for Alipay only; that value is unwrapped here because it
    // becomes "data" itself.
    return 'data' in order ? order.data : beside(order);
  },

  /** A purchase in the store of an iPhone. */
  'POST /api/payment/notice': ({ params, world }) =>
    world.vendors.redeem(params.text('receipt-data'), params.text('order')),

  /** The latest buyers. */
  'GET /api/payment/pay_notice': ({ world }) => {
    const dice = new Dice('buyers');
    // Packs are asked for user 0 rather than for the caller, so a buyer's own offers don't show up
    // in the notice.
    const packs = world.diamondShop.packsFor(0).map(({ num }) => num);
    return {
      user_list: dice.some(world.guests, 8).map(({ nick, portrait }) => ({
        portrait,
        content: `${[...nick][0]}** 刚刚充值了${dice.pick(packs)}钻石`,
      })),
    };
  },

  /** Bags that an activity sells, and one for newcomers. */
  'POST /api/user/activity/luckybag/create_order': (ask) =>
    payRequest(ask, '幸运福袋', 600, () => void ask.world.money.earn(ask.me.id, 'diamond', 90, '幸运福袋')),
  'POST /api/user/activity/newusergiftbag/create_order': (ask) =>
    payRequest(ask, '新人专享礼包', 600, () => ask.world.newcomerGifts.deliverBag(ask.me.id)),

  'GET /api/payment/firstChargeInfo': ({ me, world }) => ({
    is_first_charge: world.diamondShop.isNew(me.id) ? 1 : 0,
    first_charge_info: [
      { pic: '/sandbox/banner/first-charge.png', width: 375, high: 480, scene_type: 0 },
      { pic: '/sandbox/banner/first-charge.png', width: 300, high: 384, scene_type: 1 },
    ],
  }),

  'GET /api/payment/query_user_bills': ({ me, world }) =>
    beside(
      limitsOf(world, me.id),
      KINDS.map((kind) => {
        const { num, withdrawn, frozen } = world.money.of(me.id, kind);
        return { kind, num, withdral_num: withdrawn, cold_num: frozen };
      }),
    ),

  'GET /api/payment/query_packet': ({ me, params, world }) => {
    const kind = kindOf(params.text('packet_type'));
    const { num, withdrawn, frozen } = world.money.of(me.id, kind);
    // For gold there are also the amounts on offer. The one for 1 is open only while nothing has
    // been withdrawn or is frozen; the other three stay open.
    const marks = {
      ...limitsOf(world, me.id),
      first_withdral: 10,
      second_withdral: 20,
      zfb_account: world.withdrawals.accounts.get(me.id) ?? '',
      real_name: world.accounts.identities.get(me.id)?.name ?? '',
      is_authorize: world.withdrawals.authorized.has(me.id),
      ...(kind === 'gold' && { withdraw_grade: { 1: withdrawn + frozen ? 0 : 1, 5: 1, 10: 1, 50: 1 } }),
    };
    return beside(marks, { num, withdral_num: withdrawn, cold_num: frozen });
  },

  'GET /api/payment/exchangetodiamond': ({ me, params, world }) => {
    // `num` has to be a whole multiple of `YUAN.coin`: three and a half times that amount gives
    // 3.5 and is refused. Zero and negative amounts are refused as well, since a negative one
    // would turn the spending around.
    const yuan = params.int('num') / YUAN.coin;
    if (!Number.isInteger(yuan) || yuan <= 0) throw refuse(400, '请输入整数金额');
    // Spending comes first: if it throws, no diamonds are earned.
    world.money.spend(me.id, params.int('change_type') === 1 ? 'gold' : 'coin', yuan * YUAN.coin, '兑换钻石');
    world.money.earn(me.id, 'diamond', yuan * YUAN.diamond, '兑换钻石');
  },

  'GET /api/payment/applywithdraw': ({ me, params, world }) => {
    // Platform 0 is Alipay, and a request without a platform counts as 0 too.
    const [kind, isAlipay] = [kindOf(params.text('moneykind')), params.int('platform') === 0];
    const { accounts, authorized } = world.withdrawals;
    // The identity is checked before the way of payment, so the app learns of one lacking step at
    // a time: 1924 first, then 1922 for Alipay or 1923 for WeChat.
    if (me.auth_stage !== 4) throw refuse(1924, '请先完成实名认证');
    if (isAlipay && !accounts.has(me.id)) throw refuse(1922, '请先绑定支付宝账号');
    if (!isAlipay && !authorized.has(me.id)) throw refuse(1923, '请先授权微信');
    world.withdrawals.ask(me.id, kind, params.int('applycost'));
    return {};
  },
  'POST /api/payment/query_apply_record': ({ me, params, world }) => {
    const size = params.int('size', 15);
    const all = world.withdrawals.of(me.id, kindOf(params.text('packet_type')));
    // Pages count from 0: page 2 with 15 each starts at record 30.
    const { items, hasMore } = page(all, params.int('page') * size, size);
    return beside(
      { has_more: hasMore },
      items.map(({ create_time, state, num }) => ({ create_time, state, num })),
    );
  },

  /** The account at Alipay to which earnings are paid. */
  'POST /api/user/profile/bindzfb': ({ me, params, world }) => {
    // Trimmed before the check, so that spaces alone are refused and never stored.
    const account = params.text('account').trim();
    if (!account) throw refuse(400, '请输入支付宝账号');
    world.withdrawals.accounts.set(me.id, account);
    return account;
  },
  'POST /api/user/account/wx_bind_openid': ({ me, params, world }) => {
    // Called only for its refusal: if it throws, the user isn't authorized.
    world.vendors.accountOf(params.text('code'));
    world.withdrawals.authorized.add(me.id);
    return {};
  },

  'GET /api/user/account/profits': ({ me, params, world }) => {
    // Compared with the beginning of the bill's time; without a month all bills match.
    const month = params.text('month');
    const areExpenses = params.int('optype') === 1;
    // Expenses are what the user paid in diamonds. Income is whatever was booked to the user, in
    // any kind of money.
    const bills = world.money.bills(me.id).filter((bill) => {
      const isMine = areExpenses
        ? bill.from_uid === me.id && bill.from_money_kind === 'diamond'
        : bill.to_uid === me.id;
      return isMine && bill.trans_time.startsWith(month);
    });
    // `start` counts bills, not pages.
    const { items } = page(bills, params.int('start'), params.int('count', 10));
    // Serves both sides of a bill; an id that belongs to nobody gives an empty name.
    const from_name = (uid: number) => world.people.get(uid)?.nick ?? '';
    // Amounts of expenses are negated, so a bill of 52 shows as -52. Income is marked as a gift
    // only if it has a sender and its title begins with "收到".
    return {
      profits: items.map((bill) => ({
        ...bill,
        from_name: from_name(bill.from_uid),
        to_name: from_name(bill.to_uid),
        to_num: areExpenses ? -bill.to_num : bill.to_num,
        source_type: !areExpenses && bill.from_uid && bill.source_title.startsWith('收到') ? GIFT : 0,
      })),
    };
  },
};
