import { useNow } from '#/base/now';
import type { ActivityDetailInfo } from '#/model/paid_greeting';
import { newConstructTime } from '#/utils/time_util';

/** The time that is left for a task: "01:30", with hours where there are any. */
export function useCountdown(task: ActivityDetailInfo): string {
  useNow();
  return task.timeLeft > 0 ? newConstructTime(Math.trunc(task.timeLeft / 1000)) : '00:00:00';
}
