import type { Json } from '#/base/record';
import { OLDEST } from '#/components/answers/ages';
import { chooseOne } from '#/components/answers/answer_sheet';
import { askBirthday, askJob, askPlace } from '#/components/answers/ask';
import { CARS, EDUCATIONS, HEIGHTS, HOUSES, INCOMES, MARRIAGE_PLANS, WEIGHTS } from '#/components/answers/options';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { UNKNOWN_AGE } from '#/model/user_base';
import { birthToAge } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';

/** A row of the profile editor, and the question that a tap on it asks. */
export interface Question {
  /** Of the answer, as the server knows it. */
  key: string;
  title: string;
  valueOf(user: UserInfo): string;
  /** The answer by the server's keys. */
  ask(user: UserInfo): Promise<Json | undefined>;
}

const MARRIAGES = ['未婚', '离异', '离异带子女', '保密'];

/** Fields of the user's record that hold a text. */
export type TextField = {
  [K in keyof UserInfo]: UserInfo[K] extends string ? K : never;
}[keyof UserInfo];

/** The answer is one of the texts, as it is shown. `key`: the server's name for the field. */
const oneOf = (title: string, field: TextField, key: string, texts: readonly string[]): Question => ({
  key,
  title,
  valueOf: (user) => user[field],
  ask: async (user) => keyed(key, await chooseOne(title, texts, user[field])),
});

const place = (title: string, field: TextField): Question => ({
  key: field,
  title,
  valueOf: (user) => user[field],
  ask: async (user) => keyed(field, await askPlace(title, user[field])),
});

const keyed = (key: string, answer: string | number | undefined) =>
  answer === undefined ? undefined : { [key]: answer };
const numberIn = (text: string | undefined) => (text ? Number.parseInt(text, 10) : undefined);

const age: Question = {
  key: 'birth',
  title: '年龄',
  valueOf: (user) => (user.age && user.age !== UNKNOWN_AGE ? `${user.age}周岁` : ''),
  async ask(user) {
    const birth = await askBirthday('年龄', user.birth);
    if (birth && birthToAge(birth) >= OLDEST)
      showToastWidget('您填写的年龄较大，请确认是否是您的真实年龄。填写真实年龄，相亲成功率会有很大提升!', {
        duration: 4000,
      });
    return keyed('birth', birth);
  },
};

const job: Question = {
  key: 'profession',
  title: '行业',
  valueOf: ({ profession }) => profession,
  ask: async ({ profession }) => keyed('profession', await askJob('行业', profession)),
};

const weight: Question = {
  key: 'weight',
  title: '体重',
  valueOf: (user) => (user.weight ? `${user.weight}kg` : ''),
  async ask(user) {
    // Where the wheel begins. These numbers are meant so, though they look exchanged.
    const likely = user.gender === Gender.male ? 50 : 60;
    return keyed('weight', numberIn(await chooseOne('体重', WEIGHTS, `${user.weight || likely}kg`)));
  },
};

const height: Question = {
  key: 'height',
  title: '身高',
  valueOf: (user) => (user.height ? `${user.height}cm` : ''),
  ask: async (user) => keyed('height', numberIn(await chooseOne('身高', HEIGHTS, `${user.height}cm`))),
};

const tag: Question = {
  key: 'personality_tag',
  title: '标签',
  valueOf: (user) => user.getCheckPersonalityTag,
  async ask(user) {
    const tags = user.getPersonalityTags;
    if (!tags.length) return void showToastWidget('暂时没有可选的标签');
    return keyed('personality_tag', await chooseOne('标签', tags, user.getCheckPersonalityTag));
  },
};

/** Asked only while the server knows no place of the user. */
export const LOCATION = place('现居', 'location');

export const BASICS: readonly Question[] = [
  age,
  LOCATION,
  place('家乡', 'hometown'),
  oneOf('月收入', 'monthlyIncome', 'monthly_income', INCOMES),
  oneOf('学历', 'education', 'education', EDUCATIONS),
  job,
  oneOf('想何时结婚', 'marriagePlan', 'marriage_plan', MARRIAGE_PLANS),
];

export const DETAILS: readonly Question[] = [
  weight,
  height,
  oneOf('婚姻状况', 'marriageStatus', 'marriage_status', MARRIAGES),
  oneOf('是否购车', 'carStatus', 'car_status', CARS),
  oneOf('是否购房', 'houseStatus', 'house_status', HOUSES),
  tag,
];
