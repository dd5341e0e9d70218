import { activityAction } from '#/api/activity_action';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';

declare module '#/base/events' {
  interface AppEvents {
    /** Whether the lottery is open to the user, as the server has just said. */
    refresh_lottery: boolean;
  }
}

export const RechargeLotteryManager = {
  /** Whether the user may draw prizes for what he recharges. All entries learn it. */
  async rechargeEntrance(): Promise<boolean> {
    if (DorvZTConfigManager.instance.isShowRechargeLotteryEntrance !== 2) return false;
    const answer = await activityAction.doGetRechargeEntrance();
    const isOpen = answer?.data?.show === 1;
    emiter.emit('refresh_lottery', isOpen);
    return isOpen;
  },
};
