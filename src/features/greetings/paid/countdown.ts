import { useEffect, useState } from 'react';
import type { ActivityDetailInfo } from '#/model/paid_greeting';
import { newConstructTime } from '#/utils/time_util';

/** "01:30", with hours where there are any. */
const countdownOf = ({ timeLeft }: Pick<ActivityDetailInfo, 'timeLeft'>) =>
  timeLeft > 0 ? newConstructTime(Math.trunc(timeLeft / 1000)) : '00:00:00';

/** Redraws a view every second, until the time of the task is up. */
export function useCountdown(task: ActivityDetailInfo): string {
  const [, tick] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => {
      tick((ticks) => ticks + 1);
      if (!task.timeLeft) clearInterval(timer);
    }, 1000);
    return () => clearInterval(timer);
  }, [task]);
  return countdownOf(task);
}
