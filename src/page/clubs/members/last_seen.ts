import { Dadavav } from '#/model/dadavav';
import type { CornerUser } from '#/model/user_base';

const MINUTE = 60_000;
const AGES = [
  [1440 * MINUTE, '天前'],
  [60 * MINUTE, '小时前'],
  [0, '分钟前'],
] as const;

/** When a member was last online, in words. */
export function lastSeenOf({ alinestatus, lastLoginTime }: Pick<CornerUser, 'alinestatus' | 'lastLoginTime'>): string {
  if (alinestatus === 0) return '在线';
  if (!lastLoginTime) return '离线';
  const age = Math.max(0, Dadavav.instance.getServerTimestampInMilliseconds() - lastLoginTime);
  const [unit, words] = AGES.find(([least]) => age >= least) ?? AGES[2];
  return `${Math.max(1, Math.trunc(age / (unit || MINUTE)))}${words}`;
}
