import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

/** Both ends count. */
export interface AgeRange {
  min: number;
  max: number;
}

export const YOUNGEST = 18;
export const OLDEST = 75;
const ALL: AgeRange = { min: YOUNGEST, max: OLDEST };
const UNSET = 999;

const allowed = (age: number) => Math.max(YOUNGEST, Math.min(age, OLDEST));
const within = (one: number, other: number): AgeRange => ({
  min: allowed(Math.min(one, other)),
  max: allowed(Math.max(one, other)),
});

/** Of a condition that was chosen before: "26 - 35 岁", "26-35岁" or "30岁". */
export function agesOf(condition: string): AgeRange {
  const [min, max = min] = condition.match(/\d+/g)?.map(Number) ?? [];
  return min === undefined || max === undefined ? ALL : within(min, max);
}

/** The ages that a user looks for: those that he told, "26-35周岁", or those that go with his own. */
export function agesSoughtBy({ friendAges, age, gender }: Pick<UserInfo, 'friendAges' | 'age' | 'gender'>): AgeRange {
  if (friendAges) return /-.*周岁/.test(friendAges) ? agesOf(friendAges) : ALL;
  if (age == null || age < 0 || age === UNSET) return { min: 26, max: 35 };
  return gender === Gender.female ? within(age - 3, age + 7) : within(age - 7, age + 3);
}

/** "26-35", or one age alone. */
export const agesText = ({ min, max }: AgeRange, dash = '-') => (min === max ? String(min) : `${min}${dash}${max}`);
