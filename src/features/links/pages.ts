import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { toastNoAnswer } from '#/api/request';
import { emiter } from '#/base/events';
import { here, nav } from '#/base/navigation';
import { dealWithImage } from '#/base/picture_address';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { HomeTab } from '#/control/home_tabs';
import { trackAddOperator } from '#/control/track/track_social';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { showTaskDetail } from '#/features/host_tasks/task_detail';
import { isUserOnLive } from '#/features/room/pre_check';
import { loadVipOffer, vipOffer } from '#/features/wallet/vip_offer';
import { WebviewUtil } from '#/features/web/webview_util';
import { hasWechat } from '#/features/wechat/has_wechat';
import { ConfigUrlTool, UrlGenerator } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { TopicInfo } from '#/model/topic';
import { hostPlatform } from '#/platform/host';
import { wechat } from '#/platform/vendor/wechat';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { Link } from './link';

export function openWebPage(from: Link) {
  const url = addressIn(from);
  const { mode, can_go_back } = from.query;
  const title = from.text('title');
  const about = { title, type: mode === 'full_screen' ? 1 : 0, can_go_back: can_go_back === '1' };
  if (url) void nav.push('/banner_activity', { banner_activity_url: url, ...about });
}

/** The same in Android's native web view. */
export function openNativeWebPage(from: Link) {
  const url = addressIn(from);
  const { mode = '' } = from.query;
  const title = from.text('title');
  if (!url) return;
  if (hostPlatform() === 'android')
    return void WebviewUtil.launchURL(ConfigUrlTool.urlWithSid(url), {
      title,
      needShowNativeTitleBar: mode === 'with_title',
    });
  void nav.push('/banner_activity', {
    banner_activity_url: url,
    title,
    type: /^(full|half)_screen$/.test(mode) ? 1 : 0,
  });
}

/** The membership with a matchmaker. */
export async function offerMembership(link: Link) {
  const isHere = here();
  const matchmaker = await ShowProgressHud.during(UserCacheManager.instance.loadUserInfo(link.number('uid')));
  const { showPrivateVip } = await import('#/features/private_vip/private_vip_popup');
  if (!isHere()) return;
  if (matchmaker) void showPrivateVip(matchmaker);
  else toastNoAnswer();
}

/** The address of the web page, with the link's other parameters added. */
function addressIn(from: Link): string | undefined {
  const { link, mode, title: _, ...more } = from.query;
  if (!link) return;
  return from.completed(ConfigUrlTool.encodeQueryMap({ ...(mode && { view_mode: mode }), ...more }, link));
}

/** Links use both. */
const isTrue = (text: string) => /^(1|true)$/.test(text);

export function openIncome(link: Link) {
  if (isTrue(link.text('isHalfScreen')))
    return emiter.emit('open_web_panel', { url: UrlGenerator.getMineTaskCenterPageUrl(), height: 0 });
  const isExpert = Dadavav.instance.currentLogonUser?.roleLevel === 2;
  void nav.push('/personal/myTaskCenter', { remove_tab: isExpert ? '' : '2' });
}

export const openHeavenlyRedPacket = (link: Link) =>
  void showTaskDetail({
    taskId: link.number('task_id'),
    title: link.text('title'),
    name: link.text('name'),
    isHalfScreen: isTrue(link.text('is_half_screen')),
  });

/** Back to the home page and to one of its tabs. */
export function openTab(link: Link) {
  if (isUserOnLive()) return;
  nav.popUntil('/index');
  const target = {
    primary_tab: link.text('primary_tab') as HomeTab, // one that isn't there opens the first
    secondary_tab: link.text('secondary_tab'),
    param: link.text('param'),
  };
  setTimeout(() => emiter.emit('jump_to_index_page_universal', target), 300);
}

export const openUser = (link: Link) =>
  jumpUtil.jumpToUserDataPage(link.number('user_id', 0), {
    fromPage: link.text('from_page'),
    shouldPop: link.text('should_pop') === '1',
  });

/** Opens a moment, or its author's page if it was deleted. */
export async function openMoment(link: Link) {
  link.number('feed_id'); // kept as a text: it may be larger than a number here can hold
  const isHere = here();
  const moment = await ShowProgressHud.during(dynamicAction.doGetDynamicDetail(link.text('feed_id')));
  if (!isHere()) return;
  if (moment) jumpUtil.jumpToDynamicDetailPage(moment);
  else await jumpUtil.jumpToUserDataPage(link.number('user_id'));
}

export function writeMoment() {
  const topic = new TopicInfo({ code: '', id: 32, name: '暖柚喜事', icon: '', bgImg: '', tagImg: '' });
  void nav.push('/dynamics/edit', { topic_info: Object.assign(topic, { joinNum: 0, desc: '', limitRole: 1 }) });
}

export async function editProfile(link: Link) {
  const [refresh, showType] = [link.number('refresh_user'), link.number('show_type')];
  if (showType === 1) maidianApi.upload('head_mes_click', 'click');
  const isHere = here();
  if (refresh === 1)
    await ShowProgressHud.during(Dadavav.instance.doUpdateCurrentLoginUserInfo('universal_jump_personal_edit'));
  if (isHere()) void nav.push('/personal/edit', { showType, source: 'head_mes' });
}

export function openTaskCenter() {
  maidianApi.upload('task_show', 'click', { 'enter ': 'sign' });
  void nav.push('/personal/taskCenter');
}

export function uploadAvatar() {
  maidianApi.upload('head_crop_show', 'click', { 'enter ': 'system_new' });
  void showQuickUploadAvatar({ source: 'data_head_way' });
}

/** The offer may have ended, or may not be loaded yet if the link started the app. */
export async function openSvip(link: Link) {
  const isHere = here();
  if (!vipOffer.activityType && !(await ShowProgressHud.during(loadVipOffer()))) return toastNoAnswer();
  if (!isHere()) return;
  const { activityType } = vipOffer;
  const isOpen = [4, 5, 6].includes(activityType) || activityType === link.number('activity_type', 0);
  if (isOpen) void nav.push('/personal/svip');
  else showToastWidget('当前活动已结束');
}

/** 0 is the released mini program. */
function miniProgramType() {
  const { openMiniProgramType: type } = DorvZTConfigManager.instance;
  return type === 1 || type === 2 ? type : 0;
}

export async function openMiniProgram(link: Link) {
  if (!(await hasWechat())) return;
  const userName = link.text('user_name');
  if (userName) await wechat.openMiniProgram(userName, link.text('path'), miniProgramType());
  trackAddOperator(link.text('enter'));
}

export async function shareMiniProgram(link: Link) {
  const [userName, description] = [link.text('user_name'), link.text('description')];
  if (!(await hasWechat()) || !userName) return;
  await wechat.share({
    scene: 0,
    title: description,
    description,
    thumbnail: dealWithImage(link.text('thumbnail'), { width: 128, height: 128 }),
    link: settings.web.service, // for a WeChat that is too old for mini programs
    miniProgram: { userName, path: link.text('path'), type: miniProgramType() },
  });
}
