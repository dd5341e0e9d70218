/*
 * Lays down which steps the card editor goes through, and in which order, for each gender. Steps
 * are plain data built once when the module loads, and both lists share the same objects for
 * marital status, the two free texts and the photos, so a change to one of those shows in both.
 */
import { Gender } from '#/model/gender';
import {
  type CardQuestion,
  ECONOMY,
  MARRIAGE,
  PARTNER,
  PARTNER_OF_WOMEN,
  PARTNERS_ECONOMY,
  PARTNERS_HABITS,
  PERSONAL,
  PERSONAL_OF_WOMEN,
} from './questions';

/** A step of the card's editor: questions, a free text, or the photos. */
export type CardStep = { title: string; subtitle: string } & (
  | { questions: readonly CardQuestion[] }
  | { field: CardText; hint: string; warning?: string }
  | { photos: true }
);

/** By the server's keys. */
export type CardText = 'introduce_oneself' | 'friend_require';

/**
 * For questions about the user; `wish` differs in its title, which speaks of the partner.
 */
const about = (subtitle: string, questions: readonly CardQuestion[]): CardStep => ({
  title: '完善您的征婚信息',
  subtitle,
  questions,
});
const wish = (subtitle: string, questions: readonly CardQuestion[]): CardStep => ({
  title: '完善您的择偶要求',
  subtitle,
  questions,
});

const marriage = about('选择你的婚姻状况', MARRIAGE);
const introduction: CardStep = {
  title: '完善您的征婚信息',
  subtitle: '来点自我介绍吧',
  field: 'introduce_oneself',
  hint: '我的兴趣爱好是…',
  warning: '(请不要输入手机号、微信号等个人信息)',
};
const words: CardStep = {
  title: '完善您的择偶要求',
  subtitle: '对未来的那个TA说点啥吧',
  field: 'friend_require',
  hint: '对那个TA说点什么吧？',
};
const photos: CardStep = { title: '完善您的照片信息', subtitle: '请上传你的生活照', photos: true };

/**
 * Seven steps, with the user's own income among them.
 */
const STEPS: readonly CardStep[] = [
  about('选择你的个人信息', PERSONAL),
  marriage,
  about('请选择您的收入', ECONOMY),
  introduction,
  wish('你对另一半的要求', PARTNER),
  words,
  photos,
];
/**
 * Eight steps: the user's own income is not asked, but the partner's economy and habits get a step
 * each.
 */
const STEPS_OF_WOMEN: readonly CardStep[] = [
  about('选择你的个人信息', PERSONAL_OF_WOMEN),
  marriage,
  introduction,
  wish('你对另一半的要求', PARTNER_OF_WOMEN),
  wish('你对另一半的经济要求', PARTNERS_ECONOMY),
  wish('你对另一半的生活习惯要求', PARTNERS_HABITS),
  words,
  photos,
];

/**
 * An unknown gender gets `STEPS`, too. The same array comes back on each call, so it can be
 * compared by reference.
 */
export const stepsOf = (gender?: Gender) => (gender === Gender.female ? STEPS_OF_WOMEN : STEPS);
