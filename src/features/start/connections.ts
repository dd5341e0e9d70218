import { sources } from '#/api/fetcher';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { chatViews } from '#/components/open_person';
import { connectConfig } from '#/control/config/connect';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { Inbox } from '#/control/message/inbox';
import { riskControlManager } from '#/control/risk_control_manager';
import { SdkAdapter } from '#/control/sdk/sdk_adapter';
import { trackJumpPosition } from '#/control/track/track_pages';
import { VipPrivilegeAdjustFistStageTrack } from '#/control/track/track_vip';
import { wayIntoCompanyRoom } from '#/features/calls/date/way_in';
import { activities } from '#/features/chat/social_on_live_wrap';
import { OpenInstall } from '#/features/links/open_install';
import { wayIntoPrivateRoom } from '#/features/private_room/going_private/way_in';
import { afterFirstView } from '#/features/start/first_view';
import { taskPops } from '#/features/tasks/sign_in';
import { chargeViews } from '#/features/wallet/charge_prompts';
import { WebviewUtil } from '#/features/web/webview_util';
import { Dadavav } from '#/model/dadavav';
import { attempt } from '#/utils/attempt';
import { getLastLogonUser, setLastLogonUser } from '#/utils/prefs/logon_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { UploadScene } from './upload_scene';

// Gives the layers below what they need of those above. It is imported before the first request. What is behind
// `import()` is loaded when it is first needed.

connectConfig();

Object.assign(Dadavav.instance.sources, {
  lastLogonUser: getLastLogonUser,
  currentUser: (session, source = 'vip_purchased') =>
    userAction.doGetCurrentUserInfo(session, source, {
      guardFlag: 1,
      guardListFlag: 1,
      weeklyGiftRankFlag: 1,
      updateHideInfo: true,
    }),
  installExtra: () => OpenInstall.installExtra,
} satisfies Partial<Dadavav['sources']>);

// Dialogs that answers of the server lead to.
sources.alert = (content) => showConfirmDialog({ content, singleButton: true, confirmText: '知道了' });
sources.askToCertify = async (title) => {
  if (await showConfirmDialog({ title, confirmText: '去认证', cancelText: '关闭' }))
    void nav.push('/personal/authentication');
};
sources.askForPortrait = async (text) =>
  (await import('#/features/certification/feature_gates')).interruptActionWithoutPortrait(text);
sources.offerMoreLikes = async (by, limitMemberCount) => {
  const gates = await import('#/features/certification/feature_gates');
  if (by === 'vip') return gates.showForbidFeatureWithVipDialog('thumbUp');
  if (by === 'portrait') return gates.showForbidFeatureWithUploadAvatarDialog('thumbUp');
  return gates.showForbidFeatureWithRealNameCertificatedDialog('thumbUp', { limitMemberCount });
};
sources.offerVip = async (from, privilege, vipType) => {
  VipPrivilegeAdjustFistStageTrack.fromPage = from;
  (await import('#/features/vip/vip_pay')).showVipPay(privilege, vipType === 0 ? 'vip' : 'svip');
};
chargeViews.LiveRoomGetDiamondModal = async () =>
  (await import('#/features/wallet/recharge/recharge_sheet')).LiveRoomGetDiamondModal;
chargeViews.BillToDiamondWidget = async () =>
  (await import('#/features/wallet/exchange/bill_to_diamond')).BillToDiamondWidget;
const firstPay = () => import('#/features/wallet/recharge/first_pay_dialogs');
chargeViews.LiveRoomFirstPayDialog = async () => (await firstPay()).LiveRoomFirstPayDialog;
chargeViews.LiveRoomFirstPaySuccessDialog = async () => (await firstPay()).LiveRoomFirstPaySuccessDialog;
sources.setRisk = riskControlManager.setRisk;

emiter.on('user.followed', RandomCustomMessage.sendFollowMessage);
for (const event of ['refreshTaskData', 'refresh_task_center_tasks'] as const)
  emiter.on(event, () => void taskPops.setTaskCeterBadge());

// The statistics and the server follow which page is open.
const report = (name?: string) => {
  if (name) trackJumpPosition(name);
  UploadScene.uploadCurrentScene(name);
};
report(nav.current?.name);
nav.observe((change, route, below) => {
  if (change === 'push') report(route.name);
  if (change === 'pop') report(below?.name);
});
emiter.on('home_config_told', () => UploadScene.uploadCurrentScene(nav.current?.name)); // it has the white list

// Messages.
Inbox.slots.onPrivateCtrlMsgReceived = async (...received) =>
  (await import('#/features/notices/receive_private')).receivePrivateCtrlMsg(...received);
emiter.on(
  'message.arrived',
  (message) =>
    void attempt('bubble of a message', async () =>
      (await import('#/features/conversations/bubble/received_message_bubble')).tellOfMessage(message),
    ),
);

RandomCustomMessage.slots = {
  sendPrivateLikeMessage: async (...said) => (await import('#/features/chat/send')).sendPrivateLikeMessage(...said),
  sendPrivateFollowMessage: async (uid) => (await import('#/features/chat/send')).sendPrivateFollowMessage(uid),
};
// Messages that come before are read from the stored history.
SdkAdapter.slots.provideMessageController = async () => {
  await afterFirstView();
  const [{ receiveChats }, { MessageController }] = await Promise.all([
    import('#/features/chat/receive'),
    import('#/features/conversations/message_controller'),
  ]);
  receiveChats();
  if (Dadavav.instance.currentLogonUser) registry.put(new MessageController());
};

emiter.on('storage.full', function tell() {
  emiter.off('storage.full', tell); // once is enough
  void attempt('making room', async () => {
    await (await import('#/control/resources/bundle_downloader')).BundleDownloader.removeAll();
    await setLastLogonUser(Dadavav.instance.currentLogonUser); // there may have been no room for the login
  });
  showToastWidget('手机存储空间已满，新消息无法保存，请清理后再使用', { duration: 5000 });
});
emiter.on('first_turn_over', async () => (await import('#/features/new_users/mic_cards')).rewardFirstTurn());
emiter.on('open_web_panel', async ({ url, height, closed }) => {
  const { WebPageDialog } = await import('#/features/web/web_page_dialog');
  await WebPageDialog.show(url, { height });
  closed?.();
});
WebviewUtil.callHandler = async (...said) =>
  (await import('#/features/web/bridge/launched_page')).hearLaunchedPage(...said);

const logout = async (source: string) => (await import('./logout')).logout({ source });
sources.logout = logout;
Inbox.slots.logout = logout;

chatViews.load = () => import('#/features/chat/over_pages');
activities.load = async () => (await import('#/features/pendants/sheet_pendants')).SheetPendants;
wayIntoCompanyRoom.load = () => import('#/features/calls/enter_call_room');
wayIntoPrivateRoom.load = () => import('#/features/private_room/going_private/move_to_private_room');
