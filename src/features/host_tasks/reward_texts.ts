import type { RewardCenterModel, RewardSkyDownModel } from '#/model/reward';
import { isToday } from '#/utils/time_util';

/** The id of the task that asks for a broadcast at a certain time of the day. */
export const LIVE_WINDOW = 1004;

/** When a task ends or has to be done. Empty for a task without an end. */
export function timeOf({ taskId, btime, etime }: RewardCenterModel): string {
  if (!etime) return '';
  return taskId === LIVE_WINDOW ? getRewardContionTime(etime, btime) : `活动结束时间:${endOf(etime)}`;
}

/** When a red packet from the sky can be earned. Empty while that is open. */
export function termOf({ btime, etime }: Pick<RewardSkyDownModel, 'btime' | 'etime'>): string {
  if (!etime) return '';
  if (btime) return `（${getRewardContionTime(etime, btime)}）`;
  const end = new Date(etime * 1000);
  return `（${isToday(end.getTime()) ? '今日' : dateOf(end)}${clockOf(end)}截止）`;
}

/** Both in seconds: 今日20:05-24:30时段开播. */
function getRewardContionTime(end: number, begin: number): string {
  const [from, to] = [new Date(begin * 1000), new Date(end * 1000)];
  return `今日${from.getHours()}:${minutesOf(from)}-${to.getHours() || 24}:${minutesOf(to)}时段开播`;
}

const minutesOf = (date: Date) => String(date.getMinutes()).padStart(2, '0');

function endOf(seconds: number): string {
  const end = new Date(seconds * 1000);
  return isToday(end.getTime()) ? `今日${clockOf(end)}` : dateOf(end);
}

const clockOf = (date: Date) => `${date.getHours()}:${date.getMinutes()}:${date.getSeconds()}`;
const dateOf = (date: Date) => `${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`;
