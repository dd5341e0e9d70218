/*
 * Describes the editor's questions as data: the server key each one fills, its label, and how it
 * is asked. Small builders wrap the shared pickers, and the exported lists group the questions by
 * theme, some with a variant for women. Asking only returns a value; the caller stores it in
 * cardParams under the question's key. isFilled, isAnswered and textOf then read it from there, so
 * a question holds no state.
 */
import type { Json } from '#/base/record';
import { agesToBegin, friendAgesText, OLDEST } from '#/components/answers/ages';
import { chooseOne } from '#/components/answers/answer_sheet';
import { askAges, askBirthday, askHeights, askPlace, askProvince } from '#/components/answers/ask';
import {
  CAR_WISHES,
  CARS,
  HEIGHTS,
  HOUSE_WISHES,
  HOUSES,
  INCOMES,
  LIQUOR_WISHES,
  MARRIAGE_PLANS,
  SMOKE_WISHES,
} from '#/components/answers/options';
import type { UserInfo } from '#/model/user';
import { UNKNOWN_AGE } from '#/model/user_base';
import { birthToAge } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The card as it will be sent, by the server's keys, and a copy of the user's record. */
export interface CardDraft {
  /**
   * Answers are looked up here and nowhere else; a value counts only once it is stored under its
   * question's key.
   */
  cardParams: Json;
  /**
   * Supplies what the pickers need besides the answers: birth date, age, gender and the
   * personality tags on offer.
   */
  userCopy: UserInfo;
}

/** A row of the card's editor. */
export interface CardQuestion {
  /** The server's key for the answer. */
  key: string;
  label: string;
  /**
   * Needed only where the stored value can't be shown as it is, such as a number that wants its
   * unit.
   */
  textOf?(draft: CardDraft): string;
  /** `before`: the profile's answer. */
  ask(draft: CardDraft, before: string): Promise<string | number | undefined>;
  /** Whether the server offers answers to choose from. Without any the question can be left open. */
  hasAnswers?(draft: CardDraft): boolean;
}

/**
 * The chosen text is itself the stored answer, so changing a word here changes what is sent.
 */
const MARRIAGES = ['未婚', '离异', '离异带子女', '丧偶'];

/** An age of 999 is unknown, and so is any number that is 0. */
export const isFilled = ({ cardParams }: CardDraft, key: string): boolean =>
  !!cardParams[key] && !(key === 'age' && cardParams.age === UNKNOWN_AGE);

/** Whether the user can go on. */
export const isAnswered = (draft: CardDraft, { key, hasAnswers }: CardQuestion) =>
  isFilled(draft, key) || hasAnswers?.(draft) === false;

export function textOf(draft: CardDraft, { key, textOf: own }: CardQuestion): string {
  // Keeps an unknown age from being shown as 999周岁 and a missing height as 0cm.
  if (!isFilled(draft, key)) return '';
  return own?.(draft) ?? String(draft.cardParams[key]);
}

/**
 * The label names the row and is also passed to the picker.
 */
const one = (label: string, key: string, texts: readonly string[]): CardQuestion => ({
  key,
  label,
  ask: (_, before) => chooseOne(label, texts, before),
});

/** Starts at the first answer, whatever the profile says. */
const wish = (label: string, key: string, texts: readonly string[]): CardQuestion => ({
  key,
  label,
  ask: () => chooseOne(label, texts),
});

const partnersPlace = (label: string): CardQuestion => ({
  key: 'friend_locations',
  label,
  ask: (_, before) => askProvince('所在城市', before),
});

/**
 * Unlike partnersPlace, this doesn't pass the profile's answer on to the picker.
 */
const partnersHometown = (label: string): CardQuestion => ({
  key: 'friend_hometown',
  label,
  ask: () => askProvince('家乡', ''),
});

const age: CardQuestion = {
  key: 'age',
  label: '年龄',
  textOf: ({ cardParams }) => `${cardParams.age}周岁`,
  // The birthday serves only to work out the age: the number of years is returned, and the date
  // isn't written back to userCopy.
  async ask({ userCopy }) {
    const birth = await askBirthday('年龄', userCopy.birth);
    // Without a date the result is undefined, which leaves the earlier age in place.
    if (!birth) return;
    const years = birthToAge(birth);
    // This only warns; the age is returned and stored all the same.
    if (years >= OLDEST)
      showToastWidget('您填写的年龄较大，请确认是否是您的真实年龄。填写真实年龄，相亲成功率会有很大提升!', {
        duration: 4000,
      });
    return years;
  },
};

const height: CardQuestion = {
  key: 'height',
  label: '身高',
  textOf: ({ cardParams }) => `${cardParams.height}cm`,
  async ask() {
    // Starts at 170cm, whatever the profile says.
    const chosen = await chooseOne('身高', HEIGHTS, '170cm');
    // Reads the leading digits, so 170cm is stored as the number 170, and textOf puts the unit
    // back. If nothing was chosen, the empty result is passed through without parsing.
    return chosen && Number.parseInt(chosen, 10);
  },
};

const hometown: CardQuestion = { key: 'hometown', label: '家乡', ask: (_, before) => askPlace('家乡', before) };

const personality: CardQuestion = {
  key: 'personality_tag',
  label: '性格',
  // Blank tags don't count: an empty list and one with only empty names both let the question stay
  // open.
  hasAnswers: ({ userCopy }) => userCopy.getPersonalityTags.some(Boolean),
  async ask({ userCopy }, before) {
    const tags = userCopy.getPersonalityTags;
    // Returns undefined after the toast, so the caller changes nothing.
    if (!tags.length) return void showToastWidget('暂时没有可选的性格');
    return chooseOne('性格', tags, before);
  },
};

/** Users who are older than 45 or whose age is unknown are offered partners as at 45. */
const wishedAges = ({ cardParams, userCopy: { age: own, gender } }: CardDraft) => ({
  friendAges: String(cardParams.friend_ages ?? ''),
  age: Math.min(own, 45),
  gender,
});

/**
 * The row's text and the picker both go through wishedAges and so agree on the user's age: 999 and
 * 60 become 45, while 30 stays 30. The label changes only the row, not the picker's title.
 */
const friendAges = (label: string): CardQuestion => ({
  key: 'friend_ages',
  label,
  textOf: (draft) => friendAgesText(wishedAges(draft)),
  ask: (draft) => askAges('年龄', agesToBegin(wishedAges(draft))),
});

export const PERSONAL = [age, height, hometown, personality];
/**
 * Leaves out height; if it were listed, nextEnabled would hold women back until they gave one.
 */
export const PERSONAL_OF_WOMEN = [age, hometown, personality];
export const MARRIAGE = [
  one('婚姻状况', 'marriage_status', MARRIAGES),
  one('想何时结婚', 'marriage_plan', MARRIAGE_PLANS),
];
export const ECONOMY = [
  one('月收入', 'monthly_income', INCOMES),
  one('是否购房', 'house_status', HOUSES),
  one('是否购车', 'car_status', CARS),
];
export const PARTNER = [friendAges('年龄'), partnersPlace('所在城市'), partnersHometown('家乡')];
/**
 * Shares its keys with PARTNER, so both variants fill the same fields; only friend_heights is
 * added.
 */
export const PARTNER_OF_WOMEN: CardQuestion[] = [
  friendAges('选择他的年龄区间'),
  { key: 'friend_heights', label: '希望他的身高', ask: (_, before) => askHeights('身高', before) },
  partnersPlace('希望他目前在哪个城市'),
  partnersHometown('希望他的老家来自于哪'),
];
/**
 * The lowest income is asked with the profile's answer as a start, while the two wishes below
 * begin at their first option.
 */
export const PARTNERS_ECONOMY = [
  one('最低收入', 'friend_salaries', INCOMES),
  wish('买房情况', 'house_require', HOUSE_WISHES),
  wish('买车情况', 'car_require', CAR_WISHES),
];
export const PARTNERS_HABITS = [
  wish('抽烟情况', 'smoke_require', SMOKE_WISHES),
  wish('喝酒情况', 'liquor_require', LIQUOR_WISHES),
];
