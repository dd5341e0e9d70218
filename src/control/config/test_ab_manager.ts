import { fromPageManager } from '#/utils/from_page_manager';
import { DorvZTConfigManager } from './remote_config';

/** Whether invitations are suppressed on the current page. On an unknown page they aren't. */
export const TestABManager = {
  /** Invitations that pop up from the top show on the pages of the white list only. */
  disabledTopInvitePopInLiveRoom(): boolean {
    const page = fromPageManager.firstPageRouteName;
    return !!page && !DorvZTConfigManager.instance.uploadSceneWhiteList.includes(page);
  },

  /** Invitations to the mic show on all pages but those of the black list. */
  disabledInviteJoinInLiveRoom(): boolean {
    const page = fromPageManager.firstPageRouteName;
    return !!page && DorvZTConfigManager.instance.uploadSceneBlackList.includes(page);
  },

  /** The white list counts, unless `source` is "active". */
  disabledInvitePopInLiveRoom(source: string): boolean {
    if (DorvZTConfigManager.instance.loginIsHuaweiAb) return true;
    return source !== 'active' && TestABManager.disabledTopInvitePopInLiveRoom();
  },
};
