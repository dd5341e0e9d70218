import { loginAction } from '#/api/login_action';
import { toastFailure } from '#/api/request';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { registry } from '#/base/controller';
import { forgetQuestions } from '#/base/learn';
import { nav } from '#/base/navigation';
import { BadgeManager } from '#/control/badge_manager';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { globalFloatMsgQueue } from '#/control/message/banner_queue';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { privateRoomRequests } from '#/control/message/private_room_requests';
import { replyCache } from '#/control/message/reply_cache';
import { riskControlManager } from '#/control/risk_control_manager';
import { disconnectRcSdk } from '#/control/sdk/sdk_adapter';
import { UserCompanyCallPrivacySettingManager } from '#/control/user/call_privacy_manager';
import { FriendItemManager } from '#/control/user/friend_item_manager';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { companyRoomHostWhiteList } from '#/features/calls/date/white_list';
import { forgetMutedConversations } from '#/features/chat/muted_conversations';
import { forgetShownConversations } from '#/features/chat/shown_conversations';
import { CornerManager } from '#/features/clubs/club_manager';
import { forgetMyClub } from '#/features/clubs/my_club';
import { IntimacyManager } from '#/features/intimacy/intimacy_manager';
import { router } from '#/features/links/router';
import { MatchJoinPoolManager } from '#/features/match/match_join_pool_manager';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { RoomAgent } from '#/features/room/room_agent';
import { PromoteSystemManager } from '#/features/share/promote_system_manager';
import { taskPops } from '#/features/tasks/sign_in';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { forgetVipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { TesMarBadge } from '#/plugins/tesmar_badge/tesmar_badge';
import { TesmarPush } from '#/plugins/tesmar_push/tesmar_push';
import { TesMarVideoCallGuard } from '#/plugins/tesmar_videocall/tesmar_videocall';
import { UserChannel } from '#/plugins/user_channel/user_channel';
import { attempt } from '#/utils/attempt';
import { clearLogonInfo, dropStoredLogin } from '#/utils/prefs/logon_user';
import { dismissAllToast, dismissNews, showToastWidget } from '#/utils/toast/toast_util';
import { forgetOnPhone } from './forget_on_phone';

/** The longest that a logout waits for a step, in milliseconds. */
const PATIENCE = 3000;

/**
 * What ends with a login, in this order. Whatever keeps something about the user has a line here; `registry.clear()`
 * ends all controllers that are not permanent.
 */
const steps: Record<string, (user: UserInfo, source: string) => unknown> = {
  start: dropStoredLogin, // first: the app may be ended before the logout is over
  rooms: () => RoomAgent.leaveAllRoom({ deleteRoomController: true }),
  matching: () => void MatchJoinPoolManager.clean(), // after the rooms: leaving one starts the matching again
  requests: () => privateRoomRequests.clear(),
  tabs: () => PrivacyGlobalManager.instance.resetCurrentTabIndex(),
  answers: (user) => {
    Dadavav.instance.leaving = user;
    forgetQuestions();
  },
  pushes: ({ id }) => TesmarPush.unBindPushUserId(id),
  calls: () => TesMarVideoCallGuard.stopGuardServer(),

  configuration() {
    DorvZTConfigManager.instance.reset();
    UserConfigManager.instance.reset();
  },
  relations: () => UserRelationshipManager.instance.clear(),
  people: () => UserCacheManager.instance.clear(),
  friends: () => FriendItemManager.clearRefreshMap(),
  members: () => PrivateVipManager.instance.reset(),
  intimacy: () => IntimacyManager.instance.reset(),
  pendants: () => duvArurConfig.clearAllDuvarurConfig(),
  balance: () => payAdapter.clear(),
  firstCharge: () => userCharge.reset(),
  vipOffer: forgetVipOffer,
  tasks: () => taskPops.reset(),
  promotion: () => PromoteSystemManager.instance.reset(),
  links: () => router.clear(),
  clubs() {
    CornerManager.instance.clear();
    forgetMyClub();
  },
  blackList: () => UserBlackListCacheManager.instance.clear(),
  conversations() {
    forgetShownConversations();
    forgetMutedConversations();
  },
  dates: () => companyRoomHostWhiteList.clear(),
  callSettings: () => UserCompanyCallPrivacySettingManager.instance.reset(),
  hiddenConversations: () => ImHideCacheManager.instance.clear(),

  login: () => clearLogonInfo(),
  messages: () => disconnectRcSdk(false),
  banners() {
    globalFloatMsgQueue.length = 0;
  },
  // The toast that explains an expired session stays.
  toasts: (_, source) => (source === 'session' ? dismissNews() : dismissAllToast()),
  preferences: forgetOnPhone,
  phone: () => UserChannel.setUid(''),
  risk: ({ id }) => riskControlManager.removeFromRisk(id),
  replies: () => replyCache.clear(),
  greetings: () => RandomCustomMessage.unsaid.clear(),
  badges() {
    BadgeManager.instance.clear();
    return TesMarBadge.updateBadgeCount(0);
  },
  controllers: () => registry.clear(),
};

let isLoggingOut = false;

/** Ends the login and opens the first page, whichever steps fail. `source` tells why. */
export async function logout({ source = 'logout' } = {}) {
  const user = Dadavav.instance.currentLogonUser;
  if (!user || isLoggingOut) return;
  isLoggingOut = true;
  for (const [what, end] of Object.entries(steps)) await attempt(`logout: ${what}`, () => end(user, source), PATIENCE);
  await attempt('logout: navigation', () => nav.reset('/', { nav_manual: true, source }));
  setTimeout(() => {
    Dadavav.instance.currentLogonUser = undefined; // not before: the pages that are closing still read it
    isLoggingOut = false;
  });
}

/** Closes the account for good, if the server agrees. */
export async function closeAccount(...request: Parameters<typeof loginAction.closeAccount>) {
  const answer = await loginAction.closeAccount(...request);
  if (answer.errorCode === 0) {
    await logout({ source: 'cancel' });
    if (answer.errorMsg) showToastWidget(answer.errorMsg); // after the logout, which removes toasts
  } else {
    toastFailure(answer);
    if (answer.errorCode === REFUSED_FOR_NOW) nav.popUntil('/index');
  }
  return answer;
}

/** There is nothing that the user could correct on the page. */
const REFUSED_FOR_NOW = 723;
