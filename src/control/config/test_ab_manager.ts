import { fromPageManager } from '#/utils/from_page_manager';
import { DorvZTConfigManager } from './remote_config';

/** Whether invitations are welcome where no page is known. */
const SHOW_IN_NULL_ROUTE = true;

/** Tells by the page on top whether an invitation to a room is to be kept from the user. */
export const TestABManager = {
  /** Pops up on the pages of the white list only. */
  disabledTopInvitePopInLiveRoom(): boolean {
    const page = fromPageManager.firstPageRouteName;
    return page ? !DorvZTConfigManager.instance.uploadSceneWhiteList.includes(page) : !SHOW_IN_NULL_ROUTE;
  },

  /** Invites to the mic on all pages but those of the black list. */
  disabledInviteJoinInLiveRoom(): boolean {
    const page = fromPageManager.firstPageRouteName;
    return page ? DorvZTConfigManager.instance.uploadSceneBlackList.includes(page) : !SHOW_IN_NULL_ROUTE;
  },

  /** The same as the first, for an invitation that came from `source`. */
  disabledInvitePopInLiveRoom(source: string): boolean {
    if (DorvZTConfigManager.instance.loginIsHuaweiAb) return true;
    return source !== 'active' && TestABManager.disabledTopInvitePopInLiveRoom();
  },
};
