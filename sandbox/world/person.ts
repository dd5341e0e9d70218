import { Dice } from './dice';
import type { Row } from './sample_people';

/** The first id of registered users. Sample people have lower ones. */
export const FIRST_NEW_ID = 200001;

/** A person, under the keys of the server's user record. Pictures of this server begin with "/sandbox/". */
export interface Person {
  id: number;
  nick: string;
  /** 0 not told yet, 1 female, 2 male. */
  gender: 0 | 1 | 2;
  portrait: string;
  /** 1: without a portrait. */
  default_portrait: 0 | 1;
  /** 1 a matchmaker. */
  role: 0 | 1;
  age: number;
  /** Province, "·", city; so is the home town. */
  location: string;
  hometown: string;
  /** "2026-01-31 18:05:00" */
  register_time: string;
  level_info: { level: number; current_value: number; next_diff: number; total: number; level_label: string };
  vip_info: { vip: Subscription; svip: Subscription };
  noble_info?: { noble?: number; privilege?: number };
  /** 0 online, 1 away, 2 just left. */
  alinestatus: number;
  last_login_time: number;
  /** The other fields of the record, as the app has set them. */
  [key: string]: unknown;
}

interface Subscription {
  status: 0 | 1;
  startline: number;
  deadline: number;
}

const DAY = 86_400_000;
const TAGS = ['温柔体贴', '幽默风趣', '成熟稳重', '活泼开朗', '文艺安静', '居家暖心', '独立自信'];
const INCOMES = ['4000-6000元', '6000-10000元', '6000-10000元', '10000-20000元', '10000-20000元', '20000元以上'];
const PLANS = ['认同闪婚', '一年内', '两年内', '时机成熟就结婚'];
const WISHES = [
  '希望你真诚、爱笑，遇到事情愿意坐下来一起商量。',
  '不求大富大贵，只求三观相合，一日三餐有说有笑。',
  '愿意陪我逛菜市场，也愿意陪我看日出的人。',
  '情绪稳定，孝顺父母，对小动物好。',
  '能聊得来最重要，其他的我们一起努力。',
];

/** The first sentence of a profile, written by the server. */
export function introductionOf({ hometown, location }: { hometown: string; location: string }): string {
  const places = [hometown && `老家${hometown}`, location && `现在在${location}`].filter(Boolean);
  return places.length ? `${places.join('，').replaceAll('·', '')}。` : '';
}

export function makePerson(id: number, row: Row, role: 0 | 1 = 0): Person {
  const [nick = '', sex, years, location = '', hometown = '', profession, size, education, voice] = row;
  const [age, height] = [Number(years), Number(size)];
  const dice = new Dice(id);
  const gender = sex === 'f' ? 1 : 2;
  const tag = dice.pick(TAGS);
  const province = (place: string) => place.split('·')[0];
  return {
    ...newcomer(id, nick, gender),
    portrait: `/sandbox/portrait/${id}.png`,
    default_portrait: 0,
    portrait_check: 1,
    albums: Array.from({ length: dice.int(1, 5) }, (_, i) => `/sandbox/scene/${id}-${i}.png`),
    birth: dateTime(Date.now() - (age * 365.25 + dice.int(1, 360)) * DAY).slice(0, 10),
    age,
    real_age: age,
    role,
    role_level: role && dice.int(1, 5),
    location,
    hometown,
    profession,
    education,
    height,
    weight: Math.round((height - 100) * (gender === 1 ? 0.84 : 0.94)) + dice.int(-3, 5),
    monthly_income: dice.pick(INCOMES),
    marriage_status: age > 33 && dice.chance(0.5) ? dice.pick(['离异', '离异带子女']) : '未婚',
    marriage_plan: dice.pick(PLANS),
    car_status: dice.pick(['已买车', '未买车']),
    house_status: dice.pick(['已买房', '未买房']),
    friend_voice: voice,
    self_introduce: introductionOf({ hometown, location }),
    friend_introduce: dice.pick(WISHES),
    friend_locations: dice.chance(0.5) && !role ? province(location) : '不限', // matchmakers know people everywhere
    friend_hometown: '不限',
    friend_ages: gender === 1 ? `${age}-${age + 8}周岁` : `${Math.max(18, age - 8)}-${age + 2}周岁`,
    friend_heights: gender === 1 ? '170cm以上' : '155-172cm',
    friend_weights: '不限',
    friend_educations: dice.pick(['不限', '大专', '本科']),
    friend_salaries: gender === 1 ? '6000-10000元' : '不限',
    friend_marriage_status: '不限',
    friend_marriage_plan: dice.pick(['不限', ...PLANS]),
    car_require: '都可以',
    house_require: '都可以',
    smoke_require: dice.pick(['不抽烟', '都可以']),
    liquor_require: '都可以',
    personality_tag: TAGS.map((name) => ({ name, checked: name === tag ? 1 : 0 })),
    register_time: dateTime(Date.now() - dice.int(20, 900) * DAY),
    last_login_time: Date.now() - dice.int(0, 40) * 3_600_000,
    alinestatus: dice.pick([0, 0, 0, 2, 1]),
    level_info: levelInfo(role ? dice.int(18, 42) : dice.int(1, 30)),
    vip_info: { vip: subscription(dice.chance(0.3)), svip: subscription(dice.chance(0.12)) },
    noble_info: { noble: dice.chance(0.1) ? 2 ** dice.int(0, 5) : 0, privilege: 0 },
    face_info: { reality: dice.chance(0.8) ? 1 : 0, score: dice.int(80, 99) },
    user_flag: dice.chance(0.7) ? 4 : 0,
    auth_stage: 2,
    is_perfection: 1,
    ...(role && {
      matchmaker_evaluation: { score: `4.${dice.int(5, 9)}`, icon: '', label_list: [], update_time: '' },
      user_flag: 4 + (dice.chance(0.25) ? 1 : 0),
      last_weekly_gift_rank: { send_rank: 0, receive_rank: dice.int(1, 24), receive_list_type: dice.int(0, 2) },
      alinestatus: 0,
    }),
  };
}

const CERTIFIED = 4;

/** Whether the person's name is certified. */
export const isCertified = ({ user_flag }: Person) => !!(Number(user_flag) & CERTIFIED);

export function certify(person: Person) {
  person.auth_stage = 4;
  person.user_flag = Number(person.user_flag) | CERTIFIED;
}

/** A user who has just registered. */
export function newcomer(id: number, nick: string, gender: Person['gender'] = 0): Person {
  return {
    id,
    nick,
    gender,
    portrait: '',
    default_portrait: 1,
    portrait_check: 0,
    albums: [],
    age: 999,
    real_age: 999,
    role: 0,
    location: '',
    hometown: '',
    register_time: dateTime(Date.now()),
    last_login_time: Date.now(),
    alinestatus: 0,
    level_info: levelInfo(1),
    vip_info: { vip: subscription(false), svip: subscription(false) },
    hide_info: {
      hide_broadcast_recharge: 0,
      hide_broadcast_guard: 0,
      hide_broadcast_gift: 0,
      hide_rank: 0,
      hide_lover: 0,
      hide_guard: 0,
      hide_self: 0,
      guard_user: 0,
      hide_invite_pop: 0,
    },
    personality_tag: TAGS.map((name) => ({ name, checked: 0 })),
    user_flag: 2,
    is_perfection: 0,
  };
}

/** `value`: points towards the next level. On the highest none are missing. */
export function levelInfo(level: number, value = Math.floor(level * 80)): Person['level_info'] {
  const next_diff = level < 100 ? Math.max(1, level * 200 + 100 - value) : 0;
  return { level, current_value: value, next_diff, total: level * level * 100 + value, level_label: `LV${level}` };
}

function subscription(active: boolean): Subscription {
  const now = Math.floor(Date.now() / 1000);
  return active
    ? { status: 1, startline: now - 10 * 86_400, deadline: now + 20 * 86_400 }
    : { status: 0, startline: 0, deadline: 0 };
}

/** The server's clock shows the time of Shanghai. */
export function dateTime(time: number): string {
  return new Date(time + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ');
}

/** Whether an age is within a range like "26-35岁". A text without numbers allows any. */
export function isAged(wanted: string, age: number): boolean {
  const [youngest = 0, oldest = 999] = (wanted.match(/\d+/g) ?? []).map(Number);
  return age >= youngest && age <= oldest;
}

/** The milliseconds of a text as `dateTime` writes it. */
export const timeOf = (text: string) => Date.parse(`${text.replace(' ', 'T')}+08:00`);

/** Whether the person has registered in the last three days. */
export const isNewHere = ({ register_time }: Person) => Date.now() - timeOf(register_time) < 3 * DAY;

/** "2026-01-31", today unless told otherwise. */
export const dayOf = (time = Date.now()) => dateTime(time).slice(0, 10);
