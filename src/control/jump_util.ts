import { nav } from '#/base/navigation';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { UserInfo } from '#/model/user';
import { Logger } from '#/utils/logger';
import { showToastWidget } from '#/utils/toast/toast_util';

interface UserPageOptions {
  /** How the user came upon the other, as the server counts it. */
  enter?: string;
  fromPage?: string;
  fromRoom?: unknown;
  isInSameGroup?: boolean;
  needBack?: boolean;
  /** In the place of the page on top. */
  shouldPop?: boolean;
  token?: string;
}

/** The ways to the pages that many others open. */
export const jumpUtil = {
  /** Shows a user as the server knows him now. Gives him once his page is closed, and nothing if he can't be shown. */
  async jumpToUserDataPage(uid: number, options: UserPageOptions = {}): Promise<UserInfo | undefined> {
    const { enter = '', fromPage, fromRoom, isInSameGroup = false, needBack = false, shouldPop, token = '' } = options;
    const user = await UserCacheManager.instance.loadUserInfo(uid, { forceUpdate: true, source: 'jump_to_user_data' });
    if (user?.nick) Logger.info(`jump to user data page, get target user: ${user.nick}`);
    if (!user?.id) return void showToastWidget('用户数据异常，无法查看其个人信息');
    const open = shouldPop ? nav.replace : nav.push;
    await open('/user_data_page', {
      target_userinfo: user,
      ...(fromPage && { from_page: fromPage }),
      ...(fromRoom !== undefined && { from_room: fromRoom }),
      isGroupMember: isInSameGroup,
      token,
      enter,
      need_back: needBack,
    });
    return user;
  },
};
