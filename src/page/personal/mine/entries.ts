import { nav, toPage } from '#/base/navigation';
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
import { PromoteSystemManager } from '#/features/share/promote_system_manager';
import { vipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { hostPlatform } from '#/platform/host';
import { hasSeenPromotion, setSeenPromotion, setSeenVip } from '#/utils/prefs/profile';

/** A row that leads on. */
export interface Entry {
  title: string | ((me: UserInfo) => string);
  /** "images/mine_….png" */
  icon: string;
  open: (me: UserInfo) => unknown;
  when?: (me: UserInfo) => boolean;
  /** Asks for a phone number first, in the name of this source. */
  gate?: string;
  /** Stands at the right. */
  value?: (me: UserInfo) => string;
  mark?: 'hot' | 'vip';
  hasDot?: () => boolean;
  onOpen?: () => void;
}

const isAndroid = () => hostPlatform() === 'android';
const showsProfit = () => !isProfitHidden();
const hasOldVip = ({ vipInfo }: UserInfo) => vipInfo?.vip?.status === 1;

/** In three groups. The server's rows stand at the end of the first two, and at the top of the last. */
export const entries: readonly [readonly Entry[], readonly Entry[], readonly Entry[]] = [
  [
    {
      title: '我的动态',
      icon: 'dynamic',
      open: ({ id }) => nav.push('/dynamics/mine', { user_id: id }),
      value: () => '去发布',
      onOpen: trackPersonalClickFeed,
    },
    {
      title: '我的认证',
      icon: 'attest',
      open: toPage('/personal/authentication'),
      onOpen: trackPersonalClickAuthentication,
    },
    {
      title: '绑定师傅',
      icon: 'mentor',
      open: toPage('/personal/bindMaster'),
      when: ({ gender, role }) => showsProfit() && (gender === Gender.female || role === 1),
      gate: 'shifu',
      value: ({ recommendUid }) => (recommendUid ? '已绑定' : '未绑定'),
      onOpen: trackPersonalClickMaster,
    },
  ],
  [
    {
      title: '推广员豪华礼包',
      icon: 'promote',
      open: toPage('/personal/promote'),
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
      open: toPage('/personal/host_invite'),
      when: () => showsProfit() && !!DorvZTConfigManager.instance.mineShowInviteFriend,
      gate: 'invite',
      mark: 'hot',
      onOpen: trackPersonalClickShare,
    },
    {
      title: '任务中心',
      icon: 'task',
      open: toPage('/personal/taskCenter'),
      when: showsProfit,
      onOpen() {
        trackPersonalClickTask();
        trackTaskShow();
      },
    },
    {
      title: '专属红娘',
      icon: 'matchmaker',
      open: toPage('/user_exclusive_matchmaker'),
      when: ({ gender }) => showsProfit() && gender === Gender.male,
    },
    {
      title: '我的等级',
      icon: 'level',
      open: toPage('/personal/user_level'),
      value: ({ levelInfo }) => `Lv${levelInfo?.level ?? 0}`,
      onOpen: trackPersonalClickLevel,
    },
    {
      title: 'VIP会员',
      icon: 'older_vip',
      open: toPage('/personal/vip'),
      when: (me) => isAndroid() && hasOldVip(me),
      value: () => '老版会员即将下线',
      onOpen: trackPersonalClickVip,
    },
    {
      title: (me) => (hasOldVip(me) ? '新VIP会员' : 'VIP会员'),
      icon: 'vip',
      open: toPage('/personal/svip'),
      when: isAndroid,
      mark: 'vip',
      onOpen() {
        setSeenVip();
        trackPersonalClickVip();
        byOffer.trackVipItemClick(vipOffer.activityType);
      },
    },
    { title: '礼物墙', icon: 'gift_wall', open: toPage('/giftWall') },
    { title: '守护榜', icon: 'guard', open: (user_info) => nav.push('/guard_list', { user_info }) },
    {
      title: '荣耀贵族',
      icon: 'noble',
      open: () => nav.push('/personal/noble', { defalut_open_tag: -1, click_timestamp: Date.now() }),
      when: isAndroid,
      onOpen: trackPersonalClickNoble,
    },
  ],
  [
    { title: '设置', icon: 'setup', open: toPage('/personal/setup'), onOpen: trackPersonalClickSetting },
    { title: '平台资质', icon: 'qualification', open: toPage('/qualificationPage') },
    {
      title: '督导工具',
      icon: 'admin',
      open: toPage('/personal/adminPage'),
      when: () => Dadavav.instance.isAdminUser(),
    },
  ],
];
