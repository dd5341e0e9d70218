import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

// Ranges as the server keeps them: 不限, 170cm, 160-180cm, 170cm以上, 160cm以下.

export const ANY = '不限';

/** Of two chosen rows, in whichever order. */
export function rangeText([one, other]: readonly [string, string], unit: string): string {
  if (one === other) return one;
  if (other === ANY) return `${one}以上`;
  if (one === ANY) return `${other}以下`;
  const [least, most] = [one, other].map((text) => Number.parseInt(text, 10)).sort((a, b) => a - b);
  return `${least}-${most}${unit}`;
}

/** The rows at which the wheels begin: `otherwise` where the text tells no two ends. */
export function rowsOf(text: string, unit: string, otherwise: string): [string, string] {
  if (text === ANY) return [ANY, ANY];
  if (text.includes('以下')) return [ANY, text.split('以下')[0] || ANY];
  if (text.includes('以上')) return [text.split('以上')[0] || ANY, ANY];
  const [least, most] = text.split('-');
  return most === undefined ? [otherwise, otherwise] : [`${least}${unit}`, most];
}

const UNKNOWN_AGE = 999;

/** The ages of partners that the user has chosen, or is proposed. */
export function friendAgesOf({
  friendAges,
  age,
  gender,
}: Pick<UserInfo, 'friendAges' | 'age' | 'gender'>): [least: number, most: number] {
  const [, least, most] = /^(\d+)-(\d+)周岁/.exec(friendAges) ?? [];
  if (least && most) return [Number(least), Number(most)];
  if (friendAges) return [18, 46];
  if (age < 0 || age === UNKNOWN_AGE) return [26, 35];
  const own = Math.min(age, 45);
  const [younger, older] = gender === Gender.female ? [3, 7] : [7, 3];
  return [Math.max(18, own - younger), own + older];
}

/** "26-35周岁", or one age alone. Empty where he hasn't told. */
export function friendAgesText(user: Parameters<typeof friendAgesOf>[0]): string {
  const [least, most] = friendAgesOf(user);
  if (!user.friendAges) return '';
  return least === most ? `${least}周岁` : `${least}-${most}周岁`;
}
