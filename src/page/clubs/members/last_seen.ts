import { Dadavav } from '#/model/dadavav';
import type { CornerUser } from '#/model/user_base';

const MINUTE = 60_000;
const UNITS = [
  [1440 * MINUTE, '天前'],
  [60 * MINUTE, '小时前'],
  [MINUTE, '分钟前'],
] as const;

/** When a member was last online, in words. */
export function lastSeenOf({ alinestatus, lastLoginTime }: Pick<CornerUser, 'alinestatus' | 'lastLoginTime'>): string {
  if (alinestatus === 0) return '在线';
  if (!lastLoginTime) return '离线';
  const age = Dadavav.instance.getServerTimestampInMilliseconds() - lastLoginTime;
  const [unit, words] = UNITS.find(([length]) => age >= length) ?? UNITS[2];
  return `${Math.max(1, Math.trunc(age / unit))}${words}`;
}
