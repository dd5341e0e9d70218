import { activityAction } from '#/api/activity_action';
import { announce } from '#/api/request';
import { DorvZTConfigManager } from '#/control/config/remote_config';

declare module '#/base/events' {
  interface AppEvents {
    /** Whether rooms show the way to the lottery. */
    refresh_lottery: boolean;
  }
}

const ASKS_SERVER = 2;

/** Whether the lottery for recharges is open to the user. Nothing without an answer. */
export async function rechargeEntrance(): Promise<boolean | undefined> {
  if (DorvZTConfigManager.instance.isShowRechargeLotteryEntrance !== ASKS_SERVER) return false;
  const answer = await activityAction.doGetRechargeEntrance();
  return answer.isUnknown ? undefined : answer.errorCode === 0 && answer.data?.show === 1;
}

/** The same, and tells the room. */
export async function refreshLottery(): Promise<boolean | undefined> {
  const isOpen = await rechargeEntrance();
  if (isOpen !== undefined) announce('refresh_lottery', isOpen);
  return isOpen;
}
