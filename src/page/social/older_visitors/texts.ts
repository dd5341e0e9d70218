import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { ageText, getKnownAge, getProvince } from '#/utils/user_texts';

const INCOMES: Record<string, string> = {
  '2000元以下': '2千以下',
  '2000-4000元': '2千-4千',
  '4000-6000元': '4千-6千',
  '6000-10000元': '6千-1万',
  '10000-20000元': '1万-2万',
  '20000元以上': '2万以上',
};

/** "30岁 | 上海 | 6千-1万 | 有车有房", or for women "26岁 | 北京 | 165cm". */
export function basicInfoOf(user: UserInfo): string {
  const { gender, location, height, monthlyIncome, carStatus, houseStatus } = user;
  const owned = (carStatus === '已买车' ? '有车' : '') + (houseStatus === '已买房' ? '有房' : '');
  const more =
    gender === Gender.female
      ? [height > 0 && `${height}cm`, user.getCheckPersonalityTag]
      : [INCOMES[monthlyIncome], owned];
  return [ageText(getKnownAge(user)), location && getProvince(location), ...more].filter(Boolean).join(' | ');
}

/** What partner the visitor looks for. */
export function conditionOf({ friendVoice, friendAges }: UserInfo): string {
  return friendVoice || `我想找一位${friendAges ? `${friendAges}的` : '有缘的'}异性`;
}

/** 12345 is 1.2w. */
export const totalText = (total: number) =>
  total > 10_000 ? `${(Math.trunc(total / 1000) / 10).toFixed(1)}w` : String(total);
