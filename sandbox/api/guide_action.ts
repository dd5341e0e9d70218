import { refuse } from '../refusal';
import { giftOf } from '../world/gifts';
import { rowsOf } from '../world/table';
import type { World } from '../world/world';
import type { Answers } from './answers';
import { payRequest } from './pay_request';

const ONE_YUAN = 100;

/** Gifts that viewers are prompted to give, with what is said of them: to hosts, and to women on the mic. */
const suggested: Record<number, [id: number, words: string][]> = {
  1: [
    [5, '请红娘喝杯奶茶'],
    [9, '谢谢你为大家牵线'],
  ],
  2: [
    [4, '一朵玫瑰，为她加油'],
    [7, '送她今天的第一颗草莓'],
  ],
};

/** What comes with a first payment: the list price in yuan, and gifts by id and number. */
const bags = rowsOf(`
  1 | 68 | 4 x 9, 5 x 3, 8 x 1, 13 x 1, 1 x 66
  2 | 72 | 2 x 20, 9 x 1, 10 x 2, 12 x 1, 7 x 3
  3 | 66 | 3 x 10, 4 x 6, 6 x 4, 11 x 1, 8 x 1, 9 x 1`).map(([id, price = '', list = '']) => ({
  id: Number(id),
  price,
  gifts: list.split(', ').flatMap((item) => {
    const [gift, num] = item.split(' x ').map(Number);
    const found = giftOf(gift ?? 0);
    return found && num ? [{ gift: found, num }] : [];
  }),
}));

/** For good, but for the mic card: that is to be used within a week. */
const CARD = { gift_id: 0, title: '上麦卡', image: '/sandbox/icon/admission-tickets.png', price: 0, num: 1, expire: 7 };

export const guideAnswers: Answers = {
  'POST /api/room/live_steer/gift_list': ({ params }) =>
    (suggested[params.int('type')] ?? []).map(([id, custom_desc]) => ({ ...giftOf(id), custom_desc })),

  'GET /api/user/activity/first_charge/giftbag': ({ params }) => {
    const at = bags.findIndex(({ id }) => id === params.int('bag_id'));
    const bag = bags[params.int('random') ? (at + 1) % bags.length : at];
    if (!bag) throw refuse(1601, '礼包已失效');
    const items = bag.gifts.map(({ gift: { id, name, icon, price }, num }) => ({
      gift_id: id,
      title: name,
      image: icon,
      price,
      num,
      expire: 0,
    }));
    return { bag_id: bag.id, original_price: bag.price, items: [...items, CARD].slice(0, 6) };
  },

  'POST /api/user/activity/first_charge/create_order': (ask) => {
    const { me, params, world } = ask;
    const bag = bags.find(({ id }) => id === params.int('bag_id'));
    if (!bag || !world.diamondShop.isNew(me.id)) throw refuse(1601, '礼包已失效');
    return payRequest(ask, '首充大礼包', ONE_YUAN, () => deliver(world, me.id, bag));
  },
};

function deliver(world: World, uid: number, { gifts }: (typeof bags)[number]) {
  for (const { gift, num } of gifts) world.backpacks.put(uid, gift, num);
  if (gifts.length < 6) world.cards.addLinkCards(uid, 0);
  world.diamondShop.countPayment(uid);
}
