/*
 * Builds the gifts that rooms sell from short rows of id, name, price, picture and words. `gift`
 * turns a row into the record that apps receive, adding the effect of its picture and the extras
 * of its id. The lists in `gifts` are made once, while the module loads, and shared from then on.
 * `giftOf` finds a gift by id in them, or makes a numbered copy on the spot for the high ids that
 * `manyGifts` hands out.
 */
import { effectOf } from './effects';

/** A gift under the server's keys. */
export interface Gift {
  id: number;
  name: string;
  price: number;
  icon: string;
  description: string;
  /** 1: sent in a row, without an effect of its own. */
  gift_continue: 0 | 1;
  /** 1: the server draws what arrives. */
  lucky_gift: 0 | 1;
  lucky_category: string;
  gift_noble_level: number;
  /** How it is announced. */
  tray_type: 1 | 2 | 3;
  // Some have signs on them, a former price, words about them or a page. `gift_desc_type`: 1 words, 2 a page, 3 both.
  gift_corner_top_left?: string;
  gift_corner_middle_lower?: string;
  discount_flag?: 0 | 1;
  original_price?: number;
  gift_desc_type?: number;
  gift_desc_title?: string;
  gift_desc_text?: string;
  gift_desc_picture_url?: string;
  gift_desc_jump_url?: string;
  /** The effect: 1 sprites or 2 a film over the whole screen, 3 a sticker on the receiver's face. */
  gift_animation?: 1 | 2 | 3;
  gift_animation_time?: number;
  bundle?: string;
  bundle_name?: string;
  bundle_size?: number;
  bundle_md5?: string;
}

type Row = [id: number, name: string, price: number, picture: string, words: string];

/**
 * Sorted by price, not by id, which is why 23 stands between 12 and 13. Lists keep this order, so
 * a search for the first gift from some price on finds the cheapest.
 */
const GIFTS: Row[] = [
  [1, '小心心', 1, 'red-heart', '一点心意，收下吧'],
  [2, '向日葵', 2, 'sunflower', '你一笑，天就晴了'],
  [3, '棒棒糖', 5, 'lollipop', '甜一下'],
  [4, '玫瑰', 10, 'rose', '送你一朵刚开的'],
  [5, '热奶茶', 18, 'bubble-tea', '三分糖，七分想你'],
  [6, '小笼包', 20, 'dumpling', '吃饱了再聊'],
  [7, '草莓', 28, 'strawberry', '今天的运气是甜的'],
  [8, '四叶草', 38, 'four-leaf-clover', '愿好运找到你'],
  [9, '情书', 52, 'love-letter', '见字如面'],
  [10, '巧克力', 66, 'chocolate-bar', '苦尽甘来'],
  [11, '花束', 99, 'bouquet', '九十九朵，少一朵是你'],
  [12, '生日蛋糕', 128, 'birthday-cake', '许个愿吧'],
  [23, '墨镜', 158, 'sunglasses', '戴上它，今晚你最亮眼'],
  [13, '抱抱熊', 188, 'teddy-bear', '替我抱抱你'],
  [14, '小电驴', 299, 'motor-scooter', '带你去兜风'],
  [15, '摩天轮', 520, 'ferris-wheel', '最高处有最好的风景'],
  [16, '流星雨', 666, 'shooting-star', '快许愿，它听得见'],
  [17, '钻戒', 1314, 'ring', '一生一世'],
  [18, '跑车', 1888, 'racing-car', '副驾留给你'],
  [19, '烟花', 2888, 'fireworks', '今夜为你点亮'],
  [20, '海岛假期', 3344, 'desert-island', '面朝大海'],
  [21, '城堡', 5200, 'castle', '给你一个家'],
  [22, '火箭', 9999, 'rocket', '飞到月亮上'],
];
const LUCKY: Row[] = [[31, '幸运盒', 20, 'wrapped-gift', '里面是什么，打开才知道']];
const VIP: Row[] = [
  [41, '蝴蝶', 88, 'butterfly', '会员专享'],
  [42, '独角兽', 888, 'unicorn', '会员专享'],
];
const NOBLE: Row[] = [
  [51, '宝石', 1000, 'gem-stone', '贵族专享'],
  [52, '王冠', 6666, 'crown', '贵族专享'],
];

const BIRTHDAY: Row[] = [
  [61, '生日气球', 36, 'balloon', '愿你年年有今日'],
  [62, '寿星礼花', 166, 'party-popper', '今天你最大'],
];

/**
 * Extras by gift id. They override what `gift` derives from the row, and copies from `giftOf` get
 * them, too, since the lookup uses the row's id.
 */
const SPECIAL: Record<number, Partial<Gift>> = {
  4: { gift_corner_top_left: '/sandbox/mark/hot.png' },
  9: { discount_flag: 1, original_price: 88, gift_corner_middle_lower: '/sandbox/mark/sale.png' },
  16: { gift_corner_top_left: '/sandbox/mark/new.png' },
  21: {
    gift_corner_top_left: '/sandbox/mark/new.png',
    gift_desc_type: 1,
    gift_desc_title: '城堡',
    gift_desc_text: '城堡会在所有人的屏幕上升起，灯一盏一盏亮起来，最后亮的是你们的那一盏',
  },
  31: {
    gift_desc_type: 3,
    gift_desc_title: '幸运盒',
    gift_desc_text: '打开才知道是什么，最高可得9999钻的火箭',
    gift_desc_picture_url: '/sandbox/mark/intro-wrapped-gift.png',
    gift_desc_jump_url: '/sandbox/web/lucky-box',
  },
};

/**
 * By picture, the fourth field of a row. `LUCKY` is left out, so the box gets no effect here. It
 * must stand above `gifts`, whose lists read it while the module loads.
 */
const effects = new Map([...GIFTS, ...VIP, ...NOBLE, ...BIRTHDAY].map(([, , , name]) => [name, effectOf(name)]));

/**
 * Later spreads win: effect, then the extras of the id, then `more`. The price decides the rest:
 * 99 can be sent in a row and has tray 1, 100 can't and has tray 2, and from 1000 on it is tray 3.
 */
const gift = ([id, name, price, picture, description]: Row, more: Partial<Gift> = {}): Gift => ({
  id,
  name,
  price,
  icon: `/sandbox/icon/${picture}.png`,
  description,
  gift_continue: price < 100 ? 1 : 0,
  lucky_gift: 0,
  lucky_category: '',
  gift_noble_level: 0,
  tray_type: price < 100 ? 1 : price < 1000 ? 2 : 3,
  ...effects.get(picture),
  ...SPECIAL[id],
  ...more,
});

/**
 * Ids must be unique across the lists, as `giftOf` returns the first match. `drawn` repeats ids of
 * `all` with small icons, so `giftOf` doesn't search it and gives the usual icon.
 */
export const gifts = {
  all: [
    ...GIFTS.map((row) => gift(row)),
    ...LUCKY.map((row) => gift(row, { lucky_gift: 1, lucky_category: 'treasurebox' })),
  ],
  /** Gifts for drawings. */
  drawn: GIFTS.filter(([, , price]) => price <= 10).map((row) =>
    gift(row, { icon: `/sandbox/icon/${row[3]}_small.png` }),
  ),
  vip: VIP.map((row) => gift(row)),
  birthday: BIRTHDAY.map((row) => gift(row)),
  noble: NOBLE.map((row, i) => gift(row, { gift_noble_level: i + 1 })),
};

/**
 * Ids from here on belong to the copies, so those in the rows must stay below.
 */
const FIRST_OF_MANY = 1001;

/** Further gifts for long lists: the usual ones again, with numbers. */
export const manyGifts = (count: number): Gift[] =>
  Array.from({ length: count }, (_, at) => giftOf(FIRST_OF_MANY + at)).filter((one) => one !== undefined);

/**
 * Copies go round the 23 usual rows, and their numbers begin with 2: 1001 is 小心心2, 1023 is 火箭2 and
 * 1024 is 小心心3. There is no upper end to these ids. A lower id that no list has gives undefined.
 */
export function giftOf(id: number): Gift | undefined {
  const at = id - FIRST_OF_MANY;
  const row = at < 0 ? undefined : GIFTS[at % GIFTS.length];
  if (row) return gift(row, { id, name: `${row[1]}${Math.floor(at / GIFTS.length) + 2}` });
  return [...gifts.all, ...gifts.vip, ...gifts.birthday, ...gifts.noble].find((one) => one.id === id);
}
