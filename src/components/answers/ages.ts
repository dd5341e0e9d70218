import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { UNKNOWN_AGE } from '#/model/user_base';

// Ages of users, and the ages that they look for in a partner.

export const YOUNGEST = 18;
export const OLDEST = 75;

/** Both ends count. */
export interface AgeRange {
  min: number;
  max: number;
}

const ALL: AgeRange = { min: YOUNGEST, max: OLDEST };

const allowed = (age: number) => Math.max(YOUNGEST, Math.min(age, OLDEST));
const within = (one: number, other: number): AgeRange => ({
  min: allowed(Math.min(one, other)),
  max: allowed(Math.max(one, other)),
});

/** Of a condition that was chosen before: "26 - 35 岁", "26-35周岁" or "30岁". */
export function agesOf(condition: string): AgeRange {
  const [min, max = min] = condition.match(/\d+/g)?.map(Number) ?? [];
  return min === undefined || max === undefined ? ALL : within(min, max);
}

/** "26-35", or one age alone. */
export const agesText = ({ min, max }: AgeRange, dash = '-') => (min === max ? String(min) : `${min}${dash}${max}`);

/** The range that is proposed for a user's own age: to women an older one. */
export function agesBeside(age: number, gender?: Gender): AgeRange {
  const [younger, older] = gender === Gender.female ? [3, 7] : [7, 3];
  return within(age - younger, age + older);
}

type Seeker = Pick<UserInfo, 'friendAges' | 'age' | 'gender'>;

const isRange = (friendAges: string) => /^\d+-\d+周岁/.test(friendAges);

/** The partner ages of a user: as stored, "26-35周岁", or as proposed for the user's own age. */
export function agesSoughtBy({ friendAges, age, gender }: Seeker): AgeRange {
  if (friendAges) return isRange(friendAges) ? agesOf(friendAges) : ALL;
  return age <= 0 || age === UNKNOWN_AGE ? { min: 26, max: 35 } : agesBeside(age, gender);
}

/** The range at which the wheels begin: the one sought. To users above 45 that of a user of 45 is proposed. */
export function agesToBegin({ friendAges, age, gender }: Seeker): AgeRange {
  if (friendAges && !isRange(friendAges)) return { min: YOUNGEST, max: 46 };
  return agesSoughtBy({ friendAges, gender, age: age === UNKNOWN_AGE ? age : Math.min(age, 45) });
}

/** "26-35周岁", or one age alone. Empty if no range is stored. */
export const friendAgesText = (user: Seeker) => (user.friendAges ? `${agesText(agesToBegin(user))}周岁` : '');
