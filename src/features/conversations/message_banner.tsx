import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { registry, useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { duvArurConfig } from '#/control/config/duvarur_config';
import {
  trackFloatWindowGuideClick,
  trackFloatWindowGuideClose,
  trackFloatWindowGuideShow,
  trackNotificationBannerShowClose,
} from '#/control/track/track_notifications';
import { VipPrivilegeAdjustSecondStageTrack } from '#/control/track/track_vip';
import { WechatUtil } from '#/features/chat/relation/wechat_util';
import { showVipPay } from '#/features/vip/vip_pay';
import { vipOffer } from '#/features/wallet/vip_offer';
import { TesMarVideoCallPermission } from '#/plugins/tesmar_videocall/tesmar_videocall';
import { type MessageBanner as Kind, MessageBannerController, SVIP_OFFERS } from './message_banners';

/** The banner above the conversations, if there is one. */
export function MessageBanner() {
  const banners = registry.find(MessageBannerController) ?? registry.put(new MessageBannerController());
  useRedraw(banners);
  useEffect(() => void banners.choose(), [banners]);
  const { banner } = banners;
  return banner && <Banner key={banner} kind={banner} banners={banners} />;
}

interface Look {
  icon: IconName;
  title: () => string;
  words: string;
  button: () => string;
  open: (banners: MessageBannerController) => unknown;
  onShow?: () => void;
  onClose?: () => void;
  /** It can't be closed. */
  isFixed?: boolean;
}

const MISSED = '及时发现Ta在找你聊天';

const looks: Record<Kind, Look> = {
  wechat: {
    icon: 'chat-circle-dots-fill',
    title: () => '添加官方微信',
    words: '红娘专属对接，有问题随时问',
    button: () => '前往添加',
    open: () => WechatUtil.handleJumpToMiniProgram('im'),
    isFixed: true,
  },
  floatWindow: {
    icon: 'bell-fill',
    title: () => '打开悬浮窗，接收重要消息',
    words: MISSED,
    button: () => '去开启',
    open() {
      void TesMarVideoCallPermission.requestFloatPermission();
      trackFloatWindowGuideClick();
    },
    onShow: trackFloatWindowGuideShow,
    onClose: trackFloatWindowGuideClose,
  },
  svipOffer: {
    icon: 'crown-simple-fill',
    title: () => SVIP_OFFERS[vipOffer.activityType] ?? '',
    words: '消息置顶，更快收到回复',
    button: () => '去看看',
    open() {
      void nav.push('/personal/svip');
      VipPrivilegeAdjustSecondStageTrack.trackMessageBannerClick(vipOffer.activityType);
    },
  },
  vip: {
    icon: 'crown-simple-fill',
    title: () => '开通会员',
    words: '消息置顶，更快收到回复',
    button: () => `限时首月${priceText(duvArurConfig.svipFirstRechargePrice)}元`,
    open() {
      maidianApi.upload('news_vip_click', 'click');
      showVipPay(2);
    },
  },
  notices: {
    icon: 'bell-fill',
    title: () => '打开通知，接收重要消息',
    words: MISSED,
    button: () => '去开启',
    open: (banners) => banners.handleClickOpenMessageNotice(),
    onClose: trackNotificationBannerShowClose,
  },
};

/** 9.9, 1.0 */
const priceText = (yuan: number) => (Number.isInteger(yuan) ? yuan.toFixed(1) : String(yuan));

function Banner({ kind, banners }: { kind: Kind; banners: MessageBannerController }) {
  const { icon, title, words, button, open, onShow, onClose, isFixed } = looks[kind];
  useEffect(() => onShow?.(), [onShow]);
  const close = () => {
    banners.close(kind);
    onClose?.();
  };
  return (
    <Tap guard="own" aria-label={title()} onPress={() => open(banners)} style={s.banner}>
      <View style={s.icon}>
        <Icon name={icon} size={20} color={colors.white} />
      </View>
      <View style={s.words}>
        <Txt size={14} weight={600} color={colors.ink} lines={1}>
          {title()}
        </Txt>
        <Txt size={12} color={colors.muted} lines={1}>
          {words}
        </Txt>
      </View>
      <View style={s.button}>
        <Txt size={12} weight={600} color={colors.white}>
          {button()}
        </Txt>
      </View>
      {!isFixed && (
        <Tap role="button" aria-label="关闭" onPress={close} style={s.close}>
          <Icon name="x-bold" size={12} color={colors.faint} />
        </Tap>
      )}
    </Tap>
  );
}

const s = sheet({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 60,
    marginTop: 8,
    marginBottom: 4,
    marginHorizontal: 12,
    paddingLeft: 12,
    borderRadius: 16,
    backgroundColor: colors.blush,
  },
  icon: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accentSoft,
  },
  words: { flex: 1, gap: 2 },
  button: {
    height: 30,
    marginRight: 6,
    paddingHorizontal: 10,
    borderRadius: 15,
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  close: { width: 40, height: 60, marginLeft: -22, alignItems: 'center', justifyContent: 'center' },
});
