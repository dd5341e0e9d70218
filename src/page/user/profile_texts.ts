import { isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { getAge } from '#/utils/user_texts';

/** How the server writes that somebody has told no profession. */
const NO_PROFESSION = 'Ta好像忘记写职业了';

const WHO = { [Gender.female]: '她', [Gender.male]: '他', [Gender.unknown]: 'TA' };

/** How his page speaks of him, also before the server has told who he is. */
export const whoOf = ({ id, gender }: UserInfo) => (isMe(id) ? '我' : WHO[gender ?? Gender.unknown]);

/** 浙江·杭州 becomes 浙江 杭州, and 北京·北京 is 北京. */
export function placeOf(location: string): string {
  const [province = '', city] = location.split('·');
  return province.trim() === city?.trim() ? province : location.replaceAll('·', ' ');
}

export const briefOf = ({ age, location, height, education }: UserInfo) =>
  [getAge(age), placeOf(location), height && `${height}cm`, education].filter(Boolean).join(' | ');

export const professionOf = ({ profession }: UserInfo) => (profession === NO_PROFESSION ? '' : profession.trim());

/** With what he owns; nothing where he doesn't tell his income. */
export function incomeOf({ monthlyIncome, carStatus, houseStatus }: UserInfo): string {
  const owned = [carStatus, houseStatus].filter((status) => status === '已买车' || status === '已买房').join('');
  return monthlyIncome && [monthlyIncome, owned].filter(Boolean).join('、');
}

/** What he says of himself, in one text; some say the same twice. */
export function introductionOf({ selfIntroduce, friendVoice }: UserInfo): string {
  if (!selfIntroduce || selfIntroduce.includes(friendVoice)) return selfIntroduce || friendVoice;
  return `${selfIntroduce}${/[。！？!?~～….]$/.test(selfIntroduce) ? '' : '。'}${friendVoice}`;
}

/** The places of up to three photos in the strip below the one with this place: its neighbours stay in sight. */
export function stripOf(count: number, at: number): number[] {
  const first = at < 3 ? 0 : at < 5 ? Math.min(at - 1, count - 3) : at - 2;
  return Array.from({ length: Math.min(3, count) }, (_, i) => first + i);
}
