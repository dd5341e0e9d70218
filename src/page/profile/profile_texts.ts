import { isMe } from '#/model/dadavav';
import { NO_PROFESSION } from '#/model/profile';
import type { UserInfo } from '#/model/user';
import { getAge, heOrShe } from '#/utils/user_texts';

/** The word for the person in the titles of the page. */
export const whoOf = (user: UserInfo) => (isMe(user.id) ? '我' : heOrShe(user));

/** 浙江·杭州 becomes 浙江 杭州, and 北京·北京 is 北京. */
function placeText(location: string): string {
  const [province = '', city] = location.split('·');
  return province.trim() === city?.trim() ? province : location.replaceAll('·', ' ');
}

export const briefOf = ({ age, location, height, education }: UserInfo) =>
  [getAge(age), placeText(location), height && `${height}cm`, education].filter(Boolean).join(' | ');

export const professionOf = ({ profession }: UserInfo) => (profession === NO_PROFESSION ? '' : profession.trim());

/** The income, followed by car and house: "6000-10000元、已买车已买房". Empty without an income. */
export function incomeOf({ monthlyIncome, carStatus, houseStatus }: UserInfo): string {
  const owned = [carStatus, houseStatus].filter((status) => status === '已买车' || status === '已买房').join('');
  return monthlyIncome && [monthlyIncome, owned].filter(Boolean).join('、');
}

/** Both texts in one. The first ends with a full stop, unless it ends a sentence by itself. */
export function introductionOf({ selfIntroduce, friendVoice }: UserInfo): string {
  const isUnfinished = selfIntroduce && !/[。！？!?~～….]$/.test(selfIntroduce);
  return `${selfIntroduce}${isUnfinished ? '。' : ''}${friendVoice}`;
}

/** The indexes of the up to three thumbnails that are shown while photo `at` of `count` is open. */
export function stripOf(count: number, at: number): number[] {
  const first = at < 3 ? 0 : at < 5 ? Math.min(at - 1, count - 3) : at - 2;
  return Array.from({ length: Math.min(3, count) }, (_, i) => first + i);
}
