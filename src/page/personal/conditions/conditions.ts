import { agesToBegin, friendAgesText } from '#/components/answers/ages';
import { chooseOne, chooseTwo } from '#/components/answers/answer_sheet';
import { askAges, askHeights, askProvince } from '#/components/answers/ask';
import {
  CAR_WISHES,
  EDUCATIONS,
  HOUSE_WISHES,
  INCOMES,
  LIQUOR_WISHES,
  MARRIAGE_PLANS,
  SMOKE_WISHES,
  WEIGHTS,
} from '#/components/answers/options';
import { ANY, rangeText, rowsOf } from '#/components/answers/ranges';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import type { TextField } from '../edit/questions';

/** A condition for a partner, and the question for it. */
export interface Condition {
  title: string;
  /** The server's. */
  key: string;
  placeholder?: string;
  valueOf(user: UserInfo): string;
  ask(user: UserInfo): Promise<string | undefined>;
  /** Only women are asked. */
  ofWomen?: boolean;
  /** Its question counts as a change even if it is closed without an answer. */
  alwaysChanges?: boolean;
}

const condition = (title: string, key: string, field: TextField, ask: Condition['ask']): Condition => ({
  title,
  key,
  valueOf: (user) => user[field],
  ask,
});

const place = (title: string, key: string, field: TextField): Condition => ({
  ...condition(title, key, field, (user) => askProvince(title, user[field])),
  alwaysChanges: true,
});

const one = (title: string, key: string, field: TextField, texts: readonly string[]) =>
  condition(title, key, field, (user) => chooseOne(title, [ANY, ...texts], user[field]));

const ofWomen = (title: string, key: string, field: TextField, texts: readonly string[]): Condition => ({
  ...condition(title, key, field, () => chooseOne(title, texts)),
  placeholder: '点击填写',
  ofWomen: true,
});

const ages: Condition = {
  title: '年龄',
  key: 'friend_ages',
  valueOf: friendAgesText,
  ask: (user) => askAges('年龄', agesToBegin(user)),
};

const heights = condition('身高', 'friend_heights', 'friendHeights', (user) => askHeights('身高', user.friendHeights));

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
  ofWomen('买房情况', 'house_require', 'houseRequire', HOUSE_WISHES),
  ofWomen('买车情况', 'car_require', 'carRequire', CAR_WISHES),
  ofWomen('抽烟情况', 'smoke_require', 'smokeRequire', SMOKE_WISHES),
  ofWomen('喝酒情况', 'liquor_require', 'liquorRequire', LIQUOR_WISHES),
];
