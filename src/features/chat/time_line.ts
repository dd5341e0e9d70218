import { Dadavav } from '#/model/dadavav';

/** Milliseconds between two messages after which the second one has its time above it. */
export const LULL = 300_000;
const DAY = 86_400_000;

/** The time above a message: 下午2:05, 昨天 上午9:30, 3月5日 下午2:05. */
export function getReadableTimestampText(time: number): string {
  const [now, sent] = [new Date(Dadavav.instance.getServerTimestampInMilliseconds()), new Date(time)];
  const clock = clockOf(sent);
  const days = Math.trunc((now.getTime() - time) / DAY);
  const isSameDay = now.getDate() === sent.getDate();
  const isNextDay = now.getDate() === sent.getDate() + 1 && now.getMonth() === sent.getMonth();
  if (days === 0) return isSameDay ? clock : `昨天 ${clock}`;
  if (days === 1 && isNextDay) return `昨天 ${clock}`;
  return `${sent.getMonth() + 1}月${sent.getDate()}日 ${clock}`;
}

function clockOf(time: Date): string {
  const hour = time.getHours();
  const minute = String(time.getMinutes()).padStart(2, '0');
  return `${hour > 12 ? '下午' : '上午'}${hour % 12 || 12}:${minute}`;
}
