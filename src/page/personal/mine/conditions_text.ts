import { agesSoughtBy, agesText } from '#/components/answers/ages';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { VOICE_REFUSED } from '#/model/user_details';
import { getProvince } from '#/utils/user_texts';

/** The conditions for a partner in short: "26-35岁 | 浙江". */
export function conditionsOf(me: UserInfo): string {
  const { friendAges, friendLocations } = me;
  const ages = friendAges?.includes('周岁') && `${agesText(agesSoughtBy(me))}岁`;
  const place = friendLocations && (friendLocations === '不限' ? '不限' : getProvince(friendLocations));
  return [ages, place].filter(Boolean).join(' | ') || '快去填写征友条件吧';
}

/** Women are asked for more conditions. */
export function areConditionsComplete(me: UserInfo): boolean {
  const { friendLocations, friendHometown, friendAges, friendHeights, friendWeights, friendEducations } = me;
  const { friendSalaries, friendMarriageStatus, friendMarriagePlan, gender, voiceInfo } = me;
  const { houseRequire, smokeRequire, liquorRequire, carRequire } = me;
  const wishes = [friendLocations, friendHometown, friendAges, friendHeights, friendWeights, friendEducations];
  const more = [friendSalaries, friendMarriageStatus, friendMarriagePlan];
  const habits = gender === Gender.female ? [houseRequire, smokeRequire, liquorRequire, carRequire] : [];
  const isVoiceFine = !!voiceInfo && voiceInfo.voiceAuditStatus !== VOICE_REFUSED;
  return isVoiceFine && [...wishes, ...more, ...habits].every(Boolean);
}
