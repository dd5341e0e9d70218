/*
 * Serves the marriage cards: browsing them, swiping on them, seeing who liked one's own, and
 * publishing or removing it. Cards, likes and swipes live in world.marriageCards, while
 * world.looks remembers when a user last opened the list of likes. That moment links two requests:
 * the list sets it, and the counters measure new likes against it. A card stores only its texts
 * and pictures, so cardRecord() needs the person as well to fill in age, height, town and
 * profession.
 */
import { refuse } from '../refusal';
import type { MarriageCard } from '../world/marriage_cards';
import { isAged, type Person } from '../world/person';
import { isIn } from '../world/places';
import { userRecord } from '../world/records';
import { type Answers, type Ask, page } from './answers';
import { personOf, usersOf } from './people';

/**
 * The slide type that is passed on as a like; any other number is a swipe without one.
 */
const LIKE = 1;
const STAMPS = {
  publish: '/sandbox/stamp/publish.png',
  verify: '/sandbox/stamp/verify.png',
  not_pass: '/sandbox/stamp/not_pass.png',
};
/** What publishing a card may tell about the user, too. */
const PROFILE = [
  ...['age', 'hometown', 'marriage_status', 'height', 'marriage_plan', 'monthly_income', 'house_status', 'car_status'],
  ...['friend_ages', 'friend_heights', 'friend_locations', 'friend_hometown', 'house_require', 'car_require'],
  ...['smoke_require', 'liquor_require', 'friend_salaries'],
];

/** Marriage cards. */
export const blindAnswers: Answers = {
  /** "offset" counts the cards that were looked through for the pages before, those left out included. */
  'POST /api/user/feed/blind_date_corner': (ask) => {
    const { me, params, world } = ask;
    // "offset" is a position in this order, so a client has to keep the same filters from page to
    // page.
    const cards = wishedFirst(ask, world.marriageCards.published());
    const list: object[] = [];
    let offset = params.int('offset');
    // The step also runs for cards that are skipped. With size 2 and the user's own card first,
    // the loop passes positions 0, 1 and 2, lists two cards and returns offset 3. Filtering
    // beforehand would shift the positions whenever the user swiped between two pages.
    for (; offset < cards.length && list.length < params.int('size', 20); offset++) {
      const card = cards[offset];
      const person = card && world.people.get(card.uid);
      if (!person || !isOffered(ask, person)) continue;
      const user = userRecord(world, person, me);
      const card_match_desc = person.location === me.location ? '你们在同一个城市' : '';
      list.push({ user, blind_date_card: cardRecord(card, person), distance: user.distance, card_match_desc });
    }
    return { list, offset, key_level: params.int('key_level') };
  },

  'POST /api/user/feed/blind_slide_num': ({ me, world }) => {
    // The first entry is taken as the newest like when new_beliked_time is told below.
    const likes = world.marriageCards.likes(me.id);
    const seen = world.looks.last(me.id, 'marriage card');
    const swiped = world.marriageCards.swipedToday(me.id);
    // "has_chance" is 1 only while the user has no card. Swiping needs a profession and a portrait
    // other than the default one. Likes are compared in milliseconds, but their time is told in
    // whole seconds, 0 if there are none.
    return {
      total_num: world.marriageCards.quota(me),
      slide_num: swiped.length,
      has_chance: world.marriageCards.get(me.id) ? 0 : 1,
      can_slide_card: me.profession && !me.default_portrait ? 1 : 0,
      new_liked_num: swiped.filter(({ liked }) => liked).length,
      new_beliked_num: likes.filter(({ time }) => time > seen).length,
      new_beliked_time: Math.floor((likes[0]?.time ?? 0) / 1000),
      im_desc: likes.length ? '有人喜欢了你的征婚卡' : '每天中午12点，为你推荐合适的Ta',
    };
  },

  'POST /api/user/feed/blind_slide_card': ({ me, params, world }) =>
    world.marriageCards.swipe(me, personOf(world, params.int('be_slide_uid')).id, params.int('be_slide_type') === LIKE),

  'POST /api/user/feed/blind_slide_beliked_list': (ask) => {
    const { me, params, world } = ask;
    const likes = world.marriageCards.likes(me.id);
    const { items, hasMore } = page(likes, params.int('offset'), params.int('size', 20));
    // Opening any page marks all likes as seen, so new_beliked_num counts from this moment on.
    world.looks.look(me.id, 'marriage card');
    // A Map keeps the order of insertion, so its keys go to usersOf() in the order of the likes,
    // and each user's time can be found again by id.
    const times = new Map(items.map(({ from, time }) => [from, time]));
    const list = usersOf(ask, times.keys(), (uid) => ({ beliked_time_desc: ago(times.get(uid) ?? 0) }));
    // "next_offset" counts the likes taken from the full list, not the users in the answer.
    // "has_more" is a boolean here, where page() gives a number.
    return { list, next_offset: params.int('offset') + items.length, has_more: hasMore === 1 };
  },

  'GET /api/user/feed/get_blind_date_card_detail': ({ params, world }) => {
    const person = personOf(world, params.int('uid'));
    const card = world.marriageCards.get(person.id);
    // A person without a card gets an empty object, not a refusal.
    return { blind_date_card: card ? cardRecord(card, person) : {}, status_url: STAMPS };
  },

  'POST /api/user/feed/create_blind_date_card': ({ me, params, world }) => {
    if (params.int('uid') !== me.id) throw refuse(403, '只能发布自己的征婚卡');
    // The texts of the present card serve as defaults, so a request that leaves one out keeps it.
    // Without a card, the user's friend_voice stands in for the first text.
    const { aboutMe = String(me.friend_voice ?? ''), aboutYou = '' } = world.marriageCards.get(me.id) ?? {};
    const card = {
      pictures: params.text('images'),
      aboutMe: params.text('introduce_oneself', aboutMe),
      aboutYou: params.text('friend_require', aboutYou),
    };
    // Only a real boolean true counts here; the text "true" or the number 1 does not.
    world.marriageCards.publish(me.id, card, params.all.update_slide_num === true);
    // Fields that the request leaves out keep their value, and no name outside PROFILE is written
    // to the user here.
    for (const key of PROFILE) if (params.has(key)) me[key] = params.all[key];
  },

  'GET /api/user/feed/delete_blind_date_card': ({ me, params, world }) =>
    world.marriageCards.remove(me.id, params.int('id')),

  'POST /api/user/feed/check_first_blind_date_card': ({ me, params, world }) => ({
    is_first: world.marriageCards.greet(me.id, personOf(world, params.int('to_uid')).id) ? 1 : 0,
  }),
};

const isOffered = ({ me, world }: Ask, { id, gender }: Person) =>
  id !== me.id && gender !== me.gender && !world.marriageCards.hasSwiped(me.id, id) && !world.blocks.has(me.id, id);

/** Cards that match the filters come first, then all others. */
function wishedFirst({ params, world }: Ask, cards: MarriageCard[]): MarriageCard[] {
  const isWished = ({ uid }: MarriageCard) => {
    // A card whose user has no record is tested with age 0 and an empty location instead of
    // failing.
    const { age = 0, location = '' } = world.people.get(uid) ?? {};
    return isAged(params.text('screen_ages'), age) && isIn(params.text('screen_locations'), location);
  };
  // Two opposite filters keep each card exactly once and leave the order within both groups alone:
  // if only B of A, B, C matches, the result is B, A, C.
  return [...cards.filter(isWished), ...cards.filter((card) => !isWished(card))];
}

/**
 * "oneself" joins the parts that are known. Age 30, height 170, location "浙江·杭州" and profession
 * "教师" give "30岁，170cm，杭州，教师". A location without "·" has no second part and is left out, as is a
 * missing height or profession.
 */
function cardRecord(card: MarriageCard, { age, height, location, profession }: Person) {
  return {
    id: card.id,
    pic_url: card.pictures,
    introduce_oneself: card.aboutMe,
    friend_require: card.aboutYou,
    oneself: [`${age}岁`, height && `${height}cm`, location.split('·')[1], profession].filter(Boolean).join('，'),
    friend: card.aboutYou,
    chat_introduce: card.aboutMe,
    status: card.status,
    create_time: Math.floor(card.time / 1000),
    views: card.views,
  };
}

/**
 * Each unit is rounded down: 30 seconds give "刚刚", 90 minutes "1小时前" and 3000 minutes "2天前". Days
 * begin at 1440 minutes.
 */
function ago(time: number): string {
  const minutes = Math.floor((Date.now() - time) / 60_000);
  if (minutes < 60) return minutes ? `${minutes}分钟前` : '刚刚';
  return minutes < 1440 ? `${Math.floor(minutes / 60)}小时前` : `${Math.floor(minutes / 1440)}天前`;
}
