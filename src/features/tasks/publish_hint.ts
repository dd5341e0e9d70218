import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isShowDynamicPublishTip, saveDynamicCardCount, saveShowDynamicPublishTip } from '#/utils/prefs/new_user';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has read many moments: a tip proposes to publish one. */
    show_publish_dynamic_tip: undefined;
  }
}

const MANY = 30;

/** The user looks at a recommended moment. */
export function calculationDynamicCard(id: string | undefined) {
  if (!DorvZTConfigManager.instance.taskCenterTaskABModel?.onoff || !isShowDynamicPublishTip()) return;
  if (saveDynamicCardCount(id) < MANY) return;
  emiter.emit('show_publish_dynamic_tip');
  saveShowDynamicPublishTip();
}
