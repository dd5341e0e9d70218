import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

const INCOMES: Record<string, string | undefined> = {
  '2000元以下': '2千',
  '2000-4000元': '4千',
  '4000-6000元': '6千',
  '6000-10000元': '1万',
  '10000-20000元': '2万',
  '20000元以上': '2万以上',
};

/** What an author offers a partner: a house, a car, the income, the job or the education. */
export function getMakeFriendTagStr(user: UserInfo): string {
  if (user.gender === Gender.male) {
    if (user.houseStatus === '已买房') return '有房';
    if (user.carStatus === '已买车') return '有车';
    if (user.monthlyIncome) return INCOMES[user.monthlyIncome] ?? '';
  }
  const isToldJob = user.profession && !user.profession.includes('好像忘记写职业');
  return (isToldJob ? user.profession : user.education).trim();
}
