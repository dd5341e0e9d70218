import { Dadavav } from '#/model/dadavav';
import type { RewardCenterModel } from '#/model/reward';

/** Is done by broadcasting at a certain time of the day. */
const LIVE_WINDOW = 1004;

/** When a task ends, or has to be done; nothing for one without an end. */
export function timeOf({ taskId, btime, etime }: RewardCenterModel): string {
  if (!etime) return '';
  return taskId === LIVE_WINDOW ? getRewardContionTime(etime, btime) : `活动结束时间:${endOf(etime)}`;
}

/** Both in seconds: 今日20:05-24:30时段开播. */
export function getRewardContionTime(end: number, begin: number): string {
  if (!end) return '';
  const [from, to] = [new Date(begin * 1000), new Date(end * 1000)];
  return `今日${from.getHours()}:${minutesOf(from)}-${to.getHours() || 24}:${minutesOf(to)}时段开播`;
}

const minutesOf = (date: Date) => String(date.getMinutes()).padStart(2, '0');

function endOf(seconds: number): string {
  const end = new Date(seconds * 1000);
  const now = new Date(Dadavav.instance.getServerTimestampInMilliseconds());
  if (end.toDateString() === now.toDateString()) return `今日${end.getHours()}:${end.getMinutes()}:${end.getSeconds()}`;
  return `${end.getFullYear()}年${end.getMonth() + 1}月${end.getDate()}日`;
}
