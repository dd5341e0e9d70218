import { sources } from '#/api/fetcher';
import { settings } from '#/config/settings';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { WebRouteName } from './web_routes';

/** A page of the web, and how the app shows it. */
export interface WebPlace {
  url: string;
  /** Of the title bar; without it there is no bar. */
  title?: string;
  /** The back key leads through the page's own history first. */
  canGoBack?: boolean;
  /** Keeps a page without a bar below the status bar. */
  showPaddingTop?: boolean;
}

const { serviceUrl, urlWithSid, encodeQueryMap } = ConfigUrlTool;
const { documents, activities, help, carriers } = settings.web;
const me = () => Dadavav.instance.currentLogonUser;

const CARRIER_TERMS = {
  CM: `${carriers.CM}/resources/html/contract.html`,
  CU: `${carriers.CU}/authz/resource/html/disclaimer.html?fromsdk=true`,
  CT: `${carriers.CT}/agreementList.html?hidetop=true&appKey=`,
};

const document = (title: string, path: string) => () => ({ title, url: documents + path });
const service =
  (path: string, place: Omit<WebPlace, 'url'> = {}) =>
  () => ({ ...place, url: serviceUrl(path) });
const back = { canGoBack: true };

/** The address of each route, made of its arguments and the current user when it is opened. */
export const webPlaces = {
  '/terms': document('用户协议', '/ta/terms.html'),
  '/privacy': document('隐私协议', '/ta/privacy.html'),
  '/recharge_terms': document('用户充值协议', '/ta/recharge.html'),
  '/recharge_problem': document('常见问题', '/mo/problem.html'),
  '/qualificationPage': document('平台资质', '/mo/platform-qualification.html'),
  '/withdraw_protocol': document('用户提现协议', '/mo/protocol.html'),
  '/guard_rule': document('守护榜规则', '/mo/guard.html'),
  '/opr_protocal': () => ({
    title: jverifyPreLogin.oprProtocal,
    url: CARRIER_TERMS[jverifyPreLogin.operatorCode || 'CM'],
  }),
  '/feedback': () => ({
    title: '登录问题反馈',
    url: `${help.site}/help-feedback/index.html?appid=${help.appid}&cv=${Dadavav.instance.cv}`,
    canGoBack: true,
  }),

  // Addresses that the caller knows.
  '/webview/titled': (args: { title: string; webUrl: string; can_go_back?: boolean }) => ({
    title: args.title,
    url: urlWithSid(args.webUrl),
    canGoBack: args.can_go_back !== false,
  }),
  '/headless_h5_page': (args: { page_url: string; show_padding_top?: boolean }) => ({
    url: urlWithSid(args.page_url),
    showPaddingTop: args.show_padding_top,
  }),
  '/banner_activity': (args: {
    banner_activity_url: string;
    title?: string;
    type?: number;
    can_go_back?: boolean;
  }) => ({
    title: args.type === 1 ? undefined : (args.title ?? ''),
    url: urlWithSid(args.banner_activity_url),
    canGoBack: args.can_go_back,
  }),
  '/charm_h5_rank_list_new': ({ url }: { url: string }) => ({ url }),

  '/activity_lucky_bag': () => ({ url: serviceUrl('/banner/202006/recharge/index.html', { uid: me()?.id }), ...back }),
  '/activity_double_egg': ({ first_login = 0 }: { first_login?: number } = {}) => ({
    title: '双蛋活动',
    url: serviceUrl('/innerapp/shuangdan-activity/index.html', { first_login }),
  }),
  '/corner/rank': ({ pos = 0, gid = 0 }: { pos?: number; gid?: number }) => ({
    url: encodeQueryMap({ uid: me()?.id, pos, gid }, `${activities}/89`),
    canGoBack: true,
  }),
  '/giftWall': (query?: GiftWallQuery) => ({ url: serviceUrl('/innerapp-2021/gift-wall/index.html', { ...query }) }),
  '/registered_h5_application': () => ({
    title: `申请成为${me()?.gender === Gender.female ? '红娘' : '月老'}`,
    url: serviceUrl('/innerapp/match-maker-application/index.html#become'),
  }),
  '/close_account_webView_page': ({ uid }: { uid?: number } = {}) => ({
    title: '解除封号',
    url: serviceUrl('/innerapp/wechat-recharge/index.html', { ownid: uid, fromPage: 'closeAccountPage' }),
  }),
  '/apprentice_landing_page': (args: { slave_uid: number; task_id?: string; is_login: boolean }) => ({
    title: '徒弟详情',
    url: serviceUrl('/innerapp-2020/master-management/index.html#landing-page', {
      slave_uid: args.slave_uid,
      isLogin: args.is_login,
      taskId: args.task_id,
    }),
    canGoBack: true,
  }),
  '/matchmaker_exclusive_vip_rule': (about: 'center' | 'award') => {
    const isCenter = about === 'center';
    return {
      title: isCenter ? '专属会员说明' : '奖励方案',
      url: serviceUrl(`/innerapp-2021/exclusive-vip-rule/index.html#${isCenter ? 'home' : 'awardRule'}`),
      canGoBack: true,
    };
  },

  '/personal/taskCenter': (query?: { live_id?: string }) => ({
    url: serviceUrl(`/innerapp-2021/${me()?.role === 1 ? 'hn-task' : 'welfare-center'}/index.html`, query),
  }),
  '/personal/myTaskCenter': ({ remove_tab: removetab }: { remove_tab: string }) => ({
    url: serviceUrl('/innerapp/master-apprentice/index.html#income', removetab ? { removetab } : {}),
  }),
  '/personal/hiden_set': () => ({ url: serviceUrl('/innerapp/vip/index.html#setup-guard', { close: 1 }) }),
  '/personal/vip': service('/innerapp/vip/index.html#home', back),
  '/personal/svip': service('/innerapp/svip/index.html#home', back),
  '/personal/noble': ({ defalut_open_tag: tag = -1, click_timestamp: timestamp = 0 }: NobleArgs) => {
    const query = {
      openTag: tag === -1 ? (me()?.nobleInfo?.noble ?? 0) : tag,
      uid: me()?.id,
      userLevel: me()?.levelInfo?.level ?? 0,
      ...(timestamp && { timestamp }),
    };
    return { url: serviceUrl('/innerapp-2020/vip/index.html', query), canGoBack: true };
  },
  '/personal/host_invite': service('/innerapp/invite-user/index.html#invite-friends', back),
  '/personal/host_center': service('/innerapp-2020/match-maker-center/index.html', back),
  '/personal/time_reward': service('/innerapp/master-apprentice/index.html#income', { ...back, showPaddingTop: true }),
  '/personal/bindMaster': service('/innerapp/master-apprentice/index.html#binding'),
  '/personal/adminPage': service('/innerapp/supervision/index.html#list', { ...back, title: '督导工具' }),
  '/personal/adminUserPage': (uid: string) => {
    const { liveId, roomId } = sources.latestRoom() ?? {};
    return {
      title: '督导管理',
      url: serviceUrl('/innerapp/supervision/index.html', { id: uid, liveId, roomId }),
      canGoBack: true,
    };
  },
  '/personal/user_level': service('/innerapp/user-level/index.html', back),
  '/personal/other_user_level': ({ uid }: { uid: number }) => ({
    url: serviceUrl('/innerapp/user-level/index.html', { uid, type: 'other' }),
    canGoBack: true,
  }),
  '/personal/master_management': service('/innerapp-2020/master-management/index.html#home', back),
  '/personal/promote': () => ({
    title: '全部红包任务',
    url: serviceUrl('/innerapp-2020/promote-system/index.html', { nick: me()?.nick, portrait: me()?.portrait }),
    canGoBack: true,
  }),
} satisfies Record<WebRouteName, (args: never) => WebPlace>;

interface GiftWallQuery {
  guest_id: number;
  live_id?: string;
  room_id?: string;
  anchor_id?: number | string;
  game?: string;
}

interface NobleArgs {
  /** -1 opens the user's own rank. */
  defalut_open_tag?: number;
  click_timestamp?: number;
}
