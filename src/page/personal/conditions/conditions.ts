import { chooseOne, chooseTwo } from '#/components/answers/answer_sheet';
import { askProvince, OLDEST, YOUNGEST } from '#/components/answers/ask';
import { EDUCATIONS, INCOMES, MARRIAGE_PLANS, range, WEIGHTS } from '#/components/answers/options';
import { ANY, friendAgesOf, rangeText, rowsOf } from '#/components/answers/ranges';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

/** What the user asks of a partner, and how he is asked for it. */
export interface Condition {
  title: string;
  /** Of the server; nothing else is known under it. */
  key: string;
  placeholder?: string;
  valueOf(user: UserInfo): string;
  ask(user: UserInfo): Promise<string | undefined>;
  /** Only women are asked. */
  ofWomen?: boolean;
  /** To have looked at it counts as a change. */
  isPlace?: boolean;
}

type Ask = Condition['ask'];
type Field = 'friendLocations' | 'friendHometown' | 'friendHeights' | 'friendWeights' | 'friendEducations';
type MoreFields = 'friendSalaries' | 'friendMarriageStatus' | 'friendMarriagePlan';
type OfWomen = 'houseRequire' | 'carRequire' | 'smokeRequire' | 'liquorRequire';

const condition = (title: string, key: string, field: Field | MoreFields | OfWomen, ask: Ask): Condition => ({
  title,
  key,
  valueOf: (user) => user[field],
  ask,
});

const place = (title: string, key: string, field: 'friendLocations' | 'friendHometown'): Condition => ({
  ...condition(title, key, field, (user) => askProvince(title, user[field])),
  isPlace: true,
});

const one = (title: string, key: string, field: Field | MoreFields, texts: readonly string[]) =>
  condition(title, key, field, (user) => chooseOne(title, [ANY, ...texts], user[field]));

const ofWomen = (title: string, key: string, field: OfWomen, texts: readonly string[]): Condition => ({
  ...condition(title, key, field, () => chooseOne(title, texts)),
  placeholder: '点击填写',
  ofWomen: true,
});

const AGES = range(YOUNGEST, OLDEST, '岁');

const ages: Condition = {
  title: '年龄',
  key: 'friend_ages',
  valueOf(user) {
    const [least, most] = friendAgesOf(user);
    if (!user.friendAges) return '';
    return least === most ? `${least}周岁` : `${least}-${most}周岁`;
  },
  async ask(user) {
    const before = friendAgesOf(user).map((age) => `${age}岁`);
    const chosen = (await chooseTwo('年龄', AGES, before))?.map((age) => Number.parseInt(age, 10));
    return chosen && `${Math.min(...chosen)}-${Math.max(...chosen)}周岁`;
  },
};

const heights = condition('身高', 'friend_heights', 'friendHeights', async ({ friendHeights }) => {
  const texts = [ANY, ...range(140, 209, 'cm')];
  const chosen = await chooseTwo('身高', texts, rowsOf(friendHeights, 'cm', ANY));
  return chosen && rangeText(chosen, 'cm');
});

const weights = condition('体重', 'friend_weights', 'friendWeights', async ({ friendWeights, gender }) => {
  const likely = gender === Gender.male ? '50kg' : '60kg';
  const chosen = await chooseTwo('体重', [ANY, ...WEIGHTS], rowsOf(friendWeights, 'kg', likely));
  return chosen && rangeText(chosen, 'kg');
});

export const CONDITIONS: readonly Condition[] = [
  place('所在城市', 'friend_locations', 'friendLocations'),
  place('家乡', 'friend_hometown', 'friendHometown'),
  ages,
  heights,
  weights,
  one('学历', 'friend_educations', 'friendEducations', EDUCATIONS),
  one('收入', 'friend_salaries', 'friendSalaries', INCOMES),
  one('婚姻状况', 'friend_marriage_status', 'friendMarriageStatus', ['未婚', '离异', '离异带子女']),
  one('想何时结婚', 'friend_marriage_plan', 'friendMarriagePlan', MARRIAGE_PLANS),
  ofWomen('买房情况', 'house_require', 'houseRequire', ['必须买房', '可以没房', '都可以']),
  ofWomen('买车情况', 'car_require', 'carRequire', ['必须买车', '可以没车', '都可以']),
  ofWomen('抽烟情况', 'smoke_require', 'smokeRequire', ['不抽烟', '都可以']),
  ofWomen('喝酒情况', 'liquor_require', 'liquorRequire', ['不喝酒', '都可以']),
];
