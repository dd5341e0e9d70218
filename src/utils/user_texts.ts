import { colors } from '#/base/theme';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { WeeklyGiftRank } from '#/model/gift_rank';
import type { UserInfo } from '#/model/user';
import { UNKNOWN_AGE, type UserBase } from '#/model/user_base';
import { birthToAge } from '#/utils/time_util';

/** What users tell of themselves, as it is shown. Places are written 浙江·杭州. */

const isSecret = (age?: number | null) => !age || age < 0 || age === UNKNOWN_AGE;

export const getAge = (age?: number | null) => (isSecret(age) ? '保密' : `${age}岁`);
export const getAgeWithoutUnit = (age?: number | null) => (isSecret(age) ? '保密' : String(age));

/** "25岁"; empty if the age is secret. */
export const ageText = (age?: number) => (isSecret(age) ? '' : `${age}岁`);

/** By the birthday if only that is known. */
export function getKnownAge({ age, birth }: UserInfo): number | undefined {
  if (!isSecret(age)) return age;
  return /^\d+-\d+-\d+$/.test(birth ?? '') ? birthToAge(birth ?? '') : undefined;
}

const NOWHERE = '火星';
const LONG_NAMES = ['黑龙江', '内蒙古'];

/** The province in short: 浙江, 黑龙江. */
export function getProvince(place?: string | null): string {
  if (!place || place.length < 2) return NOWHERE;
  return LONG_NAMES.find((name) => place.includes(name)) ?? place.slice(0, 2);
}

/** The province as it is written. */
export const getProvinceWithUnit = (place?: string | null) => (place || NOWHERE).split('·', 1).join();

/** Cities that are provinces, too. */
export const CITIES_OF_THEIR_OWN = ['北京', '天津', '上海', '重庆'];

/** The city, also where that is a province. */
export function getCity(place?: string | null): string {
  if (!place || place.length < 2) return '';
  const [province = '', city] = place.split('·');
  return city === undefined || CITIES_OF_THEIR_OWN.some((name) => place.includes(name)) ? province : city;
}

/** The city, or else the province: 朝阳 of 北京·朝阳, but 北京 of 北京·北京市. */
export function getCityOrProvince(place = ''): string {
  const [, city] = place.split('·');
  const isCity = city !== undefined && !CITIES_OF_THEIR_OWN.some((name) => city.includes(name));
  return isCity ? city : getProvince(place);
}

/** The province; the city if the current user looks for people in a certain place. */
export function getPlaceInView(place = ''): string {
  const { friendLocations: wanted } = Dadavav.instance.currentLogonUser ?? {};
  return !wanted || wanted === '不限' ? getProvince(place) : (place.split('·')[1] ?? place);
}

/** "26岁 | 浙江", with the place as in `getPlaceInView`. */
export const getUserBasicInfoText = ({ age, location }: { age?: number; location?: string }) =>
  [ageText(age), location && getPlaceInView(location)].filter(Boolean).join(' | ');

/** As it follows other words: " | 浙江 | 老乡". */
export const getProvinceAndTownsman = ({ location, isHome }: UserInfo) =>
  ` | ${getProvince(location)}${isHome === 1 ? ' | 老乡' : ''}`;

/** "28 | 浙江 | 老乡" */
export const ageAndHome = (user: UserInfo) => getAgeWithoutUnit(user.age) + getProvinceAndTownsman(user);

/** "25岁｜上海｜170cm" */
export function userInfoTitle({ age, location, height = 0 }: Pick<UserInfo, 'age' | 'location'> & { height?: number }) {
  const parts = [ageText(age), location.split('·')[0], height > 0 && `${height}cm`];
  return parts.filter(Boolean).join('｜');
}

/** "男 | 25岁 | 上海 | 170cm", as far as known. */
export function basicFacts({
  gender,
  age,
  location,
  height,
}: Pick<UserBase, 'gender' | 'age' | 'location' | 'height'>) {
  const sex = { [Gender.male]: '男', [Gender.female]: '女', [Gender.unknown]: '' }[gender ?? Gender.unknown];
  const facts = [sex, ageText(age), location && getProvince(location)];
  return [...facts, height > 0 && `${height}cm`].filter(Boolean).join(' | ');
}

/** The place of a host on a week's list of receivers, for the first ten. */
export function getCharmHostTagLabel(user: UserInfo, rank?: WeeklyGiftRank): string {
  const place = rank?.receiveRank ?? 0;
  if (place <= 0 || place > 10) return '';
  const list = ['潜力', '新星'][rank?.receiveListType ?? -1] ?? '魅力';
  if (place <= 3) return `${list}榜NO.${place}`;
  return list + (user.gender === Gender.male ? '月老' : '红娘');
}

export const getNameColor = ({ vipInfo }: Partial<UserInfo>) =>
  vipInfo?.vip?.status === 1 || vipInfo?.svip?.status === 1 ? colors.accent : colors.ink;

/** `unknown`: where the gender isn't known. */
export const heOrShe = (user?: { gender?: Gender }, unknown: '他' | '她' = '他') =>
  user?.gender ? (user.gender === Gender.female ? '她' : '他') : unknown;

/** Introduces a guest to the others in a room. */
export function getGuestWelcomeText(guest: UserInfo): string {
  const { gender, nick, age, location, hometown, friendAges, friendLocations } = guest;
  const wishes = [friendAges, friendLocations && `在${friendLocations}`].filter(Boolean).join('，');
  return [
    `这位${gender === Gender.male ? '男' : '女'}嘉宾${nick}，`,
    !isSecret(age) && `今年${age}岁，`,
    location && `现在在${location}，`,
    hometown && `老家是${hometown}的，`,
    `想找一个${wishes || '有缘'}的异性，有兴趣的嘉宾可以找TA聊一下。`,
  ]
    .filter(Boolean)
    .join('');
}
