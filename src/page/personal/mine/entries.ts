import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import {
  trackPersonalClickAuthentication,
  trackPersonalClickFeed,
  trackPersonalClickLevel,
  trackPersonalClickMaster,
  trackPersonalClickNoble,
  trackPersonalClickPromote,
  trackPersonalClickSetting,
  trackPersonalClickShare,
  trackPersonalClickTask,
  trackPersonalClickVip,
  trackTaskShow,
} from '#/control/track/track_personal';
import { VipPrivilegeAdjustSecondStageTrack as byOffer } from '#/control/track/track_vip';
import { PromoteSystemManager } from '#/features/wallet/promote_system_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { hostPlatform } from '#/platform/host';
import { hasSeenPromotion, setSeenPromotion, setSeenVip } from '#/utils/prefs/profile';

/** A row that leads on. One whose page the app doesn't have isn't shown. */
export interface Entry {
  title: string | ((me: UserInfo) => string);
  /** "images/mine_….png" */
  icon: string;
  page: string;
  args?: (me: UserInfo) => Json;
  when?: (me: UserInfo) => boolean;
  /** Only for whoever has a phone number; the name by which that is asked for. */
  gate?: string;
  /** Stands at the right. */
  value?: (me: UserInfo) => string;
  mark?: 'hot' | 'vip';
  hasDot?: () => boolean;
  onOpen?: () => void;
}

const isAndroid = () => hostPlatform() === 'android';
const earns = () => !isProfitHidden();
const hasOldVip = ({ vipInfo }: UserInfo) => vipInfo?.vip?.status === 1;

/** In three groups, each with room for what the server adds: at the end of the first two, and at the top of the last. */
export const entries: readonly [readonly Entry[], readonly Entry[], readonly Entry[]] = [
  [
    {
      title: '我的动态',
      icon: 'dynamic',
      page: '/dynamics/mine',
      args: ({ id }) => ({ user_id: id }),
      value: () => '去发布',
      onOpen: trackPersonalClickFeed,
    },
    { title: '我的认证', icon: 'attest', page: '/personal/authentication', onOpen: trackPersonalClickAuthentication },
    {
      title: '绑定师傅',
      icon: 'mentor',
      page: '/personal/bindMaster',
      when: ({ gender, role }) => earns() && (gender === Gender.female || role === 1),
      gate: 'shifu',
      value: ({ recommendUid }) => (recommendUid ? '已绑定' : '未绑定'),
      onOpen: trackPersonalClickMaster,
    },
  ],
  [
    {
      title: '推广员豪华礼包',
      icon: 'promote',
      page: '/personal/promote',
      when: () => PromoteSystemManager.instance.isPromoteUser,
      gate: 'invite_tuiguangyuan',
      hasDot: () => !hasSeenPromotion(),
      onOpen() {
        trackPersonalClickPromote();
        setSeenPromotion();
      },
    },
    {
      title: '邀请好友得现金',
      icon: 'invite',
      page: '/personal/host_invite',
      when: () => earns() && DorvZTConfigManager.instance.mineShowInviteFriend,
      gate: 'invite',
      mark: 'hot',
      onOpen: trackPersonalClickShare,
    },
    {
      title: '任务中心',
      icon: 'task',
      page: '/personal/taskCenter',
      when: earns,
      onOpen() {
        trackPersonalClickTask();
        trackTaskShow();
      },
    },
    {
      title: '专属红娘',
      icon: 'matchmaker',
      page: '/user_exclusive_matchmaker',
      when: ({ gender }) => earns() && gender === Gender.male,
    },
    {
      title: '我的等级',
      icon: 'level',
      page: '/personal/user_level',
      value: ({ levelInfo }) => `Lv${levelInfo?.level ?? 0}`,
      onOpen: trackPersonalClickLevel,
    },
    {
      title: 'VIP会员',
      icon: 'vip',
      page: '/personal/vip',
      when: (me) => isAndroid() && hasOldVip(me),
      value: () => '老版会员即将下线',
      onOpen: trackPersonalClickVip,
    },
    {
      title: (me) => (hasOldVip(me) ? '新VIP会员' : 'VIP会员'),
      icon: 'vip',
      page: '/personal/svip',
      when: isAndroid,
      mark: 'vip',
      onOpen() {
        setSeenVip();
        trackPersonalClickVip();
        byOffer.trackVipItemClick(Dadavav.instance.activityType);
      },
    },
    { title: '礼物墙', icon: 'gift_wall', page: '/giftWall' },
    { title: '守护榜', icon: 'guard', page: '/guard_list', args: (me) => ({ user_info: me }) },
    {
      title: '荣耀贵族',
      icon: 'noble',
      page: '/personal/noble',
      args: () => ({ defalut_open_tag: -1, click_timestamp: Date.now() }),
      when: isAndroid,
      onOpen: trackPersonalClickNoble,
    },
  ],
  [
    { title: '设置', icon: 'setup', page: '/personal/setup', onOpen: trackPersonalClickSetting },
    { title: '平台资质', icon: 'qualification', page: '/qualificationPage' },
    { title: '督导工具', icon: 'admin', page: '/personal/adminPage', when: () => Dadavav.instance.isAdminUser() },
  ],
];
